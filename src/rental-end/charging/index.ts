export { BookingChargingProcess, bookingChargingProcessNavigationOptions } from './process';
export { BookingChargingScreens, bookingChargingScreensNavigationOptions } from './slides';
