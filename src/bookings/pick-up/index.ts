export { BookingDeposit, bookingDepositNavigationOptions } from './deposit';
export { FaceTouchId, faceTouchIdNavigationOptions } from './owner-check';
export { BookingUnplugCharger, bookingUnplugChargerNavigationOptions } from './unplug-charger';
