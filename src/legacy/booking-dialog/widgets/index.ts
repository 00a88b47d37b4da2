export { InsuranceAdditionCard } from './insurance-addition-card';

export { RequestABookingCTACard } from './request-a-booking-card';
export { ScreenHeader } from './screen-header';
export { StationSelectButton } from './station-select-button';
