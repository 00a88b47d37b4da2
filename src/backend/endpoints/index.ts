/** @public */
export { getBackendUrl, getBaseAuthService, getBasicTenantInfo, ROUTE_SERVICE } from '../network/addresses';
export * from './auth';
export * from './bookings';
export * from './branches';
export * from './business-accounts';
export * from './customer';
export * from './files';
export * from './payment';
export * from './products';
export * from './rentals';
export * from './settings';
export * from './stations';
export * from './vehicles';
