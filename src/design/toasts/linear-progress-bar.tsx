/*
 * Draws a bar that shrinks towards its left edge until the duration is over, by scaling it, so
 * that no new layout is needed.
 */
import { useEffect } from 'react';
import type { ViewProps } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { StyleSheet, useStyles } from '../style-sheet';

interface Props extends ViewProps {
  /** Milliseconds until nothing is left of the bar. */
  duration: number;
}

export function LinearProgressBar({ duration, style, ...props }: Props) {
  const styles = useStyles(sheet);
  const left = useSharedValue(1);
  useEffect(() => {
    // A changed duration starts from wherever the bar then stands, not from its full width.
    left.value = withTiming(0, { duration });
  }, [duration]);
  const shrunk = useAnimatedStyle(() => ({ transform: [{ scaleX: left.value }] }));
  return <Animated.View {...props} style={[styles.bar, style, shrunk]} />;
}

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  bar: {
    width: '100%',
    height: spacing['1'],
    overflow: 'hidden',
    backgroundColor: colors.static.white,
    transformOrigin: 'left',
  },
}));
