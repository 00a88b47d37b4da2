import { createTestIDFactory } from '#/foundation/test-ids';

export const OnboardingTestID = createTestIDFactory('onboarding', {
  closeButton: 'close-button',
  stepSelection: 'step-selection',
  profileManualOption: 'profile-manual-option',
  externalOption: 'external-option',
  paymentOption: 'payment-option',
  businessJoinOption: 'business-join-option',
  nameStep: 'name-step',
  firstNameInput: 'first-name-input',
  lastNameInput: 'last-name-input',
  countryStep: 'country-step',
  addressStep: 'address-step',
  birthdayStep: 'birthday-step',
  birthdayDayInput: 'birthday-day-input',
  birthdayMonthInput: 'birthday-month-input',
  birthdayYearInput: 'birthday-year-input',
  phoneStep: 'phone-step',
  phoneInput: 'phone-input',
  paymentStep: 'payment-step',
  paymentProcessingStep: 'payment-processing-step',
  paymentProcessingCloseButton: 'payment-processing-close-button',
  verificationStep: 'verification-step',
});

/** The id of an address field: "houseNumber" gives "onboarding-house-number-input". */
export const onboardingAddressInputTestID = (field: string) =>
  `onboarding-${field.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)}-input`;

export const PermissionManagementTestID = createTestIDFactory('permission-management', {
  screen: 'screen-view',
  closeButton: 'close-button',
  settingsButton: 'settings-button',
});

export const TermsAcceptanceTestID = createTestIDFactory('terms-acceptance', {
  screen: 'screen',
  documentRow: 'document-row',
  acceptButton: 'accept-button',
  laterButton: 'later-button',
});
