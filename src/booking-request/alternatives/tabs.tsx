import { Pressable, View } from 'react-native';
import { Text, useThemedStyles } from '#/components/themed';
import { ariaState } from '#/design/accessibility';
import { createWithTheme } from '#/design/theming/themed-styles';

interface Props<Key extends string> {
  tabs: { key: Key; label: string; count?: number }[];
  activeKey: Key;
  onChange(key: Key): void;
}

export function BookingTabs<Key extends string>({ tabs, activeKey, onChange }: Props<Key>) {
  const styles = useThemedStyles(stylesFn);
  return (
    <View accessibilityRole="tablist" style={styles.bar}>
      {tabs.map(({ key, label, count }) => {
        const isActive = key === activeKey;
        return (
          <Pressable
            key={key}
            accessibilityRole="tab"
            {...ariaState({ selected: isActive })}
            onPress={() => onChange(key)}
            style={[styles.tab, isActive && styles.activeTab]}
          >
            <Text
              size={4}
              textAlign="center"
              color={isActive ? 'text.950' : 'text.600'}
              style={isActive && styles.activeLabel}
            >
              {count === undefined ? label : `${label} (${count})`}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing } }) => ({
  bar: {
    flexDirection: 'row',
    marginVertical: spacing.md,
    borderBottomWidth: 1,
    borderBottomColor: contextual.background[200],
  },
  tab: {
    flex: 1,
    justifyContent: 'center',
    minHeight: 44,
    paddingVertical: spacing.xs,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  activeTab: { borderBottomColor: contextual.primary },
  activeLabel: { fontWeight: '700' },
}));
