import { useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import Animated, { useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { Icon } from '#/components/icon-font';
import { brandInk, floatingFace, ink } from '#/components/legacy/ink';
import { floatingShadow } from '#/components/legacy/shadows';
import { TextComponent } from '#/components/legacy/text';
import { Colors } from '#/design/theming/legacy-palette';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';

const WIDTH = 210;
const COLLAPSED = 50;
const motion = { duration: 200 };

/**
 * The button for keeping a booked vehicle longer: a pill at the screen's edge, which the rider can push aside to
 * see the map.
 */
export function ExtendBookingButton({ onPress }: { onPress(): void }) {
  const [isCollapsed, setIsCollapsed] = useState(false);
  const { DARK_80 } = Colors.colors;
  const face = floatingFace();
  const isRtl = isRtlSet();
  const pill = useAnimatedStyle(() => ({ width: withTiming(isCollapsed ? COLLAPSED : WIDTH, motion) }));
  const label = useAnimatedStyle(() => ({
    transform: [{ translateX: withTiming(isCollapsed ? (isRtl ? WIDTH : -WIDTH) : 0, motion) }],
  }));
  // The arrow's glyph points to the right.
  const arrow = useAnimatedStyle(() => ({
    transform: [{ rotate: withTiming(isCollapsed === isRtl ? '180deg' : '0deg', motion) }],
  }));
  const text = strings('Booking.extendBooking');

  return (
    <Animated.View style={[styles.pill, floatingShadow(DARK_80), { backgroundColor: face }, pill]}>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={text}
        aria-expanded={!isCollapsed}
        onPress={() => setIsCollapsed(!isCollapsed)}
        style={styles.toggle}
      >
        <Animated.View style={arrow}>
          <Icon name="arrows-right-long" size={20} color={brandInk(undefined, face)} />
        </Animated.View>
      </TouchableOpacity>
      <View style={styles.window} pointerEvents={isCollapsed ? 'none' : 'auto'} aria-hidden={isCollapsed}>
        <Animated.View style={label}>
          <TouchableOpacity accessibilityRole="button" onPress={onPress} style={styles.action}>
            <TextComponent numberOfLines={2} style={[styles.text, { color: ink() }]}>
              {text}
            </TextComponent>
            <Icon name="clock-plus" size={20} color={brandInk(undefined, face)} />
          </TouchableOpacity>
        </Animated.View>
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  pill: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    borderTopEndRadius: 22,
    borderBottomEndRadius: 22,
  },
  toggle: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  window: { flex: 1, overflow: 'hidden' },
  action: {
    width: WIDTH - 44,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingEnd: 16,
  },
  text: { flex: 1, fontSize: 14, fontWeight: '600' },
});
