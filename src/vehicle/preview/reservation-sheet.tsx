/*
 * Shows the vehicle on hold in a bottom sheet that can't be swiped away, and on its opening
 * reports it to analytics and speaks the remaining time. Both effects read the reservation from
 * useActiveReservation and ask a guard, with the sheet's route key and the reservation's id,
 * before they act. Content and actions are the vehicle preview's own, under an insurance provider
 * that starts with what the reservation already has.
 */
import { useCallback, useContext, useEffect } from 'react';
import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { formatDuration, secondsRemaining, toEpochMs } from '#/foundation/dates/time-spans';
import { strings } from '#/foundation/texts/translations';
import {
  BottomSheetScreen,
  SheetRouteKeyContext,
  useActiveReservation,
  useDeepLinkRef,
  useOnSheetClosed,
  useVehicleSheetParams,
} from '#/map/sheets';
import { announce } from '#/platform/accessibility';
import { InsuranceToggleProvider } from '#/rental-start/insurance';
import { useReservationInsurance } from '#/rental-start/reservation-insurance';
import { createSheetTrackingGuard } from '../tracking';
import { VehiclePreviewActions } from './actions';
import { VehiclePreviewSheetContent } from './content';
import { VehiclePrevieHandle } from './handle';

const snapPoints = ['20%', '100%'];

/**
 * Created once for the module and so shared by all mounts of the sheet; a ref inside the component
 * would start afresh with each mount.
 */
const isNewOpening = createSheetTrackingGuard();

function useTrackActiveReservationOpened() {
  const routeKey = useContext(SheetRouteKeyContext);
  const { track } = useAnalytics();
  const { reservation, isActiveReservation } = useActiveReservation();
  // A reservation that isn't active gives undefined here, which keeps the effect from reporting
  // it.
  const rentalId = isActiveReservation ? reservation?.id : undefined;
  useEffect(() => {
    if (!rentalId || !isNewOpening(routeKey, rentalId)) return;
    const { id: vehicleId, categoryId } = reservation?.vehicle ?? {};
    track(AnalyticsEvent.ActiveReservationOpened, { rentalId, vehicleId, categoryId });
  }, [rentalId]);
}

/**
 * Both effects pass the same route key and id, so each has a guard of its own; with a shared one,
 * the first question could settle the second.
 */
const isNewToRider = createSheetTrackingGuard();

/** Reads the end of the hold out once, to riders who don't see the countdown. */
function useTellEnd() {
  const routeKey = useContext(SheetRouteKeyContext);
  const { id, endTime, startTime } = useActiveReservation().reservation ?? {};
  useEffect(() => {
    if (!endTime || !id || !isNewToRider(routeKey, id)) return;
    // A snapshot from the moment the effect runs. Unlike the card's countdown it isn't renewed, so
    // the speech doesn't repeat each second.
    const time = formatDuration(secondsRemaining({ endTime, startTime: toEpochMs(startTime) }));
    announce(strings('VehicleSheets.reservation.reservationExpiresInTime', { time }));
  }, [id]);
}

/** The vehicle that waits for the rider. Its sheet stays until the hold ends or becomes a ride. */
export function ActiveReservationSheet() {
  const { height } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const { vehicleId } = useVehicleSheetParams();
  const { hasInsurance } = useActiveReservation();
  useTrackActiveReservationOpened();
  useTellEnd();
  const { clearDeepLinkRef } = useDeepLinkRef();
  useOnSheetClosed(useCallback(() => clearDeepLinkRef(), [clearDeepLinkRef]));
  return (
    <InsuranceToggleProvider vehicleId={vehicleId} initialValue={Boolean(hasInsurance)}>
      <BottomSheetScreen
        snapPoints={snapPoints}
        index={1}
        enableDynamicSizing
        maxDynamicContentSize={0.5 * height}
        topInset={top}
        enablePanDownToClose={false}
        withBackdrop={false}
        handleComponent={VehiclePrevieHandle}
        footerComponent={VehiclePreviewActions}
      >
        <Content />
      </BottomSheetScreen>
    </InsuranceToggleProvider>
  );
}

/**
 * A component of its own, so that useReservationInsurance runs below InsuranceToggleProvider.
 * Called in ActiveReservationSheet, it would run above the provider which that component renders.
 */
const Content = () => <VehiclePreviewSheetContent onInsuranceValueChange={useReservationInsurance()} />;
