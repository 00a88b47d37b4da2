import { createSelector } from '@reduxjs/toolkit';
import { selectAllSettings } from '#/backend/auth/selectors';
import type { ProfileFieldRules, TenantSettings } from '#/backend/settings/tenant-settings';

/** What the profile shows, by the names with which its rows open their editors. */
export const CUSTOMER_FIELD_NAMES = {
  CUSTOMER_FULLNAME: 'fullName',
  CUSTOMER_EMAIL: 'email',
  CUSTOMER_BIRTHDATE: 'birthdate',
  CUSTOMER_PHONE: 'phone',
  CUSTOMER_CITY: 'city',
  CUSTOMER_COUNTRY: 'country',
  CUSTOMER_HELMETSIZE: 'helmetsize',
  CUSTOMER_POSTCODE: 'postcode',
  CUSTOMER_STREET: 'street',
  CUSTOMER_HOUSE_NUMBER: 'houseNumber',
  CUSTOMER_ADDRESS_ADDITION: 'addressAddition',
  CUSTOMER_DRIVING_LICENCE: 'drivingLicence',
  CUSTOMER_MANUAL_VERIFICATION: 'manualVerification',
  CUSTOMER_NEWSLETTER: 'newsletterOptions',
} as const;

export type CustomerFieldName = (typeof CUSTOMER_FIELD_NAMES)[keyof typeof CUSTOMER_FIELD_NAMES];

type ProfileFields = TenantSettings['user.requiredFields']['profile'];

const hidden = (editable: boolean, required = false): ProfileFieldRules => ({
  visible: false,
  editable,
  required,
});

/** The profile for operators whose settings say nothing at all about it. */
const namesOnly: ProfileFields = {
  firstName: { visible: true, editable: true, required: true },
  lastName: { visible: true, editable: true, required: true },
  email: hidden(false, true),
  birthdate: hidden(true, true),
  phone: hidden(false),
  city: hidden(true),
  country: hidden(true),
  helmetSize: hidden(true),
  postcode: hidden(true),
  street: hidden(true),
  houseNumber: hidden(true),
  addressAddition: hidden(true),
};

export const selectProfileFields = createSelector(
  selectAllSettings,
  (settings): ProfileFields => settings['user.requiredFields']?.profile ?? namesOnly,
);
