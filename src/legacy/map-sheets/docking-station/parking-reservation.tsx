/*
 * Lets a rider with a rental reserve, move or give up a parking place at an open docking station,
 * and draws how full its parking area is. The station id reserved on the active rental is compared
 * with this station's id, and the resulting standing picks the button's label, the value that the
 * mutation sends and the action that is tracked. No standing is kept here: the button changes once
 * the rental in the store names another station.
 */
import { View } from 'react-native';
import { useUpdateParkingReservationMutation } from '#/backend/queries';
import { Button, StyleSheet, Text, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { Rental } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { selectActiveRental } from '#/rental/selectors';
import { selectHasOngoingBooking } from '#/rental/sheet-selectors';
import { Separator } from '../station-info';
import type { FullDockingStation } from './station';

type Standing = 'none' | 'this_station' | 'other_station';

const labels = {
  none: 'reserveSpotButton',
  this_station: 'cancelParkingButton',
  other_station: 'switchReservationButton',
} as const;

/** How the reserved place stands to this station. Some backends name stations by texts, others by numbers. */
export function findStanding(reservedId: unknown, stationId: unknown): Standing {
  // The loose comparison catches undefined as well as null, so a rental without a station and one
  // without a reservation both count as 'none'.
  if (reservedId == null) return 'none';
  // Both ids become text first, so 42 and '42' are the same station; a strict comparison of the
  // raw values would offer a switch to the place already held.
  return String(reservedId) === String(stationId) ? 'this_station' : 'other_station';
}

/** Keeps a place at the station for the end of the ride. */
export function ParkingReservation({ station }: { station: FullDockingStation }) {
  const isOffered = useAppSelector(
    (state) => state.auth.settings.dockingStations.reserveSpot && !selectHasOngoingBooking(state),
  );
  const rentalId = useAppSelector((state) => selectActiveRental(state).id);
  // The cast admits that the active rental may lack a station; the id is then undefined and the
  // standing 'none'.
  const reservedId = useAppSelector(
    (state) => (selectActiveRental(state) as Partial<Rental>).station?.reservedReturnStationId,
  );
  const [update, { isLoading }] = useUpdateParkingReservationMutation();
  const { track } = useAnalytics();
  // Without availability the empty object keeps the destructuring from throwing, and the undefined
  // capacity hides the whole component below.
  const {
    availableParkingCount: free,
    reservedParkingCount = 0,
    capacity,
  } = station.availability?.parkingAreaAvailability ?? {};
  // This return has to stay below the hooks, since React needs the same hooks on each render. A
  // capacity of 0 hides the button as well.
  if (!isOffered || !rentalId || station.state !== 'OPEN' || !capacity) return null;

  const standing = findStanding(reservedId, station.id);
  const isLeaving = standing === 'this_station';
  // Works with the standing of the render in which the button was pressed, so the event sent after
  // the await still tells what was changed: with 7 reserved, a press at station 9 tracks 'switch'
  // with 9, and a later press there tracks 'cancel' with 9.
  const change = async () => {
    const stationId = Number(station.id);
    // Without a station's number, the backend would understand that the place is given up.
    if (!isLeaving && !Number.isFinite(stationId)) return;
    // The mutation resolves with an error instead of throwing, so a failed change ends on the next
    // line and is not tracked.
    const { error } = await update({ rentalId, stationId: isLeaving ? null : stationId });
    if (error) return;
    track(AnalyticsEvent.ParkingSpotReservationChanged, {
      action: isLeaving ? 'cancel' : standing === 'none' ? 'reserve' : 'switch',
      stationId: Number(isLeaving ? reservedId : stationId) || undefined,
      availableCount: free,
    });
  };
  // Where the free count is absent, the bar is left out but the button stays usable. Only a count
  // of exactly 0 disables it, and not for riders who give up their place at a full station.
  return (
    <>
      {Number.isInteger(free) && Number.isInteger(capacity) && (
        <>
          <Separator />
          <ParkingAvailabilityBar available={free ?? 0} reserved={reservedParkingCount} total={capacity} />
        </>
      )}
      <Separator />
      <Button
        title={strings(`ParkingReservation.${labels[standing]}`)}
        variant="outline"
        size="medium"
        isLoading={isLoading}
        disabled={!isLeaving && free === 0}
        onPress={change}
        style={{ marginTop: 15 }}
      />
    </>
  );
}

interface BarProps {
  available: number;
  reserved: number;
  total: number;
}

/** A segment for each place: taken, reserved, free. */
export function ParkingAvailabilityBar({ available, reserved, total }: BarProps) {
  const styles = useStyles(sheet);
  // Of 10 places with 6 free and 1 reserved, 3 are taken: segments 0 to 2 are drawn as taken, 3 as
  // reserved, 4 to 9 as free. Counts that add up to more than the total would give a negative
  // number, hence the lower bound of 0.
  const taken = Math.max(0, total - available - reserved);
  return (
    <View style={styles.bar}>
      <View style={styles.header}>
        <Text variant="paragraph.small" style={styles.label}>
          {strings('ParkingReservation.availableParkingSpots')}
        </Text>
        <Text variant="title.h5" style={styles.figures}>
          {available}
          <Text variant="paragraph.small" color="text.sub">{` / ${total}`}</Text>
        </Text>
      </View>
      <View aria-hidden style={styles.segments}>
        {[...Array(total).keys()].map((place) => (
          <View
            key={place}
            style={[
              styles.segment,
              place < taken ? styles.taken : place < taken + reserved ? styles.reserved : undefined,
            ]}
          />
        ))}
      </View>
    </View>
  );
}

/**
 * The look of a free place is that of segment itself; taken and reserved come later in the style
 * array and replace only its background.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  bar: { gap: spacing['2'], paddingTop: spacing['3'] },
  header: { flexDirection: 'row', alignItems: 'baseline', gap: spacing['2'] },
  label: { flex: 1 },
  figures: { fontVariant: ['tabular-nums'] },
  segments: { flexDirection: 'row', gap: 6 },
  segment: { flex: 1, height: 4, borderRadius: borderRadius.round, backgroundColor: colors.bg.soft },
  taken: { backgroundColor: colors.text.strong },
  reserved: { backgroundColor: colors.sky[600] },
}));
