/*
 * Asks, before a booking, where the ride will end. The dialogs show while the store holds a start
 * station; the town kept in ChooseEndStation decides whether the list of towns or the dialog for a
 * station on the map is drawn. The list can also lead straight to the booking, with the start
 * station as the end. Both ways go through useBook, which swaps this choice for the booking
 * dialog, and the caller then adds the id of the end station.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { selectBooking, selectRentalSettings } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, ModalBottom, ModalElements, StatusBar, Text, Title } from '#/components/legacy';
import { DirectionButton } from '#/components/legacy/direction-button';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { getMapDirections } from '#/foundation/places/position';
import type { Branch } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { useMapScreen } from '#/map/screen/access';
import { useMapActions } from '#/map/sheets';
import { closeChooseEndStation, openBookingDialog, setBookingData, setBookingState } from '#/rental/actions';
import { type EndArea, listEndAreas, writeMinutes } from './areas';

const LONGEST = 30;
/** The camera that shows the whole town above the dialog. */
const AREA = { zoom: 10.5, shift: 0.02 };
/** Milliseconds in which the dialogs change places. */
const CHANGE = 600;

/** Goes on to the booking itself. False when the rider has to share their position first. */
function useBook() {
  const dispatch = useAppDispatch();
  const { checkForLocationPermission } = useMapScreen();
  return (startStation: Branch) => {
    // Read from the store at the time of the press, so a position shared since the last render
    // counts. Only operators who force GPS hold the rider up here.
    if (!getState().map.isEnabledLocation && selectRentalSettings(getState()).forceGPS) {
      void checkForLocationPermission();
      return false;
    }
    // These run before true is returned, and callers set endBranchId only on true, so it reaches
    // the store after the booking dialog was opened.
    dispatch(closeChooseEndStation());
    dispatch(openBookingDialog(startStation));
    dispatch(setBookingState('FIRST_SECTION'));
    return true;
  };
}

/** The dialog before a booking that asks where the ride will end: first the town, then the station on the map. */
export function ChooseEndStation() {
  const startStation = useAppSelector(({ map }) => map.chooseEndStationOperation.startStation);
  const [area, setArea] = useState<EndArea | null>(null);
  const { moveToLocation } = useMapActions();
  // Kept in a ref, so that setting it causes no render and the cleanup below finds the latest
  // timer. Without that cleanup the camera could still move after the dialogs are gone.
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  if (!startStation) return null;
  // The dialog changes at once, while the camera waits until the change is over. A town without
  // coordinates is still chosen; the map then stays where it is.
  const choose = (chosen: EndArea) => {
    setArea(chosen);
    // Positions list the longitude first, whereas moveToLocation takes the latitude first. The
    // check is for undefined, because 0 is a valid coordinate.
    const [longitude, latitude] = chosen.coordinates ?? [];
    if (longitude === undefined || latitude === undefined) return;
    timer.current = setTimeout(
      () => void moveToLocation(latitude, longitude, true, false, AREA.zoom, AREA.shift),
      CHANGE,
    );
  };
  return area ? (
    <EndStationChooseStationModal startStation={startStation} area={area} />
  ) : (
    <EndStationAreasListModal startStation={startStation} onChoose={choose} />
  );
}

interface AreasProps {
  startStation: Branch;
  onChoose(area: EndArea): void;
}

function EndStationAreasListModal({ startStation, onChoose }: AreasProps) {
  const dispatch = useAppDispatch();
  const { height } = useWindowDimensions();
  const book = useBook();
  const close = () => dispatch(closeChooseEndStation());
  const branches = useAppSelector(({ map }) => map.branch);
  const field = useAppSelector((state) => selectBooking(state).properties.endDestinationSearchField);
  // Built once, when the dialog mounts. The mark on the chosen row compares objects, so a list
  // built anew on each render would lose it. Any search field other than 'street' counts as
  // 'city'.
  const [areas] = useState(() => listEndAreas(branches, field === 'street' ? 'street' : 'city'));
  /** The chosen town. Null stands for the station where the ride begins. */
  const [selected, select] = useState<EndArea | null>(null);
  // A chosen town leads on to the map without asking for the rider's position; that check comes
  // only with the booking itself. With no towns at all the press does nothing.
  const goOn = () => {
    if (!areas.length) return;
    if (selected) {
      onChoose(selected);
      return;
    }
    // If the position is still missing, the list stays open and the rider can press again.
    if (book(startStation)) dispatch(setBookingData({ endBranchId: startStation.id }));
  };
  // The list's height grows with its rows, the extra one being the start station: in a window 800
  // high, one town gives 0.16 or 128, and from four towns on the limit of 0.4 or 320 holds and the
  // rest scrolls. Names can serve as keys because listEndAreas gives each name once.
  return (
    <ModalBottom isOpen backButtonClose closeModal={close} coverScreen={false} backdropTransparent>
      <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
        {limitTextLength(strings('Bookings.endStation.chooseDestinationModalTitle'), LONGEST)}
      </Title>
      {areas.length > 0 && (
        <ScrollView style={{ maxHeight: height * Math.min(0.4, 0.08 * (areas.length + 1)) }}>
          <Choice
            label={strings('Bookings.endStation.sameLocation')}
            isSelected={!selected}
            onPress={() => select(null)}
          />
          {areas.map((area) => (
            <Choice
              key={area.name}
              label={area.name || strings('Bookings.endStation.noLocation')}
              isSelected={selected === area}
              onPress={() => select(area)}
            />
          ))}
        </ScrollView>
      )}
      <StatusBar lengthDots={3} active={1} disabled={!areas.length} press={goOn} />
    </ModalBottom>
  );
}

interface ChoiceProps {
  label: string;
  isSelected: boolean;
  onPress(): void;
}

function Choice({ label, isSelected, onPress }: ChoiceProps) {
  const { GRAY_200, SUCCESS } = Colors.colors;
  // Announced as a radio button, since exactly one row is selected at a time. The check mark
  // repeats the state for riders who can't tell the border colours apart.
  return (
    <TouchableOpacity
      accessibilityRole="radio"
      aria-checked={isSelected}
      onPress={onPress}
      style={[styles.choice, { borderColor: isSelected ? SUCCESS : GRAY_200 }]}
    >
      <Text style={[styles.text, { color: ink() }]}>{label}</Text>
      {isSelected && <Icon name="check" size={20} color={SUCCESS} />}
    </TouchableOpacity>
  );
}

/** The rider taps a station on the map, which stays in reach. */
function EndStationChooseStationModal({ startStation, area }: { startStation: Branch; area: EndArea }) {
  const dispatch = useAppDispatch();
  // Empty until a station is chosen on the map. Until then the street reads '...', the time
  // "0:00'", and the buttons for directions and for confirming are disabled.
  const endStation = useAppSelector(({ map }) => map.chooseEndStationOperation.endStation);
  const duration = useAppSelector(({ map }) => map.duration);
  const book = useBook();
  const close = () => dispatch(closeChooseEndStation());
  const { bottom } = useSafeAreaInsets();
  const { GRAY, GRAY_700 } = Colors.colors;
  const color = endStation ? ink() : ink(GRAY);
  const caption = [styles.caption, { color: ink(GRAY_700) }];
  const value = [styles.text, { color: ink() }];
  const title = [
    strings('Bookings.endStation.selectStationPrefix'),
    area.name || strings('Bookings.endStation.noLocation'),
  ].join(' ');
  // endStation comes from the render in which the button was pressed, so its id is still at hand
  // after useBook has closed the choice. Unlike in the list of towns, a missing position closes
  // the whole choice here.
  const confirm = () => {
    if (book(startStation)) dispatch(setBookingData({ endBranchId: endStation?.id }));
    else close();
  };
  // The bottom inset is added to the height, so the content keeps its 350 on phones with a home
  // indicator. A duration of 75.2 is rounded up and reads "1:16'".
  return (
    // The dialog is no higher than it must be: the map above it takes the rider's taps.
    <View style={[styles.lower, { height: 350 + bottom }]}>
      <ModalBottom
        isOpen
        backButtonClose
        closeModal={close}
        coverScreen={false}
        backdropTransparent
        backdropPressToClose={false}
        hasModalIndicator={false}
      >
        <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
          {title}
        </Title>
        <Text style={caption}>{strings('Bookings.endStation.selectStationSuffix')}</Text>
        <ModalElements.Separator hasLine style={styles.line} />
        <View style={styles.row}>
          <View style={styles.texts}>
            <Text style={caption}>{strings('Bookings.endStation.return')}</Text>
            <Text style={value}>
              {endStation ? limitTextLength(endStation.contactInfo?.address?.street, LONGEST) : '...'}
            </Text>
          </View>
          <DirectionButton disabled={!endStation} onPress={() => getMapDirections(endStation?.position)} />
        </View>
        <ModalElements.Separator hasLine style={styles.line} />
        <View style={styles.row}>
          <Text style={[caption, styles.texts]}>{strings('Bookings.endStation.estimatedTime')}</Text>
          <Icon name="clock" size={18} color={color} />
          <Text style={value}>{writeMinutes(endStation ? duration : 0)}</Text>
        </View>
        <ButtonSubmit
          text={strings('Bookings.endStation.setStation')}
          disabled={!endStation}
          call={confirm}
        />
      </ModalBottom>
    </View>
  );
}

/**
 * lower is pinned to the bottom edge and gets its height inline, as the inset is known only at
 * render.
 */
const styles = StyleSheet.create({
  lower: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  title: { fontSize: 18, lineHeight: 23, fontWeight: '700', marginBottom: 8 },
  choice: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    marginVertical: 4,
    borderWidth: 1,
    borderRadius: 8,
  },
  text: { fontSize: 15, lineHeight: 20, fontWeight: '500' },
  caption: { fontSize: 13, lineHeight: 18 },
  line: { marginVertical: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 8 },
  texts: { flex: 1 },
});
