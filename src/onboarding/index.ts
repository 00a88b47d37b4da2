/** The screens that lead a rider from the first sign-in to the first ride, each with its header. */
export { PermissionManagement, permissionManagementNavigationOptions } from './permission-management';
export { CityStreetPostcode, cityStreetPostcodeNavigationOptions } from './steps/address';
export { Birthday, birthdayNavigationOptions } from './steps/birthday';
export { Country, countryNavigationOptions } from './steps/country';
export { Email, emailNavigationOptions } from './steps/email';
export { OnboardingExternalStep, onboardingExternalStepNavigationOptions } from './steps/external';
export { FirstAndLastName, firstAndLastNameNavigationOptions } from './steps/name';
export { Phone, phoneNavigationOptions } from './steps/phone';
export { OnboardingStepSelection, onboardingStepSelectionNavigationOptions } from './steps/selection';
export { TermsAcceptanceScreen } from './terms/screen';
