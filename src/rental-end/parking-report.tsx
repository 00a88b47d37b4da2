import { useEffect, useRef, useState } from 'react';
import { HeadedPage } from '#/components/layouts';
import { useBackButton } from '#/components/use-back-button';
import { useExitQuestion } from '#/components/use-confirmed-leaving';
import { ActionBar, Banner, Input } from '#/design';
import type { ParkingReport } from '#/foundation/actions/map';
import { useRoute } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { parkingReportAborted, parkingReportCompleted } from '#/rental/actions';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** The note that was given for an end which failed. */
    ParkingReportScreen: ParkingReport | undefined;
  }
}

export const ParkingReportTestID = createTestIDFactory('parking-report', {
  spotInput: 'spot-input',
  confirmButton: 'confirm-button',
});

export const parkingReportScreenNavigationOptions = { headerShown: false, gestureEnabled: false };

/**
 * Asks where the next rider finds the vehicle. The end of the ride waits for exactly one answer, and closes the
 * screen.
 */
export function ParkingReportScreen() {
  const dispatch = useAppDispatch();
  const [note, setNote] = useState(useRoute('ParkingReportScreen').params?.note ?? '');
  const [isSubmitting, setSubmitting] = useState(false);
  const isAnswered = useRef(false);
  const answer = (action: Parameters<typeof dispatch>[0]) => {
    if (isAnswered.current) return;
    isAnswered.current = true;
    dispatch(action);
  };

  useEffect(
    () => () => {
      if (!isAnswered.current) dispatch(parkingReportAborted());
    },
    [dispatch],
  );

  const ask = useExitQuestion({
    title: strings('ParkingReport.exitConfirmTitle'),
    message: strings('ParkingReport.exitConfirmMessage'),
    cancelText: strings('ParkingReport.exitConfirmNo'),
    confirmText: strings('ParkingReport.exitConfirmYes'),
  });
  const leave = () => {
    if (!isSubmitting) ask(() => answer(parkingReportAborted()));
  };
  useBackButton(leave);

  const confirm = () => {
    setSubmitting(true);
    answer(parkingReportCompleted({ parkingReport: { note } }));
  };

  return (
    <HeadedPage
      title={strings('ParkingReport.location.title')}
      onClose={leave}
      isCloseDisabled={isSubmitting}
      footer={
        <>
          <Banner backgroundColor="state.warning.lighter" style={{ marginBottom: 12 }}>
            <Banner.Icon name="AlertTriangle" color="state.warning.base" />
            <Banner.Content>
              <Banner.Title>{strings('ParkingReport.reminder.title')}</Banner.Title>
              <Banner.Description>{strings('ParkingReport.reminder.text')}</Banner.Description>
            </Banner.Content>
          </Banner>
          <ActionBar
            main={{
              title: strings('ParkingReport.confirm.button'),
              disabled: !note.trim(),
              isLoading: isSubmitting,
              onPress: confirm,
              testID: ParkingReportTestID.confirmButton,
            }}
          />
        </>
      }
    >
      <Input
        autoFocus
        size="xLarge"
        label={strings('ParkingReport.spot.label')}
        placeholder={strings('ParkingReport.spot.placeholder')}
        returnKeyType="done"
        value={note}
        onChangeText={setNote}
        testID={ParkingReportTestID.spotInput}
      />
    </HeadedPage>
  );
}
