/*
 * Shows a message box with an icon, an optional title and, if wanted, a button that closes it.
 * Whether it shows is the card's own state: the parent is told of the closing through `onClose`
 * but does not have to act on it.
 */
import { useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Icon, IconButton, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';

/**
 * The keys are also the permitted severities, so a new severity is added here. Error and warning
 * share a picture and differ by the colour passed to the icon.
 */
export const iconNameMap = {
  success: 'check',
  error: 'alert-triangle',
  warning: 'alert-triangle',
  info: 'info',
} as const;

interface AlertCardProps {
  /**
   * Without it the card shows the info icon and is announced as plain 'Alert'.
   */
  severity?: keyof typeof iconNameMap;
  title?: string;
  message?: string;
  closeable?: boolean;
  /** Called when the card has gone by itself. */
  onClose?(): void;
  /**
   * Applied after the card's own container style, so it wins where both set the same property.
   */
  containerStyle?: StyleProp<ViewStyle>;
}

/** A message within a screen, which holds nobody up. */
export function AlertCard({
  severity,
  title,
  message,
  closeable = false,
  onClose,
  containerStyle,
}: AlertCardProps) {
  const styles = useThemedStyles(stylesFn);
  const [isVisible, setIsVisible] = useState(true);
  // Once closed, the card stays away until it is mounted anew, even if its title or message
  // changes. The return has to stay below the hooks, which must run in every render.
  if (!isVisible) return null;
  return (
    <View style={[styles.container, containerStyle]}>
      <View
        accessible
        role="alert"
        aria-label={severity ? `Alert: ${severity}` : 'Alert'}
        // On phones, screen readers read the label in place of the texts, so those go into the hint.
        accessibilityHint={[title, message].filter(Boolean).join('. ')}
        style={styles.content}
      >
        <Icon name={(severity && iconNameMap[severity]) ?? iconNameMap.info} color={severity} />
        <View style={styles.textContainer}>
          {title ? (
            <Text type="heading" size={6} style={styles.title}>
              {title}
            </Text>
          ) : null}
          <Text size={4}>{message}</Text>
        </View>
      </View>
      {closeable && (
        <IconButton
          icon="x"
          onPress={() => {
            // The button stands beside the accessible group and not in it, as a group is read as
            // one element and would hide the button from screen readers.
            setIsVisible(false);
            onClose?.();
          }}
        />
      )}
    </View>
  );
}

export const stylesFn = createWithTheme(({ metrics: { borderRadius, spacing }, colors }) => ({
  container: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    borderRadius: borderRadius.xs,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    backgroundColor: colors.contextual.background[50],
  },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  textContainer: { flex: 1 },
  title: { fontSize: 16, fontWeight: 'bold' },
}));
