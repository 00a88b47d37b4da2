/*
 * Draws a place counted from 0 as one counted from 1, so index 1 of 5 reads "2 / 5".
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { StyleSheet, useStyles } from '../style-sheet';
import { Text } from '../text';

interface Props {
  /** Place of the photo, counted from 0. */
  index: number;
  total: number;
  /**
   * Comes after the badge's own styles and so wins over them; the carousel uses it to pin the
   * badge to a corner.
   */
  style?: StyleProp<ViewStyle>;
}

/** "2 / 5". Screen readers hear the place from the photos themselves. */
export function CarouselCounter({ index, total, style }: Props) {
  const styles = useStyles(sheet);
  return (
    <View aria-hidden style={[styles.badge, style]}>
      <Text variant="label.xSmall" color="neutral.0">{`${index + 1} / ${total}`}</Text>
    </View>
  );
}

/**
 * The badge takes no touches, so a press on it reaches the photo beneath.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius, addColorTransparency }) => ({
  badge: {
    paddingHorizontal: spacing['2'],
    paddingVertical: spacing['1'],
    borderRadius: borderRadius.round,
    backgroundColor: addColorTransparency(colors.neutral[950], 0.64),
    pointerEvents: 'none',
  },
}));
