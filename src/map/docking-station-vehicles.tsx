/*
 * Lists the vehicles of one category at a station and opens the one that the rider picks. The
 * vehicles and the category come with the route; the list sorts them by charge and hands a press
 * to useChoice. That hook fetches the full record, puts it into the store and asks for the preview
 * sheet before the list goes back. Its openedId marks the row being fetched and locks the other
 * rows in the meantime.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { getVehicleByIdApi } from '#/backend/endpoints';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { OperatorsLight } from '#/components/operators-light';
import { Card, FlatList, Icon, Image, Loader, StyleSheet, Text, useStyles } from '#/design';
import { getTermsAndConditionsByVehicle } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { bodyOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import type { Vehicle } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { getVehicleIndicator } from '#/foundation/texts/vehicle-names';
import { getRentalRequirements, openSharingModal, selectSharingVehicle } from '#/rental/actions';
import { useNavigateToVehiclePreviewSheet } from './sheets';

/** A vehicle as the station's record describes it. */
export interface StationVehicle extends Partial<Vehicle> {
  /**
   * Partial makes the members of Vehicle optional; these two are required again, because the row
   * keys, the request and the tracking use them.
   */
  id: number;
  categoryId: number;
  /** Percent. */
  soc?: number;
}

/**
 * Adds the screen's params to the shared RouteParams, so that useRoute below knows their types.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    DockingStationVehicleList: {
      vehicles: StationVehicle[];
      category: { id: number; name: string; imageUrl?: string };
    };
  }
}

/**
 * The swipe back is off, which leaves the close button in the header as the screen's own way out.
 */
export const dockingStationVehicleListScreenOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({ close: { onPress: () => navigation.goBack() } }),
  gestureEnabled: false,
});

/** The charge as a text; empty for bikes without a battery. */
export function writeCharge({ soc, remainingKilometers }: StationVehicle) {
  // Only a missing charge gives the empty text: a soc of 0 is still written as "0 %". With 80 and
  // 12 kilometres the result is "80 % - 12km"; a range of 0 or none leaves "80 %".
  if (soc == null) return '';
  return remainingKilometers ? `${soc} % - ${remainingKilometers}km` : `${soc} %`;
}

/** Fetches the chosen vehicle and opens it over the station; the list closes in any case. */
function useChoice() {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const openPreview = useNavigateToVehiclePreviewSheet();
  const [openedId, setOpenedId] = useState<number>();

  // The place is the index in the sorted list and starts at 0, so the tracked position is one
  // higher: the fullest vehicle has position 1.
  async function choose({ id, categoryId }: StationVehicle, place: number) {
    track(AnalyticsEvent.DockingStationVehicleSelected, {
      stationId: Number(getState().docking.selectedDockingStation?.id) || undefined,
      vehicleId: id,
      categoryId,
      selection: 'manual',
      listPosition: place + 1,
    });
    // Set before the first await, so the cards are disabled while the request runs and a second
    // choice can't overtake this one.
    setOpenedId(id);
    // The terms are requested alongside the vehicle, and nothing here waits for them.
    dispatch(getTermsAndConditionsByVehicle({ vehicleId: id }));
    // The catch comes after bodyOf, so it takes a failed request as well as an error from reading
    // the body. The vehicle is then checked before use, and the list closes without a preview.
    const vehicle = await getVehicleByIdApi({ vehicleId: id }).then(bodyOf).catch(explainFailure);
    // Who has closed the list by now no longer wants the vehicle, and another screen is in front.
    if (!navigation.isFocused()) return;
    if (vehicle) {
      // Branch and category come from the fetched record, not from the station's entry, whose
      // members may be missing.
      dispatch(getRentalRequirements(vehicle.branchId, vehicle.categoryId));
      dispatch(selectSharingVehicle(vehicle));
      dispatch(openSharingModal(true));
      // Without the new sheets the station is deselected before the preview opens. With them it
      // stays selected, and the preview is pushed on top of its sheet.
      if (!hasSheets) dispatch(setSelectedDockingStation(null));
      openPreview({ vehicleId: vehicle.id, push: true, withBackdrop: true, keepPreviousSheetAttached: true });
    }
    setOpenedId(undefined);
    navigation.goBack();
  }
  return { choose, openedId };
}

/** The vehicles of one kind at a station, the fullest battery first. */
export const DockingStationVehicleList = () => (
  <OperatorsLight legacy>
    <List />
  </OperatorsLight>
);

function List() {
  const styles = useStyles(sheet);
  const { vehicles, category } = useRoute('DockingStationVehicleList').params;
  // The sort works on a copy, since sort changes its array in place and this one belongs to the
  // route's params. A missing charge counts as 0: charges of 40, none and 80 come out as 80, 40,
  // none.
  const sorted = useMemo(
    () => [...vehicles].sort((one, other) => (other.soc ?? 0) - (one.soc ?? 0)),
    [vehicles],
  );
  const identifier = useAppSelector(({ auth }) => auth.settings.vehicles.identifier);
  // The active rental has an id member only during a rental; its presence disables the cards, so
  // no other vehicle can be chosen meanwhile.
  const isRiding = useAppSelector(({ map }) => 'id' in map.getActiveRental.rental);
  const { choose, openedId } = useChoice();

  return (
    <View style={styles.screen}>
      <Text variant="label.large" accessibilityRole="header" style={styles.count}>
        {`${vehicles.length} ${category.name}${vehicles.length > 1 ? 's' : ''} available`}
      </Text>
      <FlatList
        data={sorted}
        keyExtractor={({ id }) => String(id)}
        itemSpacing="5"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.list}
        renderItem={({ item, index }) => (
          <Card
            onPress={() => choose(item, index)}
            disabled={isRiding || openedId !== undefined}
            contentStyle={styles.row}
          >
            <Image
              source={{ uri: category.imageUrl }}
              priority="high"
              resizeMode="contain"
              showLoader={false}
              style={styles.picture}
            />
            {openedId === item.id ? (
              <Loader center />
            ) : (
              <View style={styles.texts}>
                <Text variant="label.medium" numberOfLines={2}>
                  {getVehicleIndicator(identifier, item, category)}
                </Text>
                {writeCharge(item) ? (
                  <View style={styles.charge}>
                    <Icon name="Battery" size={15} color="icon.sub" />
                    <Text variant="paragraph.small" style={styles.figure}>
                      {writeCharge(item)}
                    </Text>
                  </View>
                ) : null}
              </View>
            )}
          </Card>
        )}
      />
    </View>
  );
}

/**
 * The bottom inset is added to the list's padding, so the last card can scroll clear of the
 * system's bar. Tabular figures give the digits equal widths, which keeps the charges aligned from
 * row to row.
 */
const sheet = StyleSheet.create(({ colors, spacing }, { insets }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  count: { paddingHorizontal: spacing['4'], paddingVertical: spacing['3'] },
  list: { paddingHorizontal: spacing['4'], paddingBottom: insets.bottom + spacing['4'] },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'], padding: spacing['3'] },
  picture: { width: 90, height: 90 },
  texts: { flex: 1, gap: spacing['1'] },
  charge: { flexDirection: 'row', alignItems: 'center', gap: spacing['1'] },
  figure: { fontVariant: ['tabular-nums'] },
}));
