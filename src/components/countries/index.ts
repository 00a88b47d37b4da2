export { Flag } from './flag';
export {
  type Country,
  type CountryCode,
  callingCodeOf,
  countryName,
  getCountryPickerTranslation,
} from './names';
export { CountryPicker } from './picker';
