import { getLocales } from 'expo-localization';
import { createElement, Fragment } from 'react';
import { I18nManager, View } from 'react-native';
import type {
  LeftToRight as Contract,
  DeviceLocales,
  LayoutDirection as Direction,
  ForceRightToLeft,
  IsRightToLeft,
  LineStart,
  ScrollOffset,
} from './types';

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
  return true;
};

export const LayoutDirection: Direction = ({ children }) => createElement(Fragment, null, children);

export const lineStart: LineStart = 'auto';
export const scrollOffset: ScrollOffset = (left) => left;

export const LeftToRight: Contract = ({ style, ...props }) =>
  createElement(View, { ...props, style: [{ direction: 'ltr' }, style] });
