import type { ReactElement } from 'react';

export interface SliderProps {
  value: number;
  minimum: number;
  maximum: number;
  step?: number;
  /** Colour of the thumb and of the track up to it. */
  color: string;
  /** Colour of the track beyond the thumb. */
  restColor: string;
  /** Called while the finger moves, and when it lets go. */
  onChange(value: number): void;
  accessibilityLabel: string;
}
export type Slider = (props: SliderProps) => ReactElement | null;
