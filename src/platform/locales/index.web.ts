import { createElement } from 'react';
import { View, type ViewProps } from 'react-native';
import { hasPage } from '../browser/page';
import type {
  LeftToRight as Contract,
  DeviceLocale,
  DeviceLocales,
  LayoutDirection as Direction,
  ForceRightToLeft,
  IsRightToLeft,
  LineStart,
  ScrollOffset,
} from './types';

export type * from './types';

// The direction isn't kept among the app's own texts: emptying those must not turn the layout round.
const KEY = 'rider-direction';

let direction: 'rtl' | 'ltr' = 'ltr';
if (hasPage) {
  try {
    direction = localStorage.getItem(KEY) === 'rtl' ? 'rtl' : 'ltr';
  } catch {}
  document.documentElement.dir = direction;
}

export const deviceLocales: DeviceLocales = () => {
  const tags = hasPage && navigator.languages.length ? navigator.languages : ['en-US'];
  return tags.map(read);
};

function read(languageTag: string): DeviceLocale {
  const { language, region } = new Intl.Locale(languageTag);
  return { languageCode: language, countryCode: region ?? '', languageTag };
}

export const isRightToLeft: IsRightToLeft = () => direction === 'rtl';

export const forceRightToLeft: ForceRightToLeft = (rightToLeft) => {
  if (!hasPage) {
    // Unit tests have no page, so no next start could bring the direction into effect.
    direction = rightToLeft ? 'rtl' : 'ltr';
    return true;
  }
  try {
    localStorage.setItem(KEY, rightToLeft ? 'rtl' : 'ltr');
    return true;
  } catch {
    return false;
  }
};

/**
 * Sets the page's own direction, which turns rows, and by which "start" and "end" in styles go. What
 * overflows is hidden: from right to left, a closed side menu would make the page wider.
 */
export const LayoutDirection: Direction = ({ children }) =>
  createElement(View, { dir: direction, style: { flex: 1, overflow: 'hidden' } } as ViewProps, children);

/** "start" makes a browser go by the layout. With any other word it goes by the first letter of each text. */
export const lineStart = 'start' as LineStart;

/** Browsers count from where the row begins, which is the right end in an app from right to left. */
export const scrollOffset: ScrollOffset = (left, most) => (isRightToLeft() ? left - most : left);

export const LeftToRight: Contract = (props) => createElement(View, { ...props, dir: 'ltr' } as ViewProps);
