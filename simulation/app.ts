/**
 * The parts of the app that the simulation uses. They are bundled for Node and evaluated anew at each start of the
 * app.
 */
export { createAppStateHandler } from '#/app/lifecycle';
export { createStore } from '#/app/store';
export { postRentalFilesApi } from '#/backend/endpoints';
export { setTransport } from '#/backend/network';
export { SubscriptionsService, TermsService } from '#/backend/queries';
export { bookingToInitial } from '#/booking-request/opening';
export { BookingService } from '#/booking-request/service';
export { sendBooking } from '#/booking-request/summary/send';
export * as bookings from '#/bookings/actions';
export * as auth from '#/foundation/actions/auth';
export { Env } from '#/foundation/device/env';
export { NavigationService } from '#/foundation/navigation';
export { setNetInfo } from '#/foundation/state/net-info';
export { termsRefusalHandled } from '#/foundation/state/terms-refusal';
export { dispatch } from '#/foundation/store';
export { addAppListener } from '#/foundation/workflow/listeners';
export { requestGroupRental } from '#/group-ride/start-request';
export * as group from '#/group-ride/state';
export { watchGroupRide } from '#/group-ride/watcher';
export * as payment from '#/payment/actions';
export { buyPackage } from '#/payment/products/packages';
export { redeemVoucher } from '#/payment/products/vouchers';
export * as alerts from '#/platform/alert';
export { handles } from '#/platform/browser/handles';
export * as business from '#/profile/business/state';
export * as map from '#/rental/actions';
export { selectIsShut } from '#/rental/bluetooth/support';
export { selectIsRideChanging, selectIsRideEndChecked } from '#/rental/selectors';
export { reportDamage } from '#/rental-end/damage';
