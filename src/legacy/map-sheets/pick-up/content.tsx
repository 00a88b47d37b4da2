import { useRef } from 'react';
import { View } from 'react-native';
import { selectBooking, selectRentalSettings, selectTutorialsList } from '#/backend/auth/selectors';
import { findPreRentalTutorial } from '#/backend/tutorials';
import { stationMoment } from '#/bookings/booking-station';
import { PickUpReturnInfoCard } from '#/bookings/parts/pick-up-return-info-card';
import { Button, Image, StyleSheet, Text, useStyles, useTheme } from '#/design';
import { resolveInk } from '#/design/token-paths';
import { getPickUpVehicle, pickUpVehicle } from '#/foundation/actions/map';
import type { Branch, CustomTutorial } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useRentalTutorials } from '#/rental-start/tutorials';
import { Separator } from '../station-info';

interface Props {
  stationTooFar: boolean;
  checkForLocationPermission(asked: boolean): unknown;
  openPreRentalTutorial(data: { tutorial: CustomTutorial; callbackFunction(): void }): void;
  cancellingInProgress: boolean;
  pickingUpInProgress: boolean;
  setPickingUpInProgress(isPickingUp: boolean): void;
}

/** The booked vehicle, where it stands and goes, and the way to take it. */
export function PickUpContent({
  stationTooFar,
  checkForLocationPermission,
  openPreRentalTutorial,
  cancellingInProgress,
  pickingUpInProgress,
  setPickingUpInProgress,
}: Props) {
  const dispatch = useAppDispatch();
  const styles = useStyles(sheet);
  const color = resolveInk(useTheme(), 'text.strong');
  const booking = useAppSelector(({ map }) => map.activeBooking.booking);
  const branches = useAppSelector(({ map }) => map.branch);
  const category = useAppSelector(({ map }) =>
    map.vehiclesCategories.categories.find(({ id }) => id === booking?.vehicleCategoryId),
  );
  const { presentFirstRentalTutorial } = useRentalTutorials();
  /** True from the first press: the tutorials take a moment to be looked up. */
  const isStarting = useRef(false);
  if (!booking) return null;
  const isBusy = cancellingInProgress || pickingUpInProgress;
  const returnStation = booking.endBranchId && branches.find(({ id }) => id === booking.endBranchId);

  const start = () => {
    const state = getState();
    if (!state.map.isEnabledLocation && selectRentalSettings(state).forceGPS) {
      void checkForLocationPermission(true);
      return;
    }
    setPickingUpInProgress(true);
    const bookingId = booking.id;
    // Some operators hand the vehicle over only once the rider has checked in.
    const isCheckIn = selectBooking(state).properties?.endDestinationEnabled;
    dispatch(isCheckIn ? getPickUpVehicle({ bookingId }) : pickUpVehicle({ bookingId }));
  };
  const press = async () => {
    if (isStarting.current) return;
    isStarting.current = true;
    try {
      if (await presentFirstRentalTutorial(start)) return;
      const tutorials = selectTutorialsList(getState());
      const tutorial = await findPreRentalTutorial(tutorials, 'START_RENTAL', booking.vehicleCategoryId);
      if (tutorial) openPreRentalTutorial({ tutorial, callbackFunction: start });
      else start();
    } finally {
      isStarting.current = false;
    }
  };

  const pickUpStation = branches.find(({ id }) => id === booking.branchId);
  const yearAt = (time: string, station?: Branch | null) => stationMoment(time, station?.timeZoneId).year();
  const isOverNewYear =
    yearAt(booking.startTime, pickUpStation) !== yearAt(booking.endTime, returnStation || pickUpStation);
  const card = {
    color,
    enableGetDirection: !isBusy,
    customDateFormat: isOverNewYear ? 'DD.MM.YYYY HH:mm' : undefined,
  };
  const picture = category?.appProperties?.image;
  return (
    <View style={styles.content}>
      <View style={styles.heading}>
        <Text variant="label.large" accessibilityRole="header" numberOfLines={2} style={styles.name}>
          {category?.appProperties?.name || category?.name || strings('Map.pickupDialog.title')}
        </Text>
        {picture ? (
          <Image
            source={{ uri: picture }}
            priority="high"
            resizeMode="contain"
            showLoader={false}
            style={styles.picture}
          />
        ) : null}
      </View>
      <View style={styles.stations}>
        <PickUpReturnInfoCard {...card} type="pickUp" date={booking.startTime} branch={pickUpStation} />
        {returnStation && (
          <>
            <Separator />
            <PickUpReturnInfoCard {...card} type="return" date={booking.endTime} branch={returnStation} />
          </>
        )}
      </View>
      <Button
        title={strings('Map.pickupDialog.pickUp')}
        isLoading={isBusy}
        disabled={stationTooFar}
        onPress={press}
      />
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  content: { flex: 1, gap: spacing['3'], justifyContent: 'space-between' },
  heading: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  name: { flex: 1 },
  picture: { width: 130, height: 72 },
  stations: { flexShrink: 1, gap: spacing['3'] },
}));
