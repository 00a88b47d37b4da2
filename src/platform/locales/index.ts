import { getLocales } from 'expo-localization';
import { I18nManager } from 'react-native';
import type { DeviceLocales, ForceRightToLeft, IsRightToLeft } from './types';

export type * from './types';

export const deviceLocales: DeviceLocales = () =>
  getLocales().map(({ languageCode, regionCode, languageTag }) => ({
    languageCode: languageCode ?? languageTag.split('-')[0] ?? '',
    countryCode: regionCode ?? '',
    languageTag,
  }));

export const isRightToLeft: IsRightToLeft = () => I18nManager.getConstants().isRTL;

export const forceRightToLeft: ForceRightToLeft = (rightToLeft) => {
  // "Allow" alone would follow the phone's language, also where the app speaks another one.
  I18nManager.allowRTL(rightToLeft);
  I18nManager.forceRTL(rightToLeft);
};
