import NativeSlider from '@react-native-community/slider';
import type { Slider as SliderPart } from './types';

export type * from './types';

export const Slider: SliderPart = ({
  value,
  minimum,
  maximum,
  step = 1,
  color,
  restColor,
  onChange,
  accessibilityLabel,
}) => (
  <NativeSlider
    value={value}
    minimumValue={minimum}
    maximumValue={maximum}
    step={step}
    minimumTrackTintColor={color}
    maximumTrackTintColor={restColor}
    thumbTintColor={color}
    onValueChange={onChange}
    onSlidingComplete={onChange}
    accessibilityLabel={accessibilityLabel}
    style={{ height: 44 }}
  />
);
