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
export { getDeviceName } from './device/device-name';
export { height, profileConfig, width } from './device/env';
export { compareVersion } from './device/versions';
export { cameraZoom, distance, inside } from './places/geometry';
export {
  checkLocationPermission,
  getCoordinates,
  getDirectionAndDistance,
  getPosition,
} from './places/position';
export { calculateProgressBar } from './state/sign-up-stages';
export { capitalize } from './texts/text';
export { fontFamilies } from './texts/text-styles';
export { getLocale, getLocaleActiveCode, strings } from './texts/translations';
export { isValidUrl } from './urls';
export { deepEqual, isDefine, isEmpty } from './values';
