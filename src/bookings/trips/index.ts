export { bookingsNavigationOptions } from './header';
export { ACTIVE_RIDE, CANCELED_RIDES, PAST_RIDES, UPCOMING_RIDES } from './params';
export { BookingDetails, bookingDetailsNavigationOptions } from './ride-details';
export { Bookings } from './screen';
