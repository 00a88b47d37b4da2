/*
 * Lays out a pressable card: an icon on a coloured tile, one or two lines of text, and whatever
 * the caller adds at the end. It holds no state; the caller decides when it appears by mounting it
 * and when it leaves by unmounting it, and both are animated through the top.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import Animated, { SlideInUp, SlideOutUp } from 'react-native-reanimated';
import { type Color, Icon, type IconProps, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';

interface Props {
  icon: IconProps['name'];
  /** The colour of the ground behind the icon, and one that can be read on it. */
  tile: { ground: string; ink: Color };
  title: string;
  /**
   * Undefined and an empty string both leave the second line out, so the title stands alone.
   */
  detail?: string;
  /**
   * Comes after the text, which takes all the width left over and so pushes this to the end of the
   * row.
   */
  children?: ReactNode;
  onPress(): void;
  /**
   * Marks the block of text inside the card, not the pressable around it.
   */
  testID?: string;
}

const DURATION = 500;

/** Something that waits for the rider, told in a row under the top bar. */
export function Notice({ icon, tile, title, detail, children, onPress, testID }: Props) {
  const styles = useStyles(sheet);
  return (
    <Animated.View entering={SlideInUp.duration(DURATION)} exiting={SlideOutUp.duration(DURATION)}>
      <PressableWithScale accessibilityRole="button" onPress={onPress} style={styles.card}>
        <View style={[styles.tile, { backgroundColor: tile.ground }]}>
          <Icon name={icon} size="5" color={tile.ink} />
        </View>
        <View style={styles.text} testID={testID}>
          <Text variant="label.small" numberOfLines={1}>
            {title}
          </Text>
          {detail ? (
            <Text variant="paragraph.small" color="text.sub" numberOfLines={1}>
              {detail}
            </Text>
          ) : null}
        </View>
        {children}
      </PressableWithScale>
    </Animated.View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius, shadows }) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['3'],
    minHeight: spacing['14'],
    padding: spacing['2'],
    paddingEnd: spacing['3'],
    backgroundColor: colors.bg.white,
    borderRadius: borderRadius.sm,
    ...shadows.raised,
  },
  tile: {
    width: spacing['10'],
    height: spacing['10'],
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.xs,
  },
  text: { flex: 1 },
}));
