export { BookingCitiesScreen, BookingCityStationsScreen } from './cities';
export { BookingFilters } from './screen';
