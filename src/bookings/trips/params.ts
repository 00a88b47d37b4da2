import type { Booking, Branch, Rental } from '#/foundation/records';
import { BookingsTestID } from '../test-ids';

export const ACTIVE_RIDE = 'activeRide';
export const PAST_RIDES = 'pastRides';
export const UPCOMING_RIDES = 'upcomingRides';
export const CANCELED_RIDES = 'canceledRides';

/** The kinds of trips, in the order in which the rider chooses from them. */
export const rideTypes = [
  { value: ACTIVE_RIDE, icon: 'start-vehicle', color: 'BLUE', testID: BookingsTestID.filterActiveRideOption },
  {
    value: PAST_RIDES,
    icon: 'arrows-left-long',
    color: 'ORANGE',
    testID: BookingsTestID.filterPastRidesOption,
  },
  {
    value: UPCOMING_RIDES,
    icon: 'arrows-right-long',
    color: 'SUCCESS',
    testID: BookingsTestID.filterUpcomingRidesOption,
  },
  { value: CANCELED_RIDES, icon: 'slash', color: 'DANGER', testID: BookingsTestID.filterCanceledRidesOption },
] as const;
export type RideType = (typeof rideTypes)[number]['value'];

/** Whether a value is a kind of trips: links may name anything. */
export const isValidFilter = (value: unknown): value is RideType =>
  rideTypes.some((one) => one.value === value);

/** The booking that was just made, asked for or changed. */
interface BookedTrip extends Partial<Pick<Booking, 'startTime' | 'endTime' | 'cancellationInformation'>> {
  vehicleCategoryId?: number;
  branchId?: number | null;
  endBranchId?: number | null;
  /** The operator still has to agree. */
  isRequestBooking?: boolean;
}

export interface BookingsParams {
  hasActiveRide?: boolean;
  hasActiveBookings?: boolean;
  rideType?: string | null;
  /** The link that led here has started the app. */
  initialRoute?: unknown;
  successBookingModal?: BookedTrip;
  /** These two come from the screen itself, for its header. */
  filterTitle?: RideType;
  setFilterVisible?(): void;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    Bookings: BookingsParams | undefined;
    RideDetails: { ride: Rental; branch?: Branch };
  }
}
