/*
 * Groups icon buttons into one card, in a column or a row. The root shares its direction and size
 * through a context, and each item takes its size from there, so the buttons match without
 * repeating the prop. The outer view carries the shadow and the inner one clips the cells to the
 * rounded corners.
 */
import { createContext } from 'react';
import { type StyleProp, View, type ViewProps, type ViewStyle } from 'react-native';
import { useFamilyContext } from './family';
import { IconButton, type IconButtonProps, type IconButtonSize } from './icon-button';
import { StyleSheet, useStyles } from './style-sheet';

export const ControlStackDirection = { VERTICAL: 'vertical', HORIZONTAL: 'horizontal' } as const;
export type ControlStackDirection = (typeof ControlStackDirection)[keyof typeof ControlStackDirection];

interface ControlStackValue {
  direction: ControlStackDirection;
  size: IconButtonSize;
}

/**
 * Null stands for a missing root, which makes the hook below throw.
 */
export const ControlStackContext = createContext<ControlStackValue | null>(null);
export const useControlStackContext = () => useFamilyContext(ControlStackContext, 'ControlStack');

interface Props extends ViewProps, Partial<ControlStackValue> {
  contentStyle?: StyleProp<ViewStyle>;
}

/** A raised card of icon buttons; the ground between them shows as thin lines. */
function Root({ direction = 'vertical', size = 'small', style, contentStyle, children, ...props }: Props) {
  const styles = useStyles(sheet);
  return (
    <ControlStackContext value={{ direction, size }}>
      <View {...props} style={[styles.card, style]}>
        <View style={[styles.cells, direction === 'horizontal' && styles.row, contentStyle]}>{children}</View>
      </View>
    </ControlStackContext>
  );
}

/**
 * `size` stands before the spread, so a single item may differ from its stack. `variant` and
 * `borderRadius` follow it and are left out of the props' type, because the card shapes the
 * corners. The cells lie 1 apart, so a larger `hitSlop` would reach into the neighbours. A scale
 * of 1 keeps a pressed cell from shrinking and baring the ground around it.
 */
function Item({ style, ...props }: Omit<IconButtonProps, 'variant' | 'borderRadius'>) {
  const { size } = useControlStackContext();
  const styles = useStyles(sheet);
  return (
    <IconButton
      hitSlop={0}
      activeScale={1}
      size={size}
      {...props}
      variant="ghost"
      borderRadius={0}
      style={[styles.cell, style]}
    />
  );
}

/**
 * The cells need their own white ground: without it, the line colour of the container would show
 * through the whole button, not just in the gaps.
 */
const sheet = StyleSheet.create(({ colors, borderRadius, shadows }) => ({
  card: {
    alignSelf: 'flex-start',
    backgroundColor: colors.bg.white,
    borderRadius: borderRadius.sm,
    ...shadows.raised,
  },
  cells: {
    alignItems: 'stretch',
    gap: 1,
    backgroundColor: colors.stroke.soft,
    borderRadius: borderRadius.sm,
    overflow: 'hidden',
  },
  row: { flexDirection: 'row' },
  cell: { backgroundColor: colors.bg.white },
}));

export const ControlStack = Object.assign(Root, { Root, Item });
