import { useEffect, useState } from 'react';
import {
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { noOutline } from '#/design/accessibility';
import { Colors } from '#/design/theming/legacy-palette';
import { getWritingDirection } from '#/foundation/texts/layout-direction';
import { fontFamilies } from '#/foundation/texts/text-styles';
import { cardFace, cardInk } from './look';

/** The label's size while it lies in the empty field. */
export const FONT_SIZE_BLURRED = 16;
const FONT_SIZE_RAISED = 12;

interface Props extends Omit<TextInputProps, 'style' | 'placeholder'> {
  /** The label: it makes room as soon as the rider writes. */
  placeholder: string;
  /** The style of the frame. */
  style?: StyleProp<ViewStyle>;
}

export function FloatingLabelTextInput({ placeholder, style, ...props }: Props) {
  const [isFocused, setIsFocused] = useState(false);
  const isRaised = isFocused || Boolean(props.value);
  const raised = useSharedValue(isRaised ? 1 : 0);
  useEffect(() => {
    raised.value = withTiming(isRaised ? 1 : 0, { duration: 150 });
  }, [isRaised, raised]);
  const place = useAnimatedStyle(() => ({
    paddingTop: 20 - 8 * raised.value,
    fontSize: FONT_SIZE_BLURRED - (FONT_SIZE_BLURRED - FONT_SIZE_RAISED) * raised.value,
  }));
  const { GRAY_400, GRAY_1000 } = Colors.colors;
  const family = fontFamilies(Colors.colors).text;
  return (
    <View style={[styles.frame, { backgroundColor: cardFace(), borderColor: GRAY_400 }, style]}>
      <TextInput
        accessibilityLabel={placeholder}
        textAlignVertical="top"
        {...props}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
        style={[
          styles.text,
          family,
          noOutline,
          { color: cardInk(), writingDirection: getWritingDirection() },
        ]}
      />
      <Animated.Text
        aria-hidden
        style={[
          styles.label,
          family,
          place,
          { color: cardInk(isRaised ? GRAY_1000 : GRAY_400) },
          // The lines of a long text go out of sight under the label.
          isRaised && { backgroundColor: cardFace() },
        ]}
      >
        {placeholder}
      </Animated.Text>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { borderWidth: 2, borderRadius: 8 },
  label: {
    position: 'absolute',
    top: 0,
    start: 0,
    end: 0,
    paddingHorizontal: 14,
    borderTopStartRadius: 6,
    borderTopEndRadius: 6,
    pointerEvents: 'none',
  },
  text: {
    flex: 1,
    paddingTop: 30,
    paddingBottom: 8,
    paddingHorizontal: 14,
    fontSize: 16,
    fontWeight: '500',
    letterSpacing: 0.5,
  },
});
