import { StyleSheet, View } from 'react-native';
import { getContrastingTextColor, Text } from '#/design';
import { isHexColor } from '#/design/tokens/colors';

/** Its height, and the least that it is wide. */
export const BADGE_SIZE = 16;

interface NumberBadgeProps {
  number: number;
  /** Of the plate. */
  color: string;
}

/** By this number and colour the rider knows the vehicles of the group apart. */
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
