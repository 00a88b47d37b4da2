import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { isAuthorized } from '#/backend/auth/selectors';
import { getBookingById, removeActiveBooking } from '#/bookings/actions';
import { closeTheAppAlert } from '#/foundation/device/close-app';
import { NavigationService, navigationRef } from '#/foundation/navigation';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { deepEqual, isEmpty } from '#/foundation/values';
import { getCreditCards } from '#/payment/actions';
import { subscribeBackButton } from '#/platform/back-button';
import { openSharingModal } from '#/rental/actions';
import { isRental } from '#/rental/ride-records';
import { selectAppMode } from '#/rental/selectors';
import { useMapActions } from '../sheets';
import { useSelection } from '../view/selection';
import { useChangeDialogs } from './host';

/** The phone's back button, while the map is in front; other screens handle it themselves. */
function useBackButton() {
  const { isFocused } = useNavigation();
  const { clearSharingVehicle } = useSelection();
  const back = () => {
    if (!isFocused()) return false;
    if (!isEmpty(getState().map.selectedSharingVehicle)) clearSharingVehicle();
    // The side menu is open.
    else if (navigationRef.canGoBack()) return false;
    else closeTheAppAlert();
    return true;
  };
  const latest = useRef(back);
  latest.current = back;
  // The map subscribes once and before any sheet does, so every sheet is asked first, even one that opens while
  // another screen still closes.
  useEffect(() => subscribeBackButton(() => latest.current()), []);
}

const MOMENT = 500;

/** The map goes to the vehicle as soon as the ride begins, and stays with it. */
function useRide() {
  const dispatch = useAppDispatch();
  const { moveToLocation } = useMapActions();
  const change = useChangeDialogs();
  const ride = useAppSelector(({ map }) => {
    const { rental } = map.getActiveRental;
    return isRental(rental)
      ? { state: rental.state, phase: rental.phaseState, place: rental.vehicle?.position?.coordinates }
      : undefined;
  }, deepEqual);
  const before = useRef<typeof ride | null>(null);

  useEffect(() => {
    const previous = before.current;
    before.current = ride;
    if (ride?.state !== 'ACTIVE') return;
    if (previous?.state !== 'ACTIVE') change({ isFilterOpen: false });
    if (previous?.state === 'RESERVATION') dispatch(openSharingModal(false));
    // Parking and driving on happen where the vehicle already is, so the camera stays.
    if (!ride.place || (previous?.phase && ride.phase && previous.phase !== ride.phase)) return;
    const [longitude, latitude] = ride.place;
    const timer = setTimeout(
      () => moveToLocation(latitude, longitude, false, true),
      previous === null ? MOMENT : 0,
    );
    return () => clearTimeout(timer);
  }, [ride, moveToLocation, change]);
}

/** A ride that began as a booking ends where that booking says, and no other ride does. */
function useBookingOfRide() {
  const dispatch = useAppDispatch();
  const bookingId = useAppSelector(({ map }) => (isRental(map.rental) ? map.rental.bookingId : undefined));
  useEffect(() => {
    const { booking } = getState().bookings.activeRentalBooking;
    if (booking?.id === bookingId) return;
    if (booking) dispatch(removeActiveBooking());
    if (bookingId) dispatch(getBookingById(bookingId));
  }, [bookingId]);
}

function useModes() {
  const dispatch = useAppDispatch();
  const mode = useAppSelector(selectAppMode);
  const before = useRef(mode);
  useEffect(() => {
    if (before.current && before.current !== mode && mode === 'STATION_BASED')
      dispatch(openSharingModal(false));
    before.current = mode;
  }, [mode]);

  const isBooking = useAppSelector(({ map }) => map.openBookingDialog);
  useEffect(() => {
    // Another vehicle for the same trip needs no calendar.
    if (isBooking && !NavigationService.isOpen('ChooseVehicleType'))
      NavigationService.navigate('BookingStack');
  }, [isBooking]);
}

/** What happens over the map by itself. */
export function MapDialogEvents() {
  const dispatch = useAppDispatch();
  useBackButton();
  useRide();
  useBookingOfRide();
  useModes();
  useEffect(() => {
    if (isAuthorized(getState())) dispatch(getCreditCards());
  }, []);
  return null;
}
