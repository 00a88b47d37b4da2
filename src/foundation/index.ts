/** What most rooms need of this one, in one import. @public */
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
/** @public */
export { getRange } from './dates';
/** @public */
export { getDeviceName } from './device/device-name';
/** @public */
export { height, profileConfig, width } from './device/env';
/** @public */
export { compareVersion } from './device/versions';
/** @public */
export { cameraZoom, distance, getGeoCoordinatesDistanceInKM, inside } from './places/geometry';
/** @public */
export {
  checkLocationPermission,
  getCoordinates,
  getDirectionAndDistance,
  getPosition,
} from './places/position';
/** @public */
export { calculateProgressBar } from './state/sign-up-stages';
/** @public */
export { capitalize } from './texts/text';
/** @public */
export { fontFamilies } from './texts/text-styles';
/** @public */
export { getLocale, getLocaleActiveCode, strings } from './texts/translations';
/** @public */
export { isValidUrl } from './urls';
/** @public */
export { deepEqual, isDefine, isEmpty } from './values';
