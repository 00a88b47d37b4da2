import type { PropsWithChildren } from 'react';
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';
import { useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';

interface Props {
  /** Makes the card one of several to choose from. */
  onPress?(): void;
  selected?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function Card({ onPress, selected = false, style, children }: PropsWithChildren<Props>) {
  const styles = useThemedStyles(stylesFn);
  const look = [styles.card, selected && styles.selected, style];
  if (!onPress) return <View style={look}>{children}</View>;
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityState={{ checked: selected }}
      aria-checked={selected}
      onPress={onPress}
      style={look}
    >
      {children}
    </Pressable>
  );
}

const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing, borderRadius } }) => ({
  card: {
    gap: spacing.sm,
    padding: spacing.md,
    borderWidth: 1,
    borderColor: contextual.background[200],
    borderRadius: borderRadius.xs,
    backgroundColor: contextual.background[0],
    boxShadow: '0 2px 5px rgba(0, 0, 0, 0.15)',
  },
  selected: { borderColor: contextual.text[950] },
}));
