import { StyleSheet, View } from 'react-native';
import { getContrastingTextColor, Text } from '#/design';
import { isHexColor } from '#/design/tokens/colors';

/** The badge's height, and its least width. */
export const BADGE_SIZE = 16;

interface NumberBadgeProps {
  number: number;
  /** The colour of the badge's plate. */
  color: string;
}

/** The number and colour by which the rider tells the vehicles of the group apart. */
export const NumberBadge = ({ number, color }: NumberBadgeProps) => (
  <View style={[styles.plate, { backgroundColor: color }]}>
    <Text
      variant="subheading.xSmall"
      color={isHexColor(color) ? getContrastingTextColor(color) : '#FFFFFF'}
      style={styles.number}
    >
      {number}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  plate: {
    minWidth: BADGE_SIZE,
    height: BADGE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    paddingHorizontal: 3,
  },
  number: { lineHeight: BADGE_SIZE },
});
