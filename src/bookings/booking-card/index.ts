export { ListItemBookings } from './booking-card';
