import { Appearance, useColorScheme } from 'react-native';
import type { SetAppearance, UseAppearance } from './types';

export type * from './types';

export const useAppearance: UseAppearance = () => {
  const scheme = useColorScheme();
  return scheme === 'light' || scheme === 'dark' ? scheme : null;
};

export const setAppearance: SetAppearance = (appearance) => Appearance.setColorScheme(appearance);
