/*
 * Shows and hides content under a pressable header. Root owns the expanded flag and hands it down
 * through context, together with toggle and a shared progress value. A press on Header flips the
 * flag, an effect then animates progress between 0 and 1, and Indicator and Content derive
 * rotation, height and opacity from it without rendering anew for each frame. Header, Indicator
 * and Content therefore have to sit inside Root.
 */
import { createContext, useEffect, useMemo, useState } from 'react';
import { View, type ViewProps } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { besideScreen } from '#/platform/accessibility';
import { useFamilyContext } from './family';
import { Icon, type IconProps } from './icon';
import { PressableWithScale, type PressableWithScaleProps } from './pressables';
import { StyleSheet, useStyles } from './style-sheet';
import { Text, type TextProps } from './text';

interface AccordionValue {
  expanded: boolean;
  toggle(): void;
  disabled: boolean;
  duration: number;
  /** How far the accordion is open: 0 closed, 1 open. */
  progress: SharedValue<number>;
}

export const AccordionContext = createContext<AccordionValue | null>(null);
export const useAccordionContext = () => useFamilyContext(AccordionContext, 'Accordion');

interface RootProps extends ViewProps {
  /**
   * Read on the first render only; later changes don't open or close the accordion.
   */
  defaultExpanded?: boolean;
  onChange?(expanded: boolean): void;
  disabled?: boolean;
  duration?: number;
}

function Root({
  defaultExpanded = false,
  onChange,
  disabled = false,
  duration = 200,
  style,
  ...props
}: RootProps) {
  const styles = useStyles(sheet);
  const [expanded, setExpanded] = useState(defaultExpanded);
  const progress = useSharedValue(expanded ? 1 : 0);
  useEffect(() => {
    progress.value = withTiming(expanded ? 1 : 0, { duration });
  }, [expanded, duration]);
  const value = useMemo(
    () => ({
      expanded,
      // The check for disabled stands here as well as in Header, because any part can call toggle
      // through the context. onChange receives the new state, not the old one.
      toggle() {
        if (disabled) return;
        setExpanded(!expanded);
        onChange?.(!expanded);
      },
      disabled,
      duration,
      progress,
    }),
    [expanded, disabled, duration, onChange],
  );
  return (
    <AccordionContext value={value}>
      <View {...props} style={[styles.clipped, style]} />
    </AccordionContext>
  );
}

/**
 * The spread comes after onPress, so a caller who passes an onPress replaces toggle and has to
 * call it to keep the header working.
 */
function Header({ style, ...props }: PressableWithScaleProps) {
  const styles = useStyles(sheet);
  const { expanded, disabled, toggle } = useAccordionContext();
  return (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityState={{ expanded, disabled }}
      onPress={toggle}
      disabled={disabled}
      activeScale={0.98}
      {...props}
      style={[styles.header, disabled && styles.faded, style]}
    />
  );
}

const Title = (props: TextProps) => <Text variant="label.medium" {...props} />;

function Indicator({
  name = 'CaretDown',
  color = 'text.strong',
  size = '5',
}: Partial<Pick<IconProps, 'name' | 'color' | 'size'>>) {
  const { progress } = useAccordionContext();
  // Half open, at 0.5, the icon is turned by 90 degrees; fully open, it points the other way.
  const turned = useAnimatedStyle(() => ({ transform: [{ rotate: `${progress.value * 180}deg` }] }));
  return (
    <Animated.View style={turned}>
      <Icon name={name} color={color} size={size} />
    </Animated.View>
  );
}

function Content({ style, ...props }: ViewProps) {
  const styles = useStyles(sheet);
  const { expanded, progress } = useAccordionContext();
  // Natural height of the content, 0 until its first layout. Content measured at 120 is drawn 60
  // high at a progress of 0.5.
  const height = useSharedValue(0);
  const unfolded = useAnimatedStyle(() => ({
    height: progress.value * height.value,
    opacity: progress.value,
  }));
  return (
    <Animated.View style={[styles.clipped, unfolded]} {...besideScreen(!expanded)}>
      <View
        {...props}
        onLayout={({ nativeEvent }) => {
          // Runs again when the content changes size, so an open accordion follows it at once,
          // without animation.
          height.value = nativeEvent.layout.height;
        }}
        style={[styles.natural, style]}
      />
    </Animated.View>
  );
}

/**
 * The natural style must stay absolute: in the normal flow, the animated outer height could act on
 * the very height that is being measured.
 */
const sheet = StyleSheet.create(({ spacing }) => ({
  clipped: { overflow: 'hidden' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing['3'],
    paddingVertical: spacing['3'],
  },
  faded: { opacity: 0.5 },
  natural: { position: 'absolute', top: 0, left: 0, right: 0 },
}));

export const Accordion = Object.assign(Root, { Root, Header, Title, Indicator, Content });
