export { Calendar } from '../../calendar/calendar';
export { InsuranceAdditionCard } from './insurance-addition-card';
export { Button } from './next-button';
export { RequestABookingCTACard } from './request-a-booking-card';
export { ScreenHeader } from './screen-header';
export { StationSelectButton } from './station-select-button';
export { TimePicker } from './time-picker';
