import { View } from 'react-native';
import type { Slider as SliderPart } from './types';

export type * from './types';

const HEIGHT = 44;
const THUMB = 24;

/**
 * A drawn slider, under the browser's own: that one takes the fingers and the keyboard but can't be painted,
 * so it lies unseen on top.
 */
export const Slider: SliderPart = (props) => {
  const { value, minimum, maximum, step = 1, color, restColor, onChange, accessibilityLabel } = props;
  const share = (value - minimum) / (maximum - minimum || 1);
  const track = { height: 4, borderRadius: 2 };
  return (
    <View style={{ height: HEIGHT, justifyContent: 'center' }}>
      <View style={{ flexDirection: 'row', alignItems: 'center' }}>
        <View style={[track, { flex: share, backgroundColor: color }]} />
        <View style={{ width: THUMB, height: THUMB, borderRadius: THUMB / 2, backgroundColor: color }} />
        <View style={[track, { flex: 1 - share, backgroundColor: restColor }]} />
      </View>
      <input
        type="range"
        aria-label={accessibilityLabel}
        min={minimum}
        max={maximum}
        step={step}
        value={value}
        onChange={({ target }) => onChange(target.valueAsNumber)}
        style={{ position: 'absolute', inset: 0, width: '100%', margin: 0, opacity: 0, touchAction: 'none' }}
      />
    </View>
  );
};
