export { ExtendBookingButton } from './button';
export { ExtendBookingContent } from './content';
export { ExtendBookingModal } from './modal';
