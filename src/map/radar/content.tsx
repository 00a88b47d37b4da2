import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { bindToSession, endWithSession } from '#/backend/credentials';
import { ActionBar, Button, StyleSheet, Text, useStyles } from '#/design';
import { MAXIMUM_RADAR_RADIUS, RADAR_RADIUS } from '#/foundation/constants';
import { dayjs } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';
import { getCoordinates } from '#/foundation/places/position';
import type { Radar } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { usePromisifyAction } from '#/foundation/workflow/await-action';
import { showAlert } from '#/platform/alert';
import { DateTimePicker } from '#/platform/date-time-picker';
import { openAppSettings } from '#/platform/links';
import { push } from '#/platform/push';
import {
  deleteRadar,
  deleteRadarFail,
  deleteRadarSuccess,
  patchRadarData,
  patchRadarDataFail,
  patchRadarDataSuccess,
  postRadarData,
  postRadarDataFail,
  postRadarDataSuccess,
  setRadarRadius,
} from '#/rental/actions';
import { selectActiveRadar } from '#/rental/selectors';
import { openLocationSettings } from '../screen/finding';
import { RadarTestID } from '../test-ids';
import { useRadarColor } from './color';
import { formatRadarTime, RadarLabel, RadarRadiusPicker, RadarRow } from './rows';
import { clampDate, getDate, mergeDateAndTime, RADAR_TIME } from './times';

const askForNotifications = () =>
  showAlert({
    title: strings('Radar.notificationPermissionAlert.title'),
    message: strings('Radar.notificationPermissionAlert.text'),
    buttons: [
      { text: strings('Radar.notificationPermissionAlert.dontAllow'), style: 'cancel' },
      {
        text: strings('Radar.notificationPermissionAlert.settings'),
        onPress: () => {
          openAppSettings().catch((error) => console.warn('The settings could not be opened', error));
        },
      },
    ],
    cancelable: false,
  });

interface ContentProps {
  /** Called once the rider is done with the radar. */
  onClose?(): void;
}

/** Sets, changes and ends the rider's wish to hear of a vehicle nearby. */
export function RadarContent({ onClose }: ContentProps) {
  const radar = useAppSelector((state) => selectActiveRadar(state)?.[0]);
  const [shown, setShown] = useState(radar);
  const [isBusy, setIsBusy] = useState(false);
  // The rider's radar may arrive after this opens. While a change is on its way, the form keeps the radar that it
  // is about.
  if (!isBusy && radar?.id !== shown?.id) setShown(radar);

  useEffect(() => push.onPermissionChange((isAllowed) => !isAllowed && askForNotifications()), []);

  /** Ignores every press after the first, until that one has failed and the rider has been told. */
  const once = (run: () => Promise<unknown>) => async () => {
    if (isBusy) return;
    setIsBusy(true);
    const isDone = await run().catch(() => false);
    if (isDone === false) setIsBusy(false);
    else onClose?.();
  };
  return <RadarForm key={shown?.id ?? 'new'} radar={shown} once={once} isBusy={isBusy} />;
}

interface FormProps {
  radar?: Radar;
  isBusy: boolean;
  /** Runs a change once, however often the button is pressed. `run` answers `false` if nothing was changed. */
  once(run: () => Promise<unknown>): () => void;
}

function RadarForm({ radar, once, isBusy }: FormProps) {
  const dispatch = useAppDispatch();
  const styles = useStyles(sheet);
  const color = useRadarColor();
  const [minimumDate] = useState(() => dayjs(now()));
  const [date, setDate] = useState(() => (radar ? getDate(radar.startTime) : minimumDate));
  const [radius, setRadius] = useState(radar && radar.radius > 0 ? radar.radius : RADAR_RADIUS);
  const [isPicking, setIsPicking] = useState(false);
  const maximumDate = radar?.endTime ? getDate(radar.endTime) : undefined;

  const post = usePromisifyAction({
    action: postRadarData,
    success: postRadarDataSuccess,
    fail: postRadarDataFail,
  });
  const patch = usePromisifyAction({
    action: patchRadarData,
    success: patchRadarDataSuccess,
    fail: patchRadarDataFail,
  });
  const remove = usePromisifyAction({
    action: deleteRadar,
    success: deleteRadarSuccess,
    fail: deleteRadarFail,
  });

  const show = (metres: number) => dispatch(setRadarRadius(metres));
  useEffect(() => {
    show(radar ? radar.radius : MAXIMUM_RADAR_RADIUS);
  }, []);

  const startTime = date.format(RADAR_TIME);
  const start = once(async () => {
    const isOver = bindToSession();
    const [latitude, longitude] = await getCoordinates();
    endWithSession(isOver);
    if (latitude === null) {
      // A radar around nowhere would never find anything.
      openLocationSettings();
      return false;
    }
    await post({ startTime, position: { type: 'Point', coordinates: [longitude, latitude] }, radius });
  });
  const hasChanged = !radar || radius !== radar.radius || !date.isSame(getDate(radar.startTime));

  return (
    <View style={styles.form}>
      <Text variant="subheading.medium" accessibilityRole="header">
        {strings('Radar.modalTitle')}
      </Text>
      <RadarRow icon="Stopwatch" testID={RadarTestID.startTimeView}>
        <View style={styles.line}>
          <View style={styles.value}>
            <RadarLabel>{strings('Radar.startTime')}</RadarLabel>
            <Text variant="label.medium" testID={RadarTestID.startTime}>
              {formatRadarTime(date)}
            </Text>
          </View>
          <Button
            title={strings('Radar.startTimeEdit')}
            variant="secondary"
            size="small"
            onPress={() => setIsPicking(!isPicking)}
            testID={RadarTestID.editStartTimeButton}
          />
        </View>
      </RadarRow>
      {isPicking && (
        <View testID={RadarTestID.dateTimePicker}>
          <DateTimePicker
            value={date.toDate()}
            minimum={minimumDate.toDate()}
            maximum={maximumDate?.toDate()}
            onChange={(picked) => {
              const chosen = dayjs(picked);
              setDate(clampDate(mergeDateAndTime(chosen, chosen), minimumDate, maximumDate));
            }}
            onClose={() => setIsPicking(false)}
            accessibilityLabel={strings('Radar.startTime')}
          />
        </View>
      )}
      <RadarRadiusPicker
        radius={radius}
        radiusColor={color}
        onUpdateRadius={(metres) => {
          setRadius(metres);
          show(metres);
        }}
      />
      <RadarRow icon="Info">
        <Text variant="paragraph.small" color="text.sub">
          {strings('Radar.info')}
        </Text>
      </RadarRow>
      {radar ? (
        <ActionBar
          main={{
            title: strings('Radar.modalButtonSave'),
            disabled: !hasChanged || isBusy,
            onPress: once(() => patch({ id: radar.id, startTime, radius })),
            testID: RadarTestID.saveButton,
          }}
          second={{
            title: strings('Radar.modalButtonCancel'),
            disabled: isBusy,
            onPress: once(() => remove({ id: radar.id })),
            testID: RadarTestID.deleteButton,
          }}
        />
      ) : (
        <ActionBar
          main={{
            title: strings('Radar.modalSubmitButton'),
            isLoading: isBusy,
            onPress: start,
            testID: RadarTestID.submitButton,
          }}
        />
      )}
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  form: { gap: spacing['4'] },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'] },
  value: { flex: 1 },
}));
