/*
 * Lets the rider pick a start or a return station, from a searchable list or, for returns, also
 * from a map. The route's mode decides which query runs and which setter of the draft receives the
 * choice. Loading, failure and a lack of return stations are settled first; what remains goes to
 * the list or the map, and both report back through `choose`, which stores the station and leaves
 * the screen. The info button of a row opens the details screen instead and leaves the draft
 * alone.
 */
import { memo, useCallback, useMemo, useRef, useState } from 'react';
import { FlatList, Keyboard, Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getBranchAddress } from '#/bookings/places';
import { FailedScreen, Screen } from '#/components/layouts';
import {
  ActivityIndicator,
  Button,
  Chip,
  Icon,
  IconButton,
  Text,
  TextField,
  useThemedStyles,
} from '#/components/themed';
import { useBackButton } from '#/components/use-back-button';
import { ariaState } from '#/design/accessibility';
import { createWithTheme } from '#/design/theming/themed-styles';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { Branch } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { type CompatibleBranch, useRequestBookableStationsQuery } from '../service';
import { useBookingRequest } from '../state';
import { BookingRequestTestID } from '../test-ids';
import { SelectStationMap } from './map';
import { useReturnStations, useSelectStation } from './select-station';
import { orderStations, searchStations } from './station-order';

/**
 * `availableForDropoff` is optional because the same rows serve both queries, and a plain `Branch`
 * does not carry it.
 */
type Station = Branch & Partial<Pick<CompatibleBranch, 'availableForDropoff'>>;

/**
 * The strict comparison matters: a station without the field counts as available, so start
 * stations are not struck through.
 */
const isFull = ({ availableForDropoff }: Station) => availableForDropoff === false;

interface RowProps {
  item: Station;
  isSelected: boolean;
  selectedLabel: string;
  unavailableLabel: string;
  onPress(station: Station): void;
  onInfoPress(station: Station): void;
}

const InfoButton = ({ onPress }: { onPress(): void }) => (
  <IconButton
    icon="info"
    accessibilityLabel={strings('StationDetails.title')}
    onPress={onPress}
    testID={BookingRequestTestID.selectStationInfoButton}
  />
);

/**
 * Memoised so that typing in the search field redraws no row whose props are unchanged. This holds
 * as long as the handlers keep their identity and the labels are passed as plain strings.
 */
const SelectStationRow = memo(
  ({ item, isSelected, selectedLabel, unavailableLabel, onPress, onInfoPress }: RowProps) => {
    const styles = useThemedStyles(stylesFn);
    // A full station cannot be pressed, yet its info button stays active because it sits outside
    // the `Pressable`.
    const isUnavailable = isFull(item);
    return (
      <View style={styles.row}>
        <Pressable
          accessibilityRole="button"
          {...ariaState({ selected: isSelected }, 'button')}
          disabled={isUnavailable}
          onPress={() => onPress(item)}
          style={styles.station}
          testID={BookingRequestTestID.selectStationRow}
        >
          <View style={styles.nameLine}>
            <Text
              color={isUnavailable ? 'text.600' : undefined}
              style={[styles.name, isUnavailable && styles.full]}
            >
              {item.name}
            </Text>
            {isSelected ? <Chip size="sm" variant="outlined" label={selectedLabel} /> : null}
            {isUnavailable ? (
              <Chip size="sm" variant="outlined" color="error" label={unavailableLabel} />
            ) : null}
          </View>
          {item.contactInfo ? (
            <Text size={4} color="text.600" numberOfLines={1}>
              {getBranchAddress(item.contactInfo)}
            </Text>
          ) : null}
        </Pressable>
        <InfoButton onPress={() => onInfoPress(item)} />
      </View>
    );
  },
);

/** Stands in place of the list when no other station takes the vehicle back. */
function OnlyStation({ station, onInfoPress }: { station?: Station; onInfoPress(station: Station): void }) {
  // `station` is the start station of the draft and may be undefined; the notice is shown even
  // then, without name, address or info button.
  const styles = useThemedStyles(stylesFn);
  return (
    <View style={styles.only}>
      <View style={styles.row}>
        <View style={styles.station}>
          <Text style={styles.name}>{station?.name}</Text>
          {station?.contactInfo ? (
            <Text size={4} color="text.600">
              {getBranchAddress(station.contactInfo)}
            </Text>
          ) : null}
        </View>
        {station ? <InfoButton onPress={() => onInfoPress(station)} /> : null}
      </View>
      <View style={styles.notice}>
        <Icon name="critical" color="warning" />
        <Text size={4} style={styles.noticeText}>
          {strings('BookingRequest.tripParameters.notice')}
        </Text>
      </View>
    </View>
  );
}

interface ListProps extends Pick<RowProps, 'onPress' | 'onInfoPress' | 'selectedLabel'> {
  /**
   * Unsorted as the query returns them; the list does its own ordering.
   */
  stations: Station[];
  /** The height that the list keeps free for what floats over it. */
  roomBelow: number;
}

function StationList({ stations, roomBelow, ...row }: ListProps) {
  const styles = useThemedStyles(stylesFn);
  const { branchId } = useBookingRequest().state;
  const [text, setText] = useState('');
  // Sorting and searching are memoised apart, so a keystroke filters the ordered list without
  // sorting it again. The search text lives in this component and is lost when the list is
  // unmounted, for example on switching to the map.
  const ordered = useMemo(() => orderStations(stations, branchId), [stations, branchId]);
  const found = useMemo(() => searchStations(ordered, text), [ordered, text]);
  const unavailableLabel = strings('BookingRequest.tripParameters.fullyBooked');
  return (
    <>
      <TextField
        value={text}
        onChangeText={setText}
        placeholder={strings('BookingRequest.search')}
        startIcon="search"
        clearable
        returnKeyType="search"
        onSubmitEditing={() => Keyboard.dismiss()}
        containerStyle={styles.search}
      />
      {text && !found.length ? (
        <Text textAlign="center" style={styles.nothing}>
          {strings('BookingRequest.noResults')}
        </Text>
      ) : null}
      <FlatList
        data={found}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => (
          <SelectStationRow
            {...row}
            item={item}
            isSelected={item.id === branchId}
            unavailableLabel={unavailableLabel}
          />
        )}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ paddingBottom: roomBelow }}
      />
    </>
  );
}

/** The screen for choosing another station to begin or to end the trip. */
export function SelectStationModal({ route }: { route: RouteOf<'SelectStationModal'> }) {
  // Anything but 'start', including missing parameters, means choosing a return station.
  const mode = route.params?.mode === 'start' ? 'start' : 'end';
  const isReturn = mode === 'end';
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const { startStation } = useBookingRequest().state;
  const select = useSelectStation(mode);
  const [isMapShown, setIsMapShown] = useState(false);
  // The safe area plus the button's own margin. With an inset of 34 and a margin of 16 the button
  // floats 50 above the edge, and the list keeps 50 + 16 + 48 = 114 free beneath its last row.
  const roomBelow = useSafeAreaInsets().bottom + styles.toggle.bottom;
  useBackButton(() => navigation.goBack());

  // Hooks must run on every render, so both queries are called and the mode skips the one that is
  // not needed.
  const bookable = useRequestBookableStationsQuery(undefined, { skip: isReturn });
  const compatible = useReturnStations({ skip: !isReturn, refetchOnMountOrArgChange: true });
  const { currentData, isFetching, isError, refetch } = isReturn ? compatible : bookable;
  const stations: Station[] = currentData ?? none;

  // Full stations are refused here as well as in the rows, so the rule holds for whichever view
  // calls this.
  const choose = (station: Station) => {
    if (isFull(station)) return;
    select(station);
    navigation.goBack();
  };
  // The rows keep the same function, so that none is drawn anew while the rider types.
  const latest = useRef(choose);
  // Updated on each render, so the stable callback below runs the newest `choose` and not the one
  // from the first render.
  latest.current = choose;
  const chooseRow = useCallback((station: Station) => latest.current(station), []);
  // Fullness is passed along with the id, so the details screen receives it as it stood when the
  // rider tapped.
  const showDetails = useCallback(
    (station: Station) =>
      navigation.navigate('SelectStationDetailsScreen', {
        mode,
        branchId: station.id,
        isUnavailable: isFull(station),
      }),
    [navigation, mode],
  );

  // While a retry is running the spinner takes over from the failure screen.
  if (isError && !isFetching) return <FailedScreen onRetry={refetch} />;
  const content = () => {
    // Refetches show the spinner too, which unmounts the list or the map and resets their local
    // state.
    if (isFetching) return <ActivityIndicator size="large" style={styles.loading} />;
    // Has to come before the map check, so that an empty answer shows the notice even if the map
    // is switched on.
    if (isReturn && !stations.length) {
      return <OnlyStation station={startStation} onInfoPress={showDetails} />;
    }
    // Reached for returns alone, since the button that sets `isMapShown` is not drawn in start
    // mode.
    if (isMapShown) return <SelectStationMap onStationSelect={choose} />;
    return (
      <StationList
        stations={stations}
        selectedLabel={strings(
          isReturn
            ? 'BookingRequest.tripParameters.sameAsStartStation'
            : 'BookingRequest.tripParameters.currentStartStation',
        )}
        onPress={chooseRow}
        onInfoPress={showDetails}
        roomBelow={isReturn ? roomBelow + styles.toggle.bottom + 48 : roomBelow}
      />
    );
  };
  return (
    <Screen padded={false} safeEdges={['left', 'right']}>
      {content()}
      {isReturn ? (
        <Button
          startIcon={isMapShown ? 'copy' : 'map-2'}
          onPress={() => setIsMapShown(!isMapShown)}
          style={[styles.toggle, { bottom: roomBelow }]}
        >
          {strings(
            isMapShown ? 'BookingRequest.tripParameters.listView' : 'BookingRequest.tripParameters.mapView',
          )}
        </Button>
      ) : null}
    </Screen>
  );
}

/**
 * A constant keeps the reference equal between renders without data, so the list's memos are not
 * invalidated.
 */
const none: Station[] = [];

const stylesFn = createWithTheme(({ colors, metrics: { spacing } }) => {
  // Spread into `row` below, giving each station its separator.
  const line = { borderBottomWidth: 1, borderBottomColor: colors.contextual.background[200] };
  return {
    loading: { flex: 1 },
    search: { paddingHorizontal: spacing.md, paddingVertical: spacing.xs },
    nothing: { padding: spacing.md },
    row: { flexDirection: 'row', alignItems: 'center', marginHorizontal: spacing.md, ...line },
    station: { flex: 1, justifyContent: 'center', minHeight: 60, paddingVertical: spacing.xs },
    nameLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.xs },
    name: { fontWeight: '700' },
    full: { textDecorationLine: 'line-through' },
    only: { gap: spacing.md },
    notice: { flexDirection: 'row', gap: spacing.xs, marginHorizontal: spacing.md },
    noticeText: { flex: 1 },
    toggle: { position: 'absolute', end: spacing.md, bottom: spacing.md },
  };
});
