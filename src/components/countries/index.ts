export { Flag } from './flag';
export {
  type Country,
  type CountryCode,
  callingCodeOf,
  countryName,
  getCountryPickerTranslation,
  listCountries,
} from './names';
export { CountryPicker } from './picker';
