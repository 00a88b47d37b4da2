import type { ReactElement } from 'react';

export interface SliderProps {
  value: number;
  minimum: number;
  maximum: number;
  step?: number;
  /** Of the thumb and of the track up to it. */
  color: string;
  /** Of the track beyond the thumb. */
  restColor: string;
  /** While the finger moves, and when it lets go. */
  onChange(value: number): void;
  accessibilityLabel: string;
}
export type Slider = (props: SliderProps) => ReactElement | null;
