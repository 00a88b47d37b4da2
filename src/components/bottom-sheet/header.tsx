/*
 * Draws the bar at the top of a sheet's content: a heading on one side and a single control on the
 * other. The heading goes through BottomSheetTitle, which moves the focus to it when the text
 * changes. A close button takes precedence over an action if both are given.
 */
import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Icon, PressableWithScale, StyleSheet, useStyles } from '#/design';
import { touchMargin } from '#/design/accessibility';
import { BottomSheetTitle } from './title';

interface Props {
  title?: string;
  onClose?(): void;
  closeAccessibilityLabel?: string;
  /** Stands in the corner of the close button when there is none. */
  action?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

export function BottomSheetHeader({
  title,
  onClose,
  closeAccessibilityLabel = 'Close',
  action,
  style,
}: Props) {
  const styles = useStyles(sheet);
  // Without this a sheet with nothing to show here would still get the padding and the line below.
  // With only a control, the empty title box stays and its flex holds the control at the end.
  if (!title && !action && !onClose) return null;
  return (
    <View style={[styles.header, style]}>
      <View style={styles.title}>
        <BottomSheetTitle variant="label.large" color="text.strong" numberOfLines={1}>
          {title}
        </BottomSheetTitle>
      </View>
      {onClose ? (
        <PressableWithScale
          accessibilityRole="button"
          accessibilityLabel={closeAccessibilityLabel}
          hitSlop={touchMargin(CLOSE_SIZE)}
          onPress={onClose}
          style={styles.close}
        >
          <Icon name="X" size="4" color="icon.strong" />
        </PressableWithScale>
      ) : (
        action
      )}
    </View>
  );
}

/**
 * Drawn size of the close button, icon plus padding on both sides. Its hitSlop is worked out from
 * this, so change it along with either of them.
 */
const CLOSE_SIZE = 28;

const sheet = StyleSheet.create(({ spacing, borderRadius, colors }) => ({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing['4'],
    padding: spacing['4'],
    backgroundColor: colors.bg.white,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.stroke.soft,
  },
  title: { flex: 1 },
  close: {
    padding: spacing['1.5'],
    borderRadius: borderRadius.round,
    backgroundColor: colors.bg.soft,
  },
}));
