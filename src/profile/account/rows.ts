import type { ProfileFieldRules, TenantSettings } from '#/backend/settings/tenant-settings';
import { dayjs } from '#/foundation/dates';
import type { Customer } from '#/foundation/records';
import { textOr } from '#/foundation/texts/text';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { standingOfLicence } from '#/onboarding/verification/licence';
import { type CustomerFieldName, CUSTOMER_FIELD_NAMES as FIELD } from './fields';

export interface ProfileRow {
  field: CustomerFieldName;
  title: string;
  value: string;
  isEditable: boolean;
  required: boolean;
}

interface Source {
  customer: Partial<Customer>;
  fields: TenantSettings['user.requiredFields']['profile'];
  navigation: TenantSettings['navigation'];
  newsletters: TenantSettings['user.newsletter.options'];
  /** The rider's country in the rider's language. */
  country: string;
}

/**
 * Whether the rider may change a field. A missing one can always be filled in; otherwise the operator decides,
 * where it does.
 */
const canEdit = ({ required, editable }: ProfileFieldRules, value: unknown, byDefault = true) =>
  (required && !value) || (editable ?? byDefault);

/** The birthday in words. It is the same day everywhere, so it is read without the phone's time zone. */
function showBirthday(birthdate: Customer['birthdate']) {
  const day = dayjs.utc(birthdate ?? null);
  return day.isValid() ? day.format('L') : strings('Profile.enterBirthday');
}

/** Some states have no words of their own: the rider reads what can be done about them. */
function stateText(state = '') {
  const textOf = (name: string) => textOr(`DrivingLicense.drivingLicenseState.${name}`, '');
  return textOf(state) || textOf(standingOfLicence(state).toUpperCase());
}

/** The rows of the profile, from top to bottom, as far as the operator shows them. */
export function profileRows({ customer, fields, navigation, newsletters, country }: Source): ProfileRow[] {
  const { firstName, lastName, customProperties } = customer;
  const rows: ProfileRow[] = [];

  if (fields.firstName.visible && fields.lastName.visible) {
    rows.push({
      field: FIELD.CUSTOMER_FULLNAME,
      title: strings('Profile.fullName'),
      value: `${firstName ?? ''} ${lastName ?? ''}`,
      isEditable: canEdit(fields.firstName, firstName) && canEdit(fields.lastName, lastName),
      required: fields.firstName.required && fields.lastName.required,
    });
  }

  const add = (
    name: keyof typeof fields,
    field: CustomerFieldName,
    title: TextKey,
    {
      stored = customer[name],
      shown = stored,
      byDefault = true,
    }: Partial<Record<'stored' | 'shown', unknown>> & {
      byDefault?: boolean;
    } = {},
  ) => {
    const rules = fields[name];
    if (!rules.visible) return;
    rows.push({
      field,
      title: strings(title),
      value: String(shown ?? ''),
      isEditable: canEdit(rules, stored, byDefault),
      required: rules.required,
    });
  };
  const helmetSize = customProperties?.helmetSize;
  add('email', FIELD.CUSTOMER_EMAIL, 'Profile.email', { byDefault: false });
  add('birthdate', FIELD.CUSTOMER_BIRTHDATE, 'Profile.birthday', { shown: showBirthday(customer.birthdate) });
  add('phone', FIELD.CUSTOMER_PHONE, 'Profile.phone', {
    // The number is isolated from the text around it, or its plus ends up behind it where riders read from right
    // to left.
    shown: customer.phone && `\u2066${customer.phone}\u2069`,
    byDefault: false,
  });
  add('city', FIELD.CUSTOMER_CITY, 'Profile.city');
  add('street', FIELD.CUSTOMER_STREET, 'Profile.street');
  add('houseNumber', FIELD.CUSTOMER_HOUSE_NUMBER, 'Profile.houseNumber');
  add('addressAddition', FIELD.CUSTOMER_ADDRESS_ADDITION, 'Profile.addressAddition');
  add('postcode', FIELD.CUSTOMER_POSTCODE, 'Profile.postcode');
  add('country', FIELD.CUSTOMER_COUNTRY, 'Profile.country', { shown: country });
  add('helmetSize', FIELD.CUSTOMER_HELMETSIZE, 'Profile.helmetSize', {
    stored: helmetSize,
    shown: helmetSize || strings('Profile.selectHelmetSize'),
    byDefault: false,
  });

  const tell = (field: CustomerFieldName, title: TextKey, value: string, isEditable = false) =>
    rows.push({ field, title: strings(title), value, isEditable, required: false });
  const { verification, veriff, manualDrivingLicenseVerification, manualVerification } = navigation;
  if (verification && (veriff || manualDrivingLicenseVerification)) {
    tell(
      FIELD.CUSTOMER_DRIVING_LICENCE,
      'DrivingLicense.drivingLicense',
      stateText(customer.licenseVerificationState),
    );
  }
  if (verification && manualVerification) {
    tell(
      FIELD.CUSTOMER_MANUAL_VERIFICATION,
      'DrivingLicense.manualVerification',
      stateText(customer.manualVerificationState),
    );
  }
  if (Object.values(newsletters ?? {}).some(({ enabled }) => enabled)) {
    tell(FIELD.CUSTOMER_NEWSLETTER, 'Profile.newsletters', strings('Profile.emailNewsletter'), true);
  }
  return rows;
}
