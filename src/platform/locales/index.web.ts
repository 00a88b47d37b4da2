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

// Not among the app's own texts: emptying those must not turn the layout round.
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
    // Without a page there is no next start that could bring it into effect.
    direction = rightToLeft ? 'rtl' : 'ltr';
    return;
  }
  try {
    localStorage.setItem(KEY, rightToLeft ? 'rtl' : 'ltr');
  } catch {}
};

/**
 * The page's own direction turns rows; "start" and "end" in styles follow this one. From right to left, a closed
 * side menu would make the page wider.
 */
export const LayoutDirection: Direction = ({ children }) =>
  createElement(View, { dir: direction, style: { flex: 1, overflow: 'hidden' } } as ViewProps, children);

/** Only this word makes a browser ask the layout. Else it goes by the first letter of each text. */
export const lineStart = 'start' as LineStart;

/** A browser counts from where the row begins. */
export const scrollOffset: ScrollOffset = (left, most) => (isRightToLeft() ? left - most : left);

export const LeftToRight: Contract = (props) => createElement(View, { ...props, dir: 'ltr' } as ViewProps);
