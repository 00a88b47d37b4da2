export { ExtendBookingButton } from './button';

export { ExtendBookingModal } from './modal';
