export { Flag } from './flag';
export {
  type CountryCode,
  callingCodeOf,
  countryName,
} from './names';
export { CountryPicker } from './picker';
