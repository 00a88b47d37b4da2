export { readCountry } from './number';
export { CallingCode, PhoneField } from './phone-field';
