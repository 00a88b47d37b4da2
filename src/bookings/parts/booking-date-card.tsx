import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';

interface BookingDateCardProps {
  /** Glyphs of the icon font: one before the title, one before the text. */
  icon?: string;
  secondIcon?: string;
  title?: string;
  timeText?: string;
  /** Draws everything in one small size, for a card beside others. */
  isBookingToday?: boolean;
  customContainerStyles?: StyleProp<ViewStyle>;
  iconColor?: string;
  /** The colour of the texts, for a ground that stays white where the operator is dark. */
  textColor?: string;
}

export function BookingDateCard({
  icon,
  secondIcon,
  title,
  timeText,
  isBookingToday = false,
  customContainerStyles,
  iconColor,
  textColor,
}: BookingDateCardProps) {
  const { ACTIVE, GRAY_700 } = Colors.colors;
  const color = textColor ?? ink();
  return (
    <View style={[styles.card, customContainerStyles]}>
      <View style={styles.line}>
        {icon ? <Icon name={icon} size={ICON} color={iconColor || ACTIVE} /> : null}
        {title ? (
          <Text
            style={
              isBookingToday
                ? [styles.small, { color }]
                : [styles.title, { color: textColor ?? ink(GRAY_700) }]
            }
          >
            {title}
          </Text>
        ) : null}
      </View>
      <View style={styles.line}>
        {secondIcon ? <Icon name={secondIcon} size={ICON} color={ACTIVE} /> : <View style={styles.indent} />}
        {timeText ? (
          <Text style={[isBookingToday ? styles.small : styles.time, { color }]}>{timeText}</Text>
        ) : null}
      </View>
    </View>
  );
}

const ICON = 16;

const styles = StyleSheet.create({
  card: { gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  indent: { width: ICON },
  small: { flexShrink: 1, fontSize: 10, fontWeight: '600' },
  title: { flexShrink: 1, fontSize: 10, fontWeight: '700' },
  time: { flexShrink: 1, fontSize: 14, fontWeight: '500' },
});
