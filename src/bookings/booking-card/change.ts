import { getAvailableCategoriesApi } from '#/backend/endpoints';
import { RootRoute } from '#/backend/routes';
import { useBookingFlow } from '#/components/features';
import {
  type BookingDraft,
  openBookingDialog,
  setBookingData,
  setBookingState,
} from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { SECOND_SECTION_TYPE } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import { toEpochMs } from '#/foundation/dates/time-spans';
import { bodyOf } from '#/foundation/failure';
import { showErrorAlert } from '#/foundation/failure/error-alert';
import { NavigationService, useAppNavigation } from '#/foundation/navigation';
import type { Booking, Branch, VehicleCategory } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { resolveBookingBranchId, stationMoment } from '../booking-station';
import type { findStations } from './stations';

export type AnyBooking = Booking<string | { code: string; name?: string }>;
export type Change = 'edit' | 'extend';

const isAhead = (instant?: string | null) => (toEpochMs(instant) ?? 0) > now();

/** How the rider can change a booking. Editing includes extending. */
export function possibleChange({
  state,
  editableUntil,
  extendableUntil,
}: Pick<AnyBooking, 'state' | 'editableUntil' | 'extendableUntil'>): Change | undefined {
  if (state === 'BOOKED') return undefined;
  if (isAhead(editableUntil)) return 'edit';
  return isAhead(extendableUntil) ? 'extend' : undefined;
}

const say = (message: string) => showAlert({ title: strings('Alert.info'), message });

type Stations = ReturnType<typeof findStations>;

const returnOf = ({ endBranchId, endBranch }: AnyBooking) => ({
  endBranchId: endBranchId || endBranch?.id,
  endStation: endBranch,
});

const hasFields = (record?: object | null): record is Record<string, unknown> =>
  Boolean(record && Object.keys(record).length);

/**
 * The draft that the older dialog opens with, or nothing where the operator no longer lends this kind of vehicle.
 */
async function draftOf(booking: AnyBooking, branchId: number, mode: Change, stations: Stations) {
  const { id, startTime, endTime, extendableUntil } = booking;
  const offered = bodyOf(
    await getAvailableCategoriesApi({
      branchId,
      endTime: new Date(endTime).toISOString(),
      startTime: new Date(startTime).toISOString(),
      excludeBookingId: id,
    }),
  );
  const vehicle = hasFields(booking.rental?.vehicle)
    ? booking.rental.vehicle
    : offered.find(({ categoryId }) => categoryId === booking.vehicleCategoryId);
  if (!vehicle) return undefined;

  const prolong =
    mode === 'extend' && extendableUntil
      ? { minProlongationDate: endTime, maxProlongationDate: extendableUntil }
      : undefined;
  const dayOf = (instant: string, zone?: string) => stationMoment(instant, zone).format('YYYY-MM-DD');
  return {
    branchId,
    startTime,
    endTime,
    vehicle: { ...vehicle },
    editedBooking: {
      id,
      startingDay: dayOf(startTime, stations.pickUpZone),
      endingDay: prolong ? undefined : dayOf(endTime, stations.endZone),
      prolong,
      extendable: mode === 'extend',
    },
    preselectedAdditions: booking.additions?.map((one) => (typeof one === 'string' ? one : one.code)),
    rentalType: booking.rentalType,
    userGroupCode: booking.group?.code,
    reason: booking.reason,
    ...returnOf(booking),
  } satisfies Partial<BookingDraft>;
}

/** Opens the operator's way of booking with this booking in it. */
export function useChangeBooking(booking: AnyBooking, stations: Stations) {
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const flow = useBookingFlow({ trackExposure: false });
  const { track } = useAnalytics();
  return async (mode: Change) => {
    if (flow === 'new') {
      navigation.navigate(RootRoute.BookingRequestNavigator, { edit: { bookingId: booking.id, mode } });
      return;
    }
    const branchId = resolveBookingBranchId(booking as Booking);
    if (!branchId) return say(strings('Alert.somethingWentWrong'));
    const station: Partial<Branch> = stations.pickUp ?? booking.branch ?? { id: branchId };
    // A rider who has gone on meanwhile may be booking something else.
    const isAwaited = NavigationService.stayHere();
    try {
      const draft = await draftOf(booking, branchId, mode, stations);
      if (!isAwaited()) return;
      if (!draft) return say(strings('Bookings.availableCategoriesNotFoundError'));
      dispatch(setBookingData(draft));
      track(AnalyticsEvent.BookingInterfaceOpened, {
        mode,
        flow,
        startStationId: branchId,
        startStationName: station.name,
      });
      dispatch(openBookingDialog(station));
    } catch (error) {
      if (isAwaited()) showErrorAlert(error);
    }
  };
}

/** Books another vehicle for the same trip. */
export function useAddVehicle(booking: AnyBooking, stations: Stations, category?: VehicleCategory) {
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  return () => {
    const branchId = stations.pickUp?.id ?? resolveBookingBranchId(booking as Booking) ?? undefined;
    const end = returnOf(booking);
    dispatch(
      setBookingData({
        startTime: booking.startTime,
        endTime: booking.endTime,
        branchId,
        ...(end.endBranchId !== branchId && end),
        vehicleCategoryId: category?.id,
        linkedBookingId: booking.id,
      }),
    );
    dispatch(openBookingDialog(stations.pickUp ?? booking.branch ?? { id: branchId }));
    dispatch(setBookingState(SECOND_SECTION_TYPE));
    navigation.navigate('ChooseVehicleType');
  };
}
