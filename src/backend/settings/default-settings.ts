/*
 * Joins the built-in settings with what the running app knows of itself, and supplies the blank
 * rider record. Both functions return new records at each call, so a change to one result never
 * shows in the next.
 */
import { Env } from '#/foundation/device/env';
import type { Customer } from '#/foundation/records';
import { getDeviceInfo } from '#/platform/device';
import { builtInSettings } from './built-in-settings';

export * from './tenant-settings';

/**
 * The environment and the device are read here, at the time of the call, which keeps
 * `builtInSettings` free of imports from the app.
 */
export const defaultSettings = () =>
  builtInSettings({
    appStoreId: Env.IOS_APP_ID,
    applicationId: getDeviceInfo().applicationId,
    home: Env.DEEP_LINK_URL,
  });

/** The rider's record before one is loaded. It has no `id`, by which everybody can tell. */
export const defaultCustomer = (): Partial<Customer> => ({
  firstName: '',
  lastName: '',
  birthdate: '',
  country: '',
  street: '',
  city: '',
  postcode: '',
  houseNumber: '',
  addressAddition: '',
  email: '',
  phone: '',
  referralCode: '',
  licenseVerificationState: '',
  manualVerificationState: '',
  paymentState: '',
  signupFeeSettled: false,
  balances: [],
  co2SavedInG: 0,
  rides: 0,
  ridesKilometers: 0,
  emailIsVerified: false,
  phoneIsVerified: false,
  receiveNewsletter: false,
  paymentSourceIsAvailable: false,
  customProperties: { acceptTermsAndConditions: false, insurance: false },
});
