/** The screens that lead a rider from the first sign-in to the first ride, each with its header. */
export { PermissionManagement, permissionManagementNavigationOptions } from './permission-management';
export { CityStreetPostcode } from './steps/address';
export { Birthday } from './steps/birthday';
export { Country } from './steps/country';
export { Email } from './steps/email';
export { OnboardingExternalStep, onboardingExternalStepNavigationOptions } from './steps/external';
export { FirstAndLastName } from './steps/name';
export { Phone } from './steps/phone';
export { profileStepNavigationOptions } from './steps/profile-step';
export { OnboardingStepSelection, onboardingStepSelectionNavigationOptions } from './steps/selection';
export { TermsAcceptanceScreen } from './terms/screen';
