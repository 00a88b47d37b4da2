import { type ImageStyle, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import type { AppTheme } from './state';

type Entries = Record<string, ViewStyle | TextStyle | ImageStyle>;

/** A style function for `useThemedStyles`: the entries that `build` makes of the theme and its options. */
export const createWithTheme =
  <Styles extends Entries, Options = object>(build: (theme: AppTheme, options: Options) => Styles) =>
  (theme: AppTheme, options = {} as Options): Styles => {
    if (!theme) {
      throw new Error(
        'StyleSheet.createWithTheme: theme is undefined. This usually happens when the styles are not wrapped with useTheme hook.',
      );
    }
    return StyleSheet.create(build(theme, options));
  };
