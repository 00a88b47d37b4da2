import { useRef } from 'react';
import { type LayoutChangeEvent, StyleSheet, useWindowDimensions } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { ButtonInsurance, ButtonTimerReservation } from '#/components/legacy';
import { closeReservationExtensionModal, openReservationExtensionModal } from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { Vehicle } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import {
  cancelReservation,
  getActiveRental,
  openActiveBookingDialog,
  openSharingModal,
  selectPointsOfInterest,
  selectSharingVehicle,
} from '#/rental/actions';
import { isActiveInsurance } from '#/rental/insurance';
import { isRental } from '#/rental/ride-records';
import { selectActiveRental, selectVehicleCategories } from '#/rental/selectors';
import { buildHoldEndedParams } from '#/rental/trip-analytics';
import { canInsure, seesHold } from '../dialogs/conditions';
import { useChangeDialogs, useOpenDialogs } from '../dialogs/host';
import { useDeepLinkRef, useHeaderAboveSheet, useMapActions, useMapSheetAnimatedPosition } from '../sheets';

const BOTTOM_MARGIN = 16;
const SHEET_GAP = 40;
const USUAL_HEIGHT = 44;

/** Keeps the row above the older sheet that is open, and never below where it rests. */
export function placeAboveSheet(sheet: { top: number; index: number }, restingTop: number, topInset: number) {
  'worklet';
  if (sheet.top === 0) return restingTop;
  const gap = interpolate(sheet.index, [-1, 0], [topInset, SHEET_GAP], Extrapolation.EXTEND);
  return Math.min(sheet.top - BOTTOM_MARGIN - gap, restingTop);
}

/** The buttons that float above the older sheets: the insurance, and how long the vehicle is held. */
export function MapSheetFloatingButtons() {
  const dialogs = useOpenDialogs();
  const showInsurance = useAppSelector((state) => canInsure(state, dialogs) && isActiveInsurance(state));
  const showTimer = useAppSelector((state) => seesHold(state, dialogs));
  const { animatedSheetPosition, animatedSheetIndex } = useMapSheetAnimatedPosition();
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const contentHeight = useSharedValue(USUAL_HEIGHT);
  const measure = ({ nativeEvent }: LayoutChangeEvent) => {
    contentHeight.value = nativeEvent.layout.height || USUAL_HEIGHT;
  };
  const place = useAnimatedStyle(() => ({
    top: placeAboveSheet(
      { top: animatedSheetPosition.value, index: animatedSheetIndex.value },
      height - bottom - BOTTOM_MARGIN - contentHeight.value,
      top,
    ),
  }));
  useHeaderAboveSheet(showTimer || showInsurance ? BOTTOM_MARGIN + SHEET_GAP : 0);
  if (!showInsurance && !showTimer) return null;
  return (
    <Animated.View pointerEvents="box-none" onLayout={measure} style={[styles.row, place]}>
      {showInsurance && <ButtonInsurance />}
      {showTimer && <ReservationTimer />}
    </Animated.View>
  );
}

function ReservationTimer() {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const { findCoordinates } = useMapActions();
  const link = useDeepLinkRef();
  const change = useChangeDialogs();
  const cancelInProgress = useAppSelector(({ map }) => map.cancelReservation.inProgress);
  const rental = useAppSelector((state) => {
    const current = selectActiveRental(state);
    return isRental(current) ? current : undefined;
  });
  const expiredId = useRef<number>(undefined);
  if (!rental) return null;

  const showVehicle = () => {
    const vehicle: Partial<Vehicle> = rental.vehicle ?? {};
    dispatch(selectSharingVehicle(vehicle));
    dispatch(openSharingModal(true));
    dispatch(selectPointsOfInterest(null));
    dispatch(setSelectedDockingStation(null));
    findCoordinates(true, false, false);
  };
  const addTime = () => {
    dispatch(openReservationExtensionModal());
    dispatch(selectPointsOfInterest(null));
  };
  const cancel = () => {
    const { cancelReservationConfirmation, cancelReservationFeedback } = selectRentalSettings(getState());
    if (cancelReservationConfirmation || cancelReservationFeedback) change({ isCancelling: true });
    else dispatch(cancelReservation({ rentalId: rental.id }));
  };
  const expire = () => {
    // The countdown can report the same expiry several times.
    if (expiredId.current !== rental.id) {
      const params = buildHoldEndedParams(rental, selectVehicleCategories(getState()), rental.endTime);
      track(AnalyticsEvent.VehicleHoldExpired, params);
    }
    expiredId.current = rental.id;
    dispatch(closeReservationExtensionModal());
    dispatch(selectSharingVehicle({}));
    dispatch(openSharingModal(false));
    dispatch(getActiveRental());
    dispatch(openActiveBookingDialog(false));
    change({ rentalTutorial: null });
  };
  return (
    <ButtonTimerReservation
      {...link}
      display={rental.state === 'RESERVATION'}
      reservationEndTime={rental.endTime}
      cancelInProgress={cancelInProgress}
      openReservationExtensionModal={addTime}
      onClickTimer={showVehicle}
      onCancel={cancel}
      whenTimePass={expire}
    />
  );
}

const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    flexDirection: 'row',
    justifyContent: 'flex-end',
  },
});
