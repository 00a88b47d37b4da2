/*
 * Draws a coloured strip with an optional icon, a text and an optional button. One state colour of
 * the theme gives both the ground and the ink, and the strip keeps no state of its own.
 */
import type { ComponentProps, ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { type DesignTheme, Icon, PressableWithScale, StyleSheet, Text, useStyles, useTheme } from '#/design';
import { touchMargin } from '#/design/accessibility';

interface Props {
  color?: keyof DesignTheme['colors']['state'];
  /**
   * Shown only while children is null or undefined; a child of false still takes its place and
   * leaves the middle empty.
   */
  label?: string;
  /** Stands in place of the label. */
  children?: ReactNode;
  icon?: ComponentProps<typeof Icon>['name'];
  /**
   * The label is both the button's visible text and its name for screen readers.
   */
  action?: { label: string; onPress(): void };
  style?: StyleProp<ViewStyle>;
}

/** Good or bad news at the upper edge of a sheet, which covers its lower end. */
export function BottomSheetInfoBanner({ color = 'success', label, children, icon, action, style }: Props) {
  const styles = useStyles(sheet);
  // The lighter shade fills the strip, the dark one colours icon and label. Content passed as
  // children has to choose its own colour.
  const { lighter, dark } = useTheme().colors.state[color];
  return (
    <View style={[styles.banner, { backgroundColor: lighter }, style]}>
      {icon ? <Icon name={icon} size="5" color={dark} /> : null}
      <View style={styles.content}>
        {children ?? (
          <Text variant="paragraph.small" color={dark}>
            {label}
          </Text>
        )}
      </View>
      {action ? (
        <PressableWithScale
          accessibilityRole="button"
          accessibilityLabel={action.label}
          hitSlop={touchMargin(ACTION_HEIGHT)}
          onPress={action.onPress}
          style={styles.action}
        >
          <Text variant="label.xSmall" color="brand.onFill">
            {action.label}
          </Text>
        </PressableWithScale>
      ) : null}
    </View>
  );
}

/**
 * Height of the drawn action button, from which its hitSlop is worked out; keep it in step with
 * the button's text style and vertical padding.
 */
const ACTION_HEIGHT = 22;

/**
 * The banner's lower padding is deeper than its upper one, which keeps the content clear of the
 * part that the sheet covers.
 */
const sheet = StyleSheet.create(({ spacing, borderRadius, colors }) => ({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['2.5'],
    paddingTop: spacing['3'],
    paddingBottom: spacing['8'],
    paddingHorizontal: spacing['5'],
    borderTopLeftRadius: borderRadius.xl,
    borderTopRightRadius: borderRadius.xl,
  },
  content: { flex: 1 },
  action: {
    paddingTop: spacing['0.5'],
    paddingBottom: spacing['1'],
    paddingHorizontal: spacing['2.5'],
    borderRadius: borderRadius.round,
    backgroundColor: colors.brand.base,
  },
}));
