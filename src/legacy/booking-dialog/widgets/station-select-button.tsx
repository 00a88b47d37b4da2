/*
 * Shows a station as a labelled pill, which can be pressed when the caller passes onPress and is a
 * plain view otherwise. Callers can restyle the row, the label, the pill and the value separately,
 * and their styles win because they come after the themed ones.
 */
import { Pressable, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { labelOn } from '#/design/tokens/colors';

interface Props {
  label: string;
  value: string;
  /** Opens the choice of a station. Without it the button only shows the station. */
  onPress?(): void;
  containerStyle?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
  valueStyle?: StyleProp<TextStyle>;
  valueContainerStyle?: StyleProp<ViewStyle>;
}

export function StationSelectButton({
  label,
  value,
  onPress,
  containerStyle,
  labelStyle,
  valueStyle,
  valueContainerStyle,
}: Props) {
  const styles = useThemedStyles(stylesFn);
  // Built once for both branches, so the station looks the same whether or not it can be pressed.
  const name = <Text style={[styles.value, valueStyle]}>{value}</Text>;
  return (
    <View style={[styles.row, containerStyle]}>
      <Text style={[styles.label, labelStyle]}>{`${label}:`}</Text>
      {onPress ? (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${label}: ${value}`}
          hitSlop={8}
          onPress={onPress}
          style={[styles.pill, valueContainerStyle]}
        >
          {name}
        </Pressable>
      ) : (
        <View style={[styles.pill, valueContainerStyle]}>{name}</View>
      )}
    </View>
  );
}

/**
 * Label and value may both shrink, so long station names wrap within the row. The value's color is
 * derived from the pill's background through labelOn, so a change of that background has to be
 * made in both places.
 */
const stylesFn = createWithTheme(({ colors: { base, contextual }, metrics: { spacing } }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  label: { flexShrink: 1, fontSize: 14, fontWeight: '600' },
  pill: {
    flexShrink: 1,
    paddingVertical: spacing.xxs,
    paddingHorizontal: spacing.xs,
    borderWidth: 1,
    borderRadius: 6,
    borderColor: contextual.primary,
    backgroundColor: contextual.primary,
  },
  value: {
    flexShrink: 1,
    fontSize: 14,
    fontWeight: '700',
    color: labelOn(contextual.primary, base.grayScale[0]),
  },
}));
