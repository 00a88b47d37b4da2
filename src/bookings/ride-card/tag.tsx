import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { Icon, type IconName, StyleSheet, Text, useStyles } from '#/design';

interface Props {
  icon: IconName;
  icon2?: IconName;
  text?: string;
  iconSize?: number;
  inactive?: boolean;
  customStyle?: StyleProp<ViewStyle>;
  customTextStyle?: StyleProp<TextStyle>;
}

/** A dark badge with a picture or two, or with a picture and a word. */
export function Tag({
  icon,
  icon2,
  text,
  iconSize = 14,
  inactive = false,
  customStyle,
  customTextStyle,
}: Props) {
  const styles = useStyles(sheet);
  const color = inactive ? '#000000' : '#FFFFFF';
  const shape = text ? styles.withText : icon2 ? styles.pair : styles.single;
  return (
    <View style={[styles.tag, shape, inactive && styles.inactive, customStyle]}>
      <Icon name={icon} size={iconSize} color={color} />
      {icon2 ? <Icon name={icon2} size={iconSize} color={color} /> : null}
      {text ? (
        <Text variant="paragraph.xSmall" color={color} style={customTextStyle}>
          {text}
        </Text>
      ) : null}
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  tag: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing['2'],
    borderWidth: 1,
    // The border can be seen only by night.
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.round,
    backgroundColor: '#000000',
  },
  withText: { minWidth: 115, minHeight: 36, paddingHorizontal: spacing['3'] },
  pair: { width: 72, height: 30 },
  single: { width: 30, height: 30 },
  inactive: { backgroundColor: '#FFFFFF' },
}));
