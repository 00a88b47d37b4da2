import LottieView, { type AnimationObject } from 'lottie-react-native';
import type { AnimationView as AnimationViewComponent } from './types';

export type * from './types';

export const AnimationView: AnimationViewComponent = ({ source, loop = false, style }) => (
  <LottieView source={source as unknown as AnimationObject} autoPlay loop={loop} style={style} />
);
