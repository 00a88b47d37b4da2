import type { ViewStyle } from 'react-native';

const shadow = (shadowColor: string): ViewStyle => ({
  shadowColor,
  shadowOffset: { width: 0, height: 3 },
  shadowOpacity: 1,
  shadowRadius: 7,
  elevation: 1,
});

export const cardShadow = shadow('rgba(0.04, 0.12, 0.27, 0.1)');
export const buttonShadow = shadow('rgba(0.88, 0, 0.3, 0.18)');

/** Shadow of what floats over the map. */
export const floatingShadow = (shadowColor: string): ViewStyle => ({
  shadowColor,
  shadowOffset: { width: 0, height: 0 },
  shadowOpacity: 0.2,
  shadowRadius: 5,
  elevation: 5,
});
