import type { ImageSourcePropType } from 'react-native';

/** This operator's own pictures, by the names that its settings use. */
export const Images: Record<string, ImageSourcePropType> = {
  logo: require('./logo.png'),
};
