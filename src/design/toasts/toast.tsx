/*
 * Draws one toast and carries it from its entry to its removal. Three shared values drive it: one
 * brings it in from its edge, one fades it out, one follows its depth in the stack, and a single
 * animated style joins them. Dismissing turns `visible` false in the store while the toast stays
 * mounted, so that it can fade. When the fade has ended, the toast has itself removed from the
 * store.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { announce, besideScreen } from '#/platform/accessibility';
import { Icon } from '../icon';
import type { IconName } from '../icons/paths';
import { type KitTexts, useTranslations } from '../kit-texts';
import { PressableWithScale } from '../pressables';
import { StyleSheet, useStyles } from '../style-sheet';
import { Text } from '../text';
import { useTheme } from '../theme-provider';
import { type Color, resolveColor } from '../token-paths';
import { inkOn } from '../tokens/colors';
import { LinearProgressBar } from './linear-progress-bar';
import { dismissToast, removeToast, type ToastPosition, type ToastRecord, type ToastType } from './store';

/**
 * A toast with this many newer ones on it is fully transparent; at a depth of 2 it still shows.
 */
export const TOAST_MAX_VISIBLE = 3;
const STACK_OFFSET = 8;
const STACK_SCALE_STEP = 0.05;
const ENTER_TRANSLATE = 64;
const SPRING = { damping: 22, stiffness: 280, mass: 0.7 };
const EXIT_DURATION = 180;
/** Milliseconds that the bar runs on, so that it still shows a last bit when the toast goes. */
const PROGRESS_EXTRA = 50;

const looks: Record<ToastType, { icon: IconName; spoken: keyof KitTexts; background: Color }> = {
  success: { icon: 'Success', spoken: 'toastSuccess', background: 'state.success.base' },
  error: { icon: 'AlertFill', spoken: 'toastError', background: 'state.error.base' },
  info: { icon: 'Info', spoken: 'toastInfo', background: 'state.information.base' },
};

interface Props {
  item: ToastRecord;
  /** How many newer toasts lie on this one. */
  depth: number;
  /**
   * The edge for a toast whose record names none.
   */
  position: ToastPosition;
  /**
   * Milliseconds for the bar of a toast without a duration of its own.
   */
  defaultDuration: number;
  /**
   * False with a screen reader, and also until the phone has answered whether one runs; no bar is
   * drawn then.
   */
  autoDismiss: boolean;
}

export function Toast({ item, depth, position: listPosition, defaultDuration, autoDismiss }: Props) {
  const { id, message, type, visible, duration, position = listPosition, RightElement } = item;
  const theme = useTheme();
  const styles = useStyles(sheet);
  const texts = useTranslations();
  const { icon, spoken, background } = looks[type];
  // Without a text for the type, the message is spoken alone.
  const label = texts[spoken] ? `${texts[spoken]}: ${message}` : message;
  // Follows the label, so that a toast whose message changes is announced again, while one that
  // begins to fade is not.
  useEffect(() => {
    if (visible) announce(label);
  }, [label]);

  const enter = useSharedValue(0);
  const exit = useSharedValue(0);
  // Starts at the depth itself, so a toast mounted deep in the stack doesn't spring there from the
  // front.
  const stacked = useSharedValue(depth);
  useEffect(() => {
    stacked.value = withSpring(depth, SPRING);
  }, [depth]);
  useEffect(() => {
    if (visible) {
      // Ends a fade still under way when the toast becomes visible again. That fade then reports
      // `finished` as false, and the toast is not removed.
      exit.value = 0;
      enter.value = withSpring(1, SPRING);
    } else {
      // The callback runs on the UI thread while the store lives on the RN thread, hence the
      // detour through `scheduleOnRN`. Without this removal a dismissed toast would stay in the
      // store, transparent.
      exit.value = withTiming(1, { duration: EXIT_DURATION }, (finished) => {
        'worklet';
        if (finished) scheduleOnRN(removeToast, id);
      });
    }
  }, [visible, id]);

  // Turns the shift round for the bottom edge, where inward means up.
  const inward = position === 'top' ? 1 : -1;
  const moved = useAnimatedStyle(() => {
    const buried = interpolate(
      stacked.value,
      [TOAST_MAX_VISIBLE - 1, TOAST_MAX_VISIBLE],
      [1, 0],
      Extrapolation.CLAMP,
    );
    // At the top with a depth of 2, a toast comes from 64 above its place and rests 16 below it,
    // at a scale of 0.9. The range isn't clamped, so the spring may swing beyond its end.
    const shift = interpolate(enter.value, [0, 1], [-ENTER_TRANSLATE, stacked.value * STACK_OFFSET]);
    return {
      opacity: enter.value * buried * (1 - exit.value),
      transform: [{ translateY: shift * inward }, { scale: 1 - stacked.value * STACK_SCALE_STEP }],
    };
  });

  // A fading toast may have a depth of 0 just like the one below it, so depth alone doesn't tell
  // which of them takes touches.
  const isInFront = visible && depth === 0;
  return (
    <Animated.View
      {...besideScreen(!isInFront)}
      onAccessibilityEscape={() => dismissToast(id)}
      style={[
        styles.toast,
        styles[position],
        {
          backgroundColor: inkOn(theme.colors.neutral[0], resolveColor(theme, background)),
          pointerEvents: isInFront ? 'auto' : 'none',
        },
        moved,
      ]}
    >
      <View style={styles.content}>
        <View style={styles.row}>
          <View accessible accessibilityLabel={label} style={styles.message}>
            <Icon name={icon} size="4" color="neutral.0" />
            {/* Folded to one line, a long message doesn't stick out below a short one that lies on it. */}
            <Text
              variant="paragraph.small"
              color="neutral.0"
              numberOfLines={depth ? 1 : 4}
              style={styles.text}
            >
              {message}
            </Text>
          </View>
          {RightElement ?? (
            <PressableWithScale
              accessibilityRole="button"
              accessibilityLabel={texts.toastDismiss}
              hitSlop={14}
              onPress={() => dismissToast(id)}
            >
              <Icon name="X" size="4" color="neutral.0" />
            </PressableWithScale>
          )}
        </View>
        {autoDismiss && duration !== 'forever' && (
          <LinearProgressBar
            duration={duration ?? defaultDuration + PROGRESS_EXTRA}
            style={styles.progress}
          />
        )}
      </View>
    </Animated.View>
  );
}

const sheet = StyleSheet.create(
  ({ colors, spacing, borderRadius, shadows, addColorTransparency }, { insets }) => {
    const { shadowColor, shadowOpacity, shadowOffset, shadowRadius } = shadows.overlay;
    // Writes one layer of a `boxShadow`; the toast joins two of them, the theme's overlay shadow
    // and a small, tighter one.
    const shadow = (y: number, blur: number, opacity: number) =>
      `0px ${y}px ${blur}px ${addColorTransparency(shadowColor, opacity)}`;
    return {
      toast: {
        position: 'absolute',
        left: spacing['4'],
        right: spacing['4'],
        borderRadius: borderRadius.xs,
        boxShadow: `${shadow(shadowOffset.height, shadowRadius, shadowOpacity)}, ${shadow(2, 6, 0.16)}`,
      },
      top: { top: insets.top + spacing['4'] },
      bottom: { bottom: insets.bottom + 2 * spacing['4'] },
      content: { borderRadius: borderRadius.xs, overflow: 'hidden' },
      row: {
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: 'space-between',
        gap: spacing['2'],
        padding: spacing['2'],
      },
      message: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, gap: spacing['4'] },
      text: { flex: 1 },
      progress: { height: spacing['1'], backgroundColor: colors.neutral[0] },
    };
  },
);
