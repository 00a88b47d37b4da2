export interface DeviceLocale {
  /** "de" */
  languageCode: string;
  /** "AT"; empty when the device names none. */
  countryCode: string;
  /** "de-AT" */
  languageTag: string;
}

/** In the rider's order of preference; never empty on a real device. */
export type DeviceLocales = () => DeviceLocale[];
export type IsRightToLeft = () => boolean;
/** Takes effect with the next start of the app and stays until it is set otherwise. */
export type ForceRightToLeft = (rightToLeft: boolean) => void;
