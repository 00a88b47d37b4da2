export { BusinessCode, businessCodeNavigationOptions } from './code';
export { BusinessProfile, businessProfileNavigationOptions } from './email';
export { Business, businessNavigationOptions } from './introduction';
export { BusinessPayment, businessPaymentNavigationOptions } from './payment';
export { BusinessManagement, businessManagementNavigationOptions } from './portal';
export { BusinessTravelReports, businessTravelReportsNavigationOptions } from './travel-reports';
