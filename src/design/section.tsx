/*
 * Lays out a titled group of rows in one rounded frame, with thin lines between the rows and an
 * optional button beside the title. `Section` draws the frame and hands its title and action on to
 * `SectionHeader`, which can also stand alone.
 */
import { Children, Fragment, type ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { touchMargin } from './accessibility';
import { PressableWithScale } from './pressables';
import { StyleSheet, useStyles } from './style-sheet';
import { Text } from './text';

interface SectionHeaderProps {
  title: string;
  /** A button beside the title, such as "Show all". */
  action?: { title: string; onPress(): void };
}

export function SectionHeader({ title, action }: SectionHeaderProps) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.header}>
      <Text accessibilityRole="header" variant="label.large" fontWeight="600" style={styles.title}>
        {title}
      </Text>
      {action ? (
        <PressableWithScale
          accessibilityRole="button"
          accessibilityLabel={action.title}
          hitSlop={touchMargin(20)}
          onPress={action.onPress}
        >
          <Text variant="label.small" color="brand.base">
            {action.title}
          </Text>
        </PressableWithScale>
      ) : null}
    </View>
  );
}

/**
 * The action is part of the header, so without a title it isn't shown either.
 */
interface SectionProps extends Partial<SectionHeaderProps> {
  /** The section's rows, each a `ListRow`. Thin lines part them. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** Rows that belong together, in one frame. */
export function Section({ title, action, children, style }: SectionProps) {
  const styles = useStyles(sheet);
  // `Children.toArray` drops null, undefined and booleans, so a row left out by a condition leaves
  // no line behind: a row, `false` and a row give two rows with one line between them. A component
  // that itself renders nothing still counts as a row. Text has no key, so its index serves.
  return (
    <View style={[styles.section, style]}>
      {title ? <SectionHeader title={title} action={action} /> : null}
      <View style={styles.frame}>
        {Children.toArray(children).map((child, index) => (
          <Fragment key={(child as { key?: string }).key ?? index}>
            {index > 0 && <View style={styles.line} />}
            {child}
          </Fragment>
        ))}
      </View>
    </View>
  );
}

/**
 * The frame clips its rows, or their backgrounds would cover its round corners. The title takes
 * the width that the button leaves.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  section: { gap: spacing['2'] },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing['4'], minHeight: spacing['8'] },
  title: { flex: 1 },
  frame: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.md,
    backgroundColor: colors.bg.white,
  },
  line: {
    height: StyleSheet.hairlineWidth,
    marginHorizontal: spacing['4'],
    backgroundColor: colors.stroke.soft,
  },
}));
