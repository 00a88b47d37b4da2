export { bookingsNavigationOptions } from './header';

export { BookingDetails, bookingDetailsNavigationOptions } from './ride-details';
export { Bookings } from './screen';
