/*
 * Lists the vehicle categories of a docking station, with counts and prices, and starts a rental
 * from the row that is pressed. Vehicles are matched to their category here, and the row hands
 * them on: to a list screen where the operator lets riders choose by hand, otherwise to the hook
 * that takes the fullest one. That hook tracks the choice, puts the vehicle into the store and
 * opens its preview.
 */
import { View } from 'react-native';
import { selectDockingStationsSettings } from '#/backend/auth/selectors';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { PricingSmallParsedText, useGeneratePriceString } from '#/components/pricing';
import { Card, Image, StyleSheet, Text, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import type { Vehicle } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import type { StationVehicle } from '#/map/docking-station-vehicles';
import { useNavigateToVehiclePreviewSheet } from '#/map/sheets';
import { getRentalRequirements, openSharingModal, selectSharingVehicle } from '#/rental/actions';
import { selectActiveRental } from '#/rental/selectors';
import type { FullDockingStation, StationCategory } from './station';

/** The vehicle with the fullest battery; of equal ones, the last. */
export const findFullest = (vehicles: StationVehicle[]) =>
  vehicles.reduce<StationVehicle | undefined>(
    (best, vehicle) => (best && (vehicle.soc ?? 0) < (best.soc ?? 0) ? best : vehicle),
    undefined,
  );

/**
 * Takes the vehicle with the most charge. This spares riders the choice where the operator finds one vehicle as
 * good as the other.
 */
function useRentVehicleWithMostBattery(station: FullDockingStation) {
  const dispatch = useAppDispatch();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const openPreview = useNavigateToVehiclePreviewSheet();
  const { track } = useAnalytics();
  return (vehicles: StationVehicle[]) => {
    // Charges of 40, 80 and 80 give the second 80, because only a strictly lower charge loses
    // against the best so far. A vehicle without soc counts as 0, and an empty list ends on the
    // next line.
    const vehicle = findFullest(vehicles);
    if (!vehicle) return;
    // An id that is no number, or is 0, is sent as undefined rather than as NaN or 0.
    track(AnalyticsEvent.DockingStationVehicleSelected, {
      stationId: Number(station.id) || undefined,
      vehicleId: vehicle.id,
      categoryId: vehicle.categoryId,
      selection: 'auto',
    });
    dispatch(getRentalRequirements(station.branchId, vehicle.categoryId));
    // The station's vehicles hold their charge as soc, so it is copied to stateOfCharge for the
    // rental side. Because of the cast, the compiler does not check whether other fields of
    // Vehicle are missing.
    dispatch(selectSharingVehicle({ ...vehicle, stateOfCharge: vehicle.soc } as Vehicle));
    // With the newer sheets the selection has to stay: clearing it would make
    // DockingStationBottomSheet go back just as the preview is pushed.
    if (!hasSheets) dispatch(setSelectedDockingStation(null));
    dispatch(openSharingModal(true));
    openPreview({ vehicleId: vehicle.id, push: true });
  };
}

/** The vehicles that the rider can take here. */
export function StationVehicles({ station, isRiding }: { station: FullDockingStation; isRiding: boolean }) {
  const styles = useStyles(sheet);
  const { navigate } = useAppNavigation();
  const isChosenByHand = useAppSelector(
    (state) => selectDockingStationsSettings(state).manualVehicleSelection,
  );
  const takeFullest = useRentVehicleWithMostBattery(station);
  // During a ride, the older map shows no other vehicle: a row would lead nowhere.
  const isUnderWay = useAppSelector((state) => selectActiveRental(state).state === 'ACTIVE');
  // The hook must remain the first operand. Behind the check for a ride it would be skipped on
  // some renders, which React does not allow. The isRiding prop has no say here; it only changes
  // the heading.
  const canOpen = useNewVehicleSheetUiEnabled() || !isUnderWay;
  // Both ways receive just the vehicles of the pressed category, so the fullest one is sought
  // within that category and not in the whole station.
  const open = (category: StationCategory, vehicles: StationVehicle[]) => {
    if (isChosenByHand) navigate('DockingStationVehicleList', { category, vehicles });
    else takeFullest(vehicles);
  };
  const { availableCategories: categories = [], availableVehicles = [] } = station;
  // Decided by the categories, not the vehicles: a station whose categories are all empty still
  // gets the usual heading, above rows that are disabled.
  const heading = !categories.length ? 'noVehicles' : isRiding ? 'showVehicles' : 'selectVehicle';
  return (
    <View style={styles.block}>
      <Text variant="label.medium" accessibilityRole="header">
        {strings(`Docking.modal.${heading}`)}
      </Text>
      {categories.map((category) => {
        // A vehicle whose category is not among the station's categories appears in no row and is
        // not counted.
        const vehicles = availableVehicles.filter(({ categoryId }) => categoryId === category.id);
        return (
          <CategoryRow
            key={category.id}
            category={category}
            count={vehicles.length}
            onPress={canOpen ? () => open(category, vehicles) : undefined}
          />
        );
      })}
    </View>
  );
}

interface RowProps {
  category: StationCategory;
  count: number;
  /**
   * Absent where the row leads nowhere; the row is still drawn with its count and price.
   */
  onPress?(): void;
}

function CategoryRow({ category: { name, imageUrl, defaultPricingOption }, count, onPress }: RowProps) {
  const styles = useStyles(sheet);
  const showsPrice = useAppSelector(({ auth }) => auth.settings.rental.displayRentalPrice);
  const writePrice = useGeneratePriceString();
  // The count is added only when there is one: a category "Cargo" reads "Cargo (3)" with three
  // vehicles and plain "Cargo" with none, when the card is disabled too.
  return (
    <Card onPress={onPress} disabled={count === 0} contentStyle={styles.row}>
      {imageUrl ? (
        <Image source={{ uri: imageUrl }} resizeMode="contain" showLoader={false} style={styles.picture} />
      ) : null}
      <View style={styles.texts}>
        <Text variant="label.medium" numberOfLines={2}>
          {count ? `${name} (${count})` : name}
        </Text>
        {showsPrice && (
          <PricingSmallParsedText variant="paragraph.small" color="text.sub" numberOfLines={1}>
            {writePrice(defaultPricingOption)}
          </PricingSmallParsedText>
        )}
      </View>
    </Card>
  );
}

/**
 * The minimum height of 90 just exceeds the picture's 88, so rows with and without a picture line
 * up.
 */
const sheet = StyleSheet.create(({ spacing }) => ({
  block: { gap: spacing['3'], marginTop: spacing['4'] },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'], minHeight: 90 },
  picture: { width: 88, height: 88, marginStart: spacing['2'] },
  texts: { flex: 1, paddingEnd: spacing['3'], gap: spacing['1'] },
}));
