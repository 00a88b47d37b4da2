/*
 * Draws labelled buttons in a grid under a heading. `PartTabs` wraps each child in a box that
 * takes almost half of the row, and `DamageTab` is made to fill such a box. The two share one
 * style sheet and keep no state, so what a press does is up to the caller.
 */
import { Children, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { Icon, type IconName, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';

interface DamageTabProps {
  text: string;
  icon?: IconName;
  /** Marks a part that is reported already. */
  isDark?: boolean;
  onPress(): void;
}

export function DamageTab({ text, icon, isDark = false, onPress }: DamageTabProps) {
  const styles = useStyles(sheet);
  return (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel={text}
      onPress={onPress}
      style={[styles.tab, isDark && styles.dark]}
    >
      <Text variant="label.small" color={isDark ? 'bg.white' : 'text.strong'} style={styles.text}>
        {text}
      </Text>
      {icon ? <Icon name={icon} size={20} color={isDark ? 'bg.white' : 'icon.strong'} /> : null}
    </PressableWithScale>
  );
}

/** Tabs under a heading, two in a row. */
export function PartTabs({ title, children }: PropsWithChildren<{ title: string }>) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.group}>
      <Text accessibilityRole="header" variant="label.medium" style={styles.heading}>
        {title}
      </Text>
      <View style={styles.tabs}>
        {Children.map(children, (tab) => (
          <View style={styles.place}>{tab}</View>
        ))}
      </View>
    </View>
  );
}

/**
 * Two boxes of 48.3% take 96.6% of a row, and `space-between` turns the other 3.4% into the gap; a
 * third box doesn't fit and wraps. `flexGrow` lets a tab fill its box, so that neighbours stay
 * equally high when one text needs more lines.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  group: { gap: spacing['3'] },
  heading: {
    paddingBottom: spacing['2'],
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.stroke.soft,
  },
  tabs: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: spacing['3'] },
  place: { width: '48.3%' },
  tab: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['2'],
    minHeight: 48,
    paddingVertical: spacing['2'],
    paddingHorizontal: spacing['3'],
    borderRadius: borderRadius.sm,
    backgroundColor: colors.bg.soft,
  },
  dark: { backgroundColor: colors.text.strong },
  text: { flex: 1 },
}));
