import type { ReactElement } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/** A drawing that moves, in Lottie's format. */
export interface AnimationSource {
  w: number;
  h: number;
  /** The first and last frame, and how many there are in a second. */
  ip: number;
  op: number;
  fr: number;
  [member: string]: unknown;
}
/** Plays as soon as it is drawn: once, or again and again. */
export type AnimationView = (props: {
  source: AnimationSource;
  loop?: boolean;
  style?: StyleProp<ViewStyle>;
}) => ReactElement | null;
