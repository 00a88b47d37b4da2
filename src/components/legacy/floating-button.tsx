import {
  type LayoutChangeEvent,
  type StyleProp,
  StyleSheet,
  TouchableOpacity,
  View,
  type ViewStyle,
} from 'react-native';
import Animated, { type AnimatedStyle, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { useTheme } from '#/design';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { width } from '#/foundation/device/env';
import { Icon } from '../icon-font';
import { floatingShadow } from './shadows';
import { TextComponent } from './text';

interface FloatingButtonProps {
  /** Whether the button sticks out from the left edge of the screen, rather than from the right one. */
  left?: boolean;
  bottom?: number | SharedValue<number>;
  iconLeft?: string;
  iconRight?: string;
  text?: string;
  onPress?(): void;
  onLayout?(event: LayoutChangeEvent): void;
  inProgress?: boolean;
  customStyle?: { wrapper?: StyleProp<AnimatedStyle<ViewStyle>>; button?: StyleProp<ViewStyle> };
}

/** A button among the map's other controls; like them it follows the phone's light or dark. */
export function FloatingButton({
  left = false,
  bottom,
  iconLeft,
  iconRight,
  text,
  onPress,
  onLayout,
  inProgress = false,
  customStyle = {},
}: FloatingButtonProps) {
  const { DARK_80, PRIMARY } = Colors.colors;
  const { bg, text: ink } = useTheme().colors;
  // The place has a style of its own: browsers forget an animated value as soon as anything else in its style
  // changes.
  const place = useAnimatedStyle(() => ({ bottom: typeof bottom === 'object' ? bottom.value : bottom }));
  const icon = (name?: string) => name && <Icon name={name} size={20} color={inkOn(bg.white, PRIMARY)} />;
  return (
    <Animated.View
      onLayout={onLayout}
      style={[styles.wrapper, left ? styles.left : styles.right, customStyle.wrapper, place]}
    >
      <View
        style={[
          styles.face,
          left ? styles.leftFace : styles.rightFace,
          { backgroundColor: bg.white },
          floatingShadow(DARK_80),
          customStyle.button,
        ]}
      >
        {inProgress ? (
          <ActivityIndicator size={20} />
        ) : (
          <TouchableOpacity accessibilityRole="button" onPress={onPress} style={styles.content}>
            <View style={styles.start}>
              {icon(iconLeft)}
              <TextComponent numberOfLines={1} style={[styles.text, { color: ink.strong }]}>
                {text}
              </TextComponent>
            </View>
            <View style={styles.end}>{icon(iconRight)}</View>
          </TouchableOpacity>
        )}
      </View>
    </Animated.View>
  );
}

const ROUND = 25;

const styles = StyleSheet.create({
  wrapper: { position: 'absolute' },
  left: { start: 0 },
  right: { end: 0 },
  face: {
    minWidth: width - 164,
    maxWidth: width - 32,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  leftFace: { borderTopEndRadius: ROUND, borderBottomEndRadius: ROUND },
  rightFace: { borderTopStartRadius: ROUND, borderBottomStartRadius: ROUND },
  content: {
    flexGrow: 1,
    flexShrink: 1,
    gap: 8,
    height: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingStart: 15,
  },
  start: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  text: { fontSize: 15, fontWeight: '500', lineHeight: 18, paddingStart: 5, flexShrink: 1 },
  end: { marginEnd: 10 },
});
