/*
 * Draws the themed box around a choice in the booking request, with a darker or lighter edge
 * depending on selected.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';

export function Card({ selected = false, children }: PropsWithChildren<{ selected?: boolean }>) {
  const styles = useThemedStyles(stylesFn);
  return <View style={[styles.card, selected && styles.selected]}>{children}</View>;
}

/**
 * The border is 1 wide in both states and only its color changes, so selecting a card doesn't
 * shift its content.
 */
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
