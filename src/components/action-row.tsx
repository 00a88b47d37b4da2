import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Card, Icon, type IconName, StyleSheet, Text, type TextVariant, useStyles } from '#/design';

interface ActionRowProps {
  icon: IconName;
  title: ReactNode;
  subtitle?: ReactNode;
  /** Called for a press; without it the row only tells something. */
  onPress?(): void;
  disabled?: boolean;
  /**
   * What stands at the row's end, such as an arrow or a switch. It looks and works the same in a disabled
   * row.
   */
  trailing?: ReactNode;
  /**
   * Whether the row has buttons of its own. Screen readers reach them only when the row itself isn't a
   * button.
   */
  hasButtons?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A fact or a secondary action in one of the map's sheets. */
export function ActionRow({
  icon,
  title,
  subtitle,
  onPress,
  disabled = false,
  trailing,
  hasButtons = false,
  style,
  testID,
}: ActionRowProps) {
  const styles = useStyles(sheet);
  const line = (content: ReactNode, variant: TextVariant, color?: string) =>
    typeof content === 'string' ? (
      <Text variant={variant} color={disabled ? 'text.disabled' : color}>
        {content}
      </Text>
    ) : (
      content
    );
  return (
    <Card
      variant="elevated"
      onPress={onPress}
      disabled={disabled || !onPress}
      {...(hasButtons && { accessible: false, accessibilityRole: undefined })}
      style={style}
      testID={testID}
    >
      <Card.Content>
        <View style={styles.row}>
          <View style={styles.tile}>
            <Icon name={icon} size="6" color={disabled ? 'text.disabled' : 'text.strong'} />
          </View>
          <View style={styles.texts}>
            {line(title, 'paragraph.medium')}
            {line(subtitle, 'paragraph.xSmall', 'text.soft')}
          </View>
          {trailing}
        </View>
      </Card.Content>
    </Card>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  tile: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.md,
    backgroundColor: colors.bg.weak,
  },
  texts: { flex: 1, gap: spacing['0.5'] },
}));
