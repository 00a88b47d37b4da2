/*
 * Shows the docking station that the rider selected, in two stages. The selected entry in the
 * store supplies the name and address straight away, while a lookup by its id brings the full
 * station and the photos; until then a loader stands in for the details, or a failure notice with
 * a retry. Once loaded, the station's state, the rider's active rental and the settings decide
 * whether free places, vehicles or both appear below the description and opening times.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { BottomSheetScrollView, BottomSheetTitle } from '#/components/bottom-sheet';
import {
  Carousel,
  FailureState,
  Icon,
  type IconName,
  Loader,
  ReadMore,
  StyleSheet,
  Text,
  useStyles,
} from '#/design';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { selectActiveRental } from '#/rental/selectors';
import { useWalkingDuration } from '#/vehicle/walking-duration';
import { OpeningTime } from '../opening-time';
import { Separator } from '../station-info';
import { ParkingReservation } from './parking-reservation';
import { type FullDockingStation, useDockingStationById } from './station';
import { StationVehicles } from './vehicles';

/** The way on foot to the place that the rider looks at. */
function Walk() {
  const styles = useStyles(sheet);
  const { minutes } = useWalkingDuration();
  // This flag belongs to the store's direction request, so the loader replaces an earlier duration
  // whenever the way is asked for again.
  const isAsking = useAppSelector(({ map }) => map.getDirection.inProgress);
  return (
    <View style={styles.walk}>
      <Icon name="Walking" size={16} color="icon.sub" />
      {isAsking ? (
        <Loader size={14} />
      ) : (
        <Text variant="label.small" style={styles.figures}>
          {minutes === undefined ? strings('Map.dash') : `${minutes} min`}
        </Text>
      )}
    </View>
  );
}

const Fact = ({ icon, children }: { icon: IconName; children: ReactNode }) => {
  const styles = useStyles(sheet);
  return (
    <View style={styles.fact}>
      <Icon name={icon} size="5" color="icon.sub" />
      <Text variant="paragraph.small">{children}</Text>
    </View>
  );
};

/** The free places at the station: riders on their way look for one to leave the vehicle. */
function FreePlaces({
  availability: { slotsAvailability, parkingAreaAvailability } = {},
}: FullDockingStation) {
  // A parking area without a whole number of free places counts as unlimited. Zero is a whole
  // number, so a full area reports 0 places rather than unlimited ones.
  const number = parkingAreaAvailability?.availableParkingCount;
  return (
    <>
      <Separator />
      {slotsAvailability && (
        <Fact icon="Docks">
          {strings('Docking.modal.availableDockingPorts', { number: slotsAvailability.free })}
        </Fact>
      )}
      {parkingAreaAvailability && (
        <Fact icon="Parking">
          {Number.isInteger(number)
            ? strings('Docking.modal.availableParkingSpaces', { number })
            : strings('Docking.modal.unlimitedParkingSpaces')}
        </Fact>
      )}
    </>
  );
}

function Details({ station }: { station: FullDockingStation }) {
  const settings = useAppSelector(({ auth }) => auth.settings.dockingStations);
  // Reduced to a boolean so that the details redraw when a ride starts or ends, not on each change
  // within it.
  const isRiding = useAppSelector((state) => Boolean(selectActiveRental(state).id));
  // The time zone comes from the station's branch, and stays undefined if no loaded branch has
  // that id.
  const timeZoneId = useAppSelector(
    ({ map }) => map.branch.find(({ id }) => id === station.branchId)?.timeZoneId as string | undefined,
  );
  // A station that isn't open shows neither free places nor vehicles, but keeps its description,
  // opening times and reservation part. At an open one, a rider without a ride sees the vehicles;
  // a rider with one sees the free places, the vehicles, both or neither, as the two settings say.
  const isOpen = station.state === 'OPEN';
  // Trimming turns a description of mere spaces into an empty string, which is then left out like
  // a missing one.
  const description = station.description?.trim();
  return (
    <>
      {description ? (
        <ReadMore variant="paragraph.small" color="text.sub" numberOfLines={4}>
          {description}
        </ReadMore>
      ) : null}
      <OpeningTime
        timeEntries={station.info?.openingInformation?.openingTimeEntries}
        state={station.state}
        timeZoneId={timeZoneId}
      />
      {isOpen && isRiding && settings.displayAvailableSlots && <FreePlaces {...station} />}
      <ParkingReservation station={station} />
      {isOpen && (!isRiding || settings.showVehiclesDuringActiveRental) && (
        <StationVehicles station={station} isRiding={isRiding} />
      )}
    </>
  );
}

/** The details of the station that the rider chose on the map or in the search. */
export function DockingStationContent() {
  const styles = useStyles(sheet);
  const selected = useAppSelector(({ docking }) => docking.selectedDockingStation);
  // Called before the early return because hooks must run in the same order on each render, so it
  // has to accept an undefined id. Below, a loaded station takes precedence over a failure: the
  // notice appears only while there is no station to show.
  const { dockingStation, hasFailed, refetch, imageUrls } = useDockingStationById(selected?.id);
  if (!selected) return null;
  return (
    <BottomSheetScrollView showsVerticalScrollIndicator={false}>
      {imageUrls.length > 0 && <Carousel images={imageUrls.map((uri) => ({ uri }))} style={styles.photos} />}
      <View style={styles.body}>
        <View>
          <View style={styles.heading}>
            <BottomSheetTitle variant="label.large" style={styles.name}>
              {selected.name}
            </BottomSheetTitle>
            <Walk />
          </View>
          <Text variant="paragraph.small" color="text.sub">
            {selected.info?.address}
          </Text>
        </View>
        {dockingStation ? (
          <Details station={dockingStation} />
        ) : hasFailed ? (
          <FailureState onRetry={refetch} />
        ) : (
          <Loader center style={styles.loader} />
        )}
      </View>
    </BottomSheetScrollView>
  );
}

/**
 * The photos clip their overflow so that the images follow the rounded top corners. The body adds
 * the bottom inset to its padding, which lets the last row scroll clear of the system's bar.
 */
const sheet = StyleSheet.create(({ spacing, borderRadius }, { insets }) => ({
  photos: {
    height: 144,
    borderTopLeftRadius: borderRadius.xl,
    borderTopRightRadius: borderRadius.xl,
    overflow: 'hidden',
  },
  body: { padding: spacing['4'], paddingBottom: insets.bottom + spacing['4'] },
  heading: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  name: { flex: 1 },
  walk: { flexDirection: 'row', alignItems: 'center', gap: spacing['1'] },
  figures: { fontVariant: ['tabular-nums'] },
  fact: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'], marginTop: spacing['3'] },
  loader: { padding: spacing['6'] },
}));
