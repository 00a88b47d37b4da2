import { StyleSheet, View } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { PickUpReturnInfoCard } from '../parts/pick-up-return-info-card';
import type { AnyBooking } from './change';
import { BookingDetails } from './endpoints';
import { describeTimes, type findStations, positionOf } from './stations';

interface EndsProps {
  booking: AnyBooking;
  stations: ReturnType<typeof findStations>;
}

/** Both ends of a trip that may end elsewhere, with the ways there. */
export function BothEnds({ booking, stations, image }: EndsProps & { image?: string }) {
  const onMap = useAppSelector(({ map }) => map.branch);
  const { pickUp, end, pickUpZone, endZone } = stations;
  const { branch, branchId, endBranch, endBranchId } = booking;
  const times = describeTimes(booking, pickUpZone, endZone);
  if (!times) return null;
  return (
    <BookingDetails
      pickupEndpoint={{
        dateTime: times.start,
        station: { name: branch?.name, position: positionOf(pickUp, [branchId, branch?.id], onMap) },
      }}
      returnEndpoint={{
        dateTime: times.end,
        station: { name: endBranch?.name, position: positionOf(end, [endBranchId, endBranch?.id], onMap) },
      }}
      vehicleCategoryImage={image ? { uri: image } : null}
    />
  );
}

/** The addresses at which the vehicle is fetched and brought back. */
export function StationCards({ booking, stations: { pickUp, end } }: EndsProps) {
  const start = pickUp ?? booking.branch;
  return (
    <View style={styles.stations}>
      <PickUpReturnInfoCard type="pickUp" branch={start} date={booking.startTime} enableGetDirection />
      <View style={[styles.rule, { backgroundColor: Colors.colors.GRAY_400 }]} />
      <PickUpReturnInfoCard
        type="return"
        branch={end ?? booking.endBranch ?? start}
        date={booking.endTime}
        enableGetDirection
      />
    </View>
  );
}

const styles = StyleSheet.create({
  stations: { gap: 12 },
  rule: { height: 1 },
});
