import type { TextInputProps } from 'react-native';
import type { OnboardingStep } from '#/foundation/records';

export type AddressField = 'street' | 'houseNumber' | 'addressAddition' | 'postcode' | 'city';

/** The fields of an address, in the order in which riders are asked. */
export const ADDRESS_FIELDS: Record<AddressField, TextInputProps['autoCapitalize']> = {
  street: 'words',
  houseNumber: 'none',
  addressAddition: 'sentences',
  postcode: 'none',
  city: 'words',
};

export interface VisibleField {
  name: AddressField;
  required: boolean;
}

/** What a step asks for. One that names no field of an address asks for all, and insists on none. */
export function profileFromStep({ fields }: OnboardingStep): VisibleField[] {
  const all = Object.keys(ADDRESS_FIELDS) as AddressField[];
  const listed = all.flatMap((name) => {
    const field = Array.isArray(fields) ? fields.find((one) => one?.name === name) : undefined;
    return field ? { name, required: Boolean(field.required) } : [];
  });
  return listed.length ? listed : all.map((name) => ({ name, required: false }));
}
