/*
 * Holds the summary's sections that inform the rider: the operator's notes, the vehicle's
 * description, and where and when it is fetched and returned. Each section reads the settings or
 * the draft for itself and renders nothing while its data is missing, so a parent can place them
 * without conditions. The location section turns the two stations into one or two rows, and a row
 * offers guidelines and a route only if its station has them.
 */
import { Pressable, View } from 'react-native';
import { getBranchAddress } from '#/bookings/places';
import { useSettings } from '#/components/settings';
import { Icon, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import { getMapDirections } from '#/foundation/places/position';
import type { Branch } from '#/foundation/records';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { useBookingRequest } from '../state';
import { formatInStationTz } from '../station-time';
import { BookingRequestTestID } from '../test-ids';
import { Collapsible } from './collapsible';

/**
 * Spread into the analytics events sent from here, so that they carry the same flow. The const
 * assertion keeps the type at the literal 'new' rather than any string.
 */
const FLOW = { flow: 'new' } as const;

/** What the operator wants every rider to know. */
export function GoodToKnowSection() {
  const styles = useThemedStyles(stylesFn);
  // The items are keys of translated texts, not the texts themselves. Each key also serves as the
  // React key of its row, so the list must not name one twice.
  const items = useSettings().booking.bookingSummaryGoodToKnowItems;
  // Covers a setting that is missing as well as an empty list; either would leave a box with a
  // title and nothing in it.
  if (!items?.length) return null;
  return (
    <Collapsible collapsible={false} title={strings('Bookings.summary.goodToKnow')}>
      <View style={styles.lines}>
        {items.map((item) => (
          <View key={item} style={styles.item}>
            <Text color="text.600">•</Text>
            <Text color="text.600" style={styles.rest}>
              {strings(item as TextKey)}
            </Text>
          </View>
        ))}
      </View>
    </Collapsible>
  );
}

/**
 * Starts closed, since it doesn't ask the box to open, and is left out when the vehicle has no
 * description or none is chosen yet.
 */
export function DescriptionSection() {
  const description = useBookingRequest().state.vehicleCategory?.description;
  if (!description) return null;
  return (
    <Collapsible title={strings('Bookings.summary.description')}>
      <Text size={4} color="text.600">
        {description}
      </Text>
    </Collapsible>
  );
}

/** Where the vehicle is fetched and returned, and when. */
export function LocationDetailsSection() {
  const { track } = useAnalytics();
  const { startStation, endStation, startTime, endTime } = useBookingRequest().state;
  // The end station may be missing, but not the start station or either time: the rows below need
  // all three.
  if (!startStation || !startTime || !endTime) return null;
  // Set only if the vehicle goes back to another station. With start 7 and end 7, or no end at
  // all, it is undefined and a single row shows both times; with start 7 and end 9 there are two
  // rows with one time each.
  const returnStation = endStation && endStation.id !== startStation.id ? endStation : undefined;
  return (
    <Collapsible
      defaultOpen
      title={strings('Bookings.summary.locationDetails')}
      onToggleChange={(expanded) => track(AnalyticsEvent.LocationDetailsToggled, { expanded, ...FLOW })}
      testID={BookingRequestTestID.summaryLocationSection}
    >
      <StationRow
        label={strings(returnStation ? 'Bookings.summary.pickUp' : 'Bookings.summary.pickupAndDropOff')}
        date={startTime}
        endDate={returnStation ? undefined : endTime}
        station={startStation}
        testID={BookingRequestTestID.summaryPickupStationRow}
      />
      {returnStation ? (
        <StationRow
          spaced
          label={strings('Bookings.summary.dropOff')}
          date={endTime}
          station={returnStation}
          testID={BookingRequestTestID.summaryDropoffStationRow}
        />
      ) : null}
    </Collapsible>
  );
}

interface RowProps {
  label: string;
  date: Date;
  station: Branch;
  /**
   * Given when fetching and returning share a row; it follows the first time, with an arrow
   * between them.
   */
  endDate?: Date;
  /**
   * Adds space above, for a row that stands below another one.
   */
  spaced?: boolean;
  testID?: string;
}

/**
 * One station with its times, name and address, and the actions its data allows. It reads nothing
 * from the draft, so all it shows about the booking has to come in through the props.
 */
export function StationRow({ label, date, station, endDate, spaced = false, testID }: RowProps) {
  const { track } = useAnalytics();
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const { id: stationId, name, contactInfo, position, timeZoneId } = station;
  // An empty address drops its line, so a station without contact details shows its name alone.
  const address = contactInfo ? getBranchAddress(contactInfo) : '';
  const guidelines = contactInfo?.locationGuidelines;
  // Needs a pair of coordinates. A missing position, or a list of another length, gives false and
  // hides the route action.
  const hasPlace = position?.coordinates?.length === 2;
  // Each station's own time zone is passed along, so the two rows can show their times in
  // different zones, and neither depends on the zone of the rider's phone.
  const time = (instant: Date) => (
    <Text size={4} style={styles.bold}>
      {formatInStationTz(instant, 'dd.MM - HH:mm', timeZoneId)}
    </Text>
  );
  return (
    <View style={spaced && styles.spaced} testID={testID}>
      <View style={styles.heading}>
        <Text size={5} color="text.600">
          {label}
        </Text>
        <View style={styles.times}>
          {time(date)}
          {endDate ? <Icon name="arrow-go-forward-fill" size="sm" mirrors /> : null}
          {endDate ? time(endDate) : null}
        </View>
      </View>
      <Text>{name}</Text>
      {address ? (
        <Text size={4} color="text.600">
          {address}
        </Text>
      ) : null}
      {guidelines || hasPlace ? (
        <View style={styles.actions}>
          {guidelines ? (
            <RowAction
              label={strings('Booking.locationGuidelines')}
              onPress={() => {
                track(AnalyticsEvent.LocationGuidelinesOpened, {
                  stationId,
                  source: 'summary',
                  ...FLOW,
                });
                // The text travels as a route parameter, so the screen that opens needs no access
                // to the station.
                navigation.navigate('TextScreen', {
                  title: strings('Booking.locationGuidelines'),
                  text: guidelines,
                });
              }}
            />
          ) : null}
          {hasPlace ? (
            <RowAction
              label={strings('Bookings.summary.viewRoute')}
              onPress={() => {
                track(AnalyticsEvent.ViewRouteTapped, { stationId, ...FLOW });
                // This action is rendered only if hasPlace is true, so the position is known to be
                // there.
                getMapDirections(position);
              }}
            />
          ) : null}
        </View>
      ) : null}
    </View>
  );
}

/**
 * A small text button with an arrow, used for both actions of a row. It sends no analytics itself;
 * the caller does that in onPress, because the events differ.
 */
function RowAction({ label, onPress }: { label: string; onPress(): void }) {
  const styles = useThemedStyles(stylesFn);
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.action}>
      <Text size={4} color="text.600">
        {label}
      </Text>
      <Icon name="right-arrow" size="sm" color="text.600" mirrors />
    </Pressable>
  );
}

/**
 * The heading and the actions may wrap: if a label and its times don't fit side by side, the times
 * move to the next line instead of being cut.
 */
const stylesFn = createWithTheme(({ metrics: { spacing } }) => ({
  lines: { gap: spacing.xs },
  item: { flexDirection: 'row', gap: spacing.xs },
  rest: { flex: 1 },
  bold: { fontWeight: '700' },
  spaced: { marginTop: spacing.md },
  heading: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: spacing.sm,
  },
  times: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  actions: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.lg },
  action: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs, minHeight: 44 },
}));
