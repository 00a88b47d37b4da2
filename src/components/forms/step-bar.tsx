import { useEffect, useRef, useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { subscribeKeyboard } from '#/platform/keyboard';
import { Icon } from '../icon-font';
import { buttonInk } from '../legacy/ink';
import { TextComponent } from '../legacy/text';
import { AuthTestID } from './test-ids';

interface StatusBarProps {
  disabled?: boolean;
  /** Shows a spinner, and presses still count unless `disabled` is set as well. */
  inProgress?: boolean;
  press?(): void;
  skippable?: boolean;
  onSkip?(): void;
  /** Number of the form's steps. */
  lengthDots?: number;
  /** The present step, counted from 1. */
  active?: number;
}

/**
 * The bar at the foot of a form's step: "skip", dots for the steps, and the arrow that leads on. It stands on
 * the keyboard while that is open.
 */
export function StatusBar({
  disabled = true,
  inProgress = false,
  press,
  skippable = false,
  onSkip,
  lengthDots = 0,
  active,
}: StatusBarProps) {
  const { bottom } = useSafeAreaInsets();
  const { bar, covered, measure } = useKeyboardSpace();
  // Above an open keyboard the bar keeps no distance to it: every line counts that can be seen.
  const below = covered ?? BELOW + bottom;
  const { ACTIVE, GRAY, PRIMARY } = Colors.colors;
  const arrow = buttonInk(disabled ? GRAY : PRIMARY);
  return (
    <View ref={bar} onLayout={measure} style={{ paddingBottom: below }}>
      <View style={styles.row}>
        <View style={styles.side}>
          {skippable && (
            <TouchableOpacity accessibilityRole="button" hitSlop={12} onPress={onSkip}>
              <TextComponent style={styles.skip}>{strings('SignUp.skip')}</TextComponent>
            </TouchableOpacity>
          )}
        </View>
        <View aria-hidden style={styles.dots}>
          {[...Array(lengthDots).keys()].map((index) => {
            const isActive = index + 1 === active;
            const color = isActive ? ACTIVE : GRAY;
            return (
              <View
                key={index}
                style={[
                  styles.dot,
                  { backgroundColor: color },
                  isActive && [styles.activeDot, { shadowColor: color }],
                ]}
              />
            );
          })}
        </View>
        <View style={[styles.side, styles.end]}>
          <TouchableOpacity
            accessibilityRole="button"
            accessibilityLabel={strings('Login.next')}
            aria-busy={inProgress}
            disabled={disabled}
            onPress={press}
            style={[styles.next, { backgroundColor: disabled ? GRAY : PRIMARY }]}
            testID={AuthTestID.nextButton}
          >
            {inProgress ? (
              <ActivityIndicator size={26} color={arrow} />
            ) : (
              <Icon name={isRtlSet() ? 'arrows-left-long' : 'arrows-right-long'} size={40} color={arrow} />
            )}
          </TouchableOpacity>
        </View>
      </View>
    </View>
  );
}

/**
 * How much of the bar's place an open keyboard covers. Some phones make the app smaller instead, some do so a
 * moment later, so the place itself is measured.
 */
function useKeyboardSpace() {
  const bar = useRef<View>(null);
  const keyboardTop = useRef<number | null>(null);
  const [covered, setCovered] = useState<number | null>(null);
  const measure = () => {
    const top = keyboardTop.current;
    if (top === null) return setCovered(null);
    bar.current?.measureInWindow((_x, y, _width, height) => setCovered(Math.max(0, y + height - top)));
  };
  useEffect(
    () =>
      subscribeKeyboard(({ visible, endY }) => {
        keyboardTop.current = visible ? endY : null;
        measure();
      }),
    [],
  );
  return { bar, covered, measure };
}

const BELOW = 24;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', height: 80, paddingHorizontal: 30 },
  /**
   * Both sides are as wide as the arrow, so that the dots stand in the middle; a long word for "skip" moves
   * them.
   */
  side: { minWidth: 52 },
  end: { alignItems: 'flex-end' },
  skip: { fontSize: 16, fontWeight: '500' },
  dots: { flex: 1, flexDirection: 'row', justifyContent: 'center', gap: 10 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  activeDot: { shadowOpacity: 0.4, shadowRadius: 4, shadowOffset: { width: 0, height: 0 } },
  next: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    shadowColor: '#000',
    shadowOpacity: 0.2,
    shadowRadius: 6,
    shadowOffset: { width: 0, height: 2 },
    elevation: 4,
  },
});
