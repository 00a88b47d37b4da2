export { ListItemBookings } from './booking-card';
export { BookingStateChip } from './state-chip';
