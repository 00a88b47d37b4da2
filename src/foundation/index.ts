/** The names that most rooms know. New code imports from the single modules. */
export {
  ADDITIONS_SECTION,
  ADYEN,
  APCOPAY,
  CUSTOM_LOCATION,
  FIRST_SECTION,
  FLEX_SECTION,
  FREE_FLOATING,
  GENERIC_REDIRECT,
  INFO_SECTION,
  SECOND_SECTION_TYPE,
  SPLASH_ANIMATION_BACKGROUND,
  SPLASH_BACKGROUND_IMAGE,
  SPLASH_DEFAULT_BACKGROUND,
  STATION_BASED,
  STRIPE,
} from './constants';
export { getRange } from './dates';
export { getDeviceName } from './device-name';
export { height, profileConfig, width } from './env';
export { cameraZoom, distance, getGeoCoordinatesDistanceInKM, inside } from './geometry';
export { checkLocationPermission, getCoordinates, getDirectionAndDistance, getPosition } from './position';
export { calculateProgressBar } from './sign-up-stages';
export { capitalize } from './text';
export { fontFamilies } from './text-styles';
export { getLocale, getLocaleActiveCode, strings } from './translations';
export { isValidUrl } from './urls';
export { deepEqual, isDefine, isEmpty } from './values';
export { compareVersion } from './versions';
