import { type StyleProp, View, type ViewStyle } from 'react-native';
import { isFailure } from '#/foundation/failure';
import { Button } from './button';
import { Icon } from './icon';
import type { IconName } from './icons/paths';
import { useTranslations } from './kit-texts';
import { StyleSheet, useStyles } from './style-sheet';
import { Text } from './text';

interface EmptyStateProps {
  /** A picture of what would be here: a calendar for bookings, a wallet for payments. */
  icon?: IconName;
  /** Says what isn't there, in the rider's words. */
  title: string;
  /** What the rider can do about it. */
  description?: string;
  /** The button that leads on. */
  action?: { title: string; onPress(): void; icon?: IconName };
  /** Whether the place is smaller than a screen, such as a sheet that leaves the map in sight. */
  isSmall?: boolean;
  accessibilityRole?: 'alert';
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Stands where there is nothing to show: a picture, a sentence and a way on. */
export function EmptyState({
  icon = 'Search2Line',
  title,
  description,
  action,
  isSmall = false,
  accessibilityRole,
  style,
  testID,
}: EmptyStateProps) {
  const styles = useStyles(sheet);
  const actionIcon = action?.icon;
  return (
    <View
      accessibilityRole={accessibilityRole}
      style={[styles.state, isSmall && styles.smallState, style]}
      testID={testID}
    >
      <View style={[styles.picture, isSmall && styles.smallPicture]}>
        <Icon name={icon} size={isSmall ? '5' : 32} color="icon.sub" />
      </View>
      <View style={styles.texts}>
        <Text variant="label.medium" textAlign="center">
          {title}
        </Text>
        {description ? (
          <Text variant="paragraph.small" color="text.sub" textAlign="center">
            {description}
          </Text>
        ) : null}
      </View>
      {action ? (
        <Button
          variant="secondary"
          size="small"
          fullWidth={false}
          style={styles.action}
          renderLeftElement={
            actionIcon &&
            (({ fontSize, textColor }) => <Icon name={actionIcon} size={fontSize} color={textColor} />)
          }
          title={action.title}
          onPress={action.onPress}
        />
      ) : null}
    </View>
  );
}

interface FailureStateProps
  extends Partial<Pick<EmptyStateProps, 'icon' | 'title' | 'isSmall' | 'style' | 'testID'>> {
  /** The failure. The operator's own words for the rider in it win over the usual ones. */
  error?: unknown;
  /** Asks again for what is missing. */
  onRetry?(): void;
}

/** Stands where something couldn't be loaded, and offers to try again. */
export function FailureState({ icon = 'CloudOff', title, error, onRetry, ...props }: FailureStateProps) {
  const { errorText, loadFailed, tryAgain } = useTranslations();
  const said = isFailure(error) ? error.data.userMessage : undefined;
  return (
    <EmptyState
      accessibilityRole="alert"
      icon={icon}
      title={said || title || loadFailed || errorText || ''}
      action={onRetry && tryAgain ? { title: tryAgain, onPress: onRetry } : undefined}
      {...props}
    />
  );
}

const PICTURE = 72;
const SMALL_PICTURE = 40;

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  state: {
    alignItems: 'center',
    gap: spacing['4'],
    paddingVertical: spacing['8'],
    paddingHorizontal: spacing['6'],
  },
  smallState: { gap: spacing['3'], paddingVertical: spacing['4'] },
  smallPicture: { width: SMALL_PICTURE, height: SMALL_PICTURE },
  picture: {
    width: PICTURE,
    height: PICTURE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.round,
    backgroundColor: colors.bg.weak,
  },
  texts: { gap: spacing['1'], maxWidth: 320 },
  action: { alignSelf: 'center' },
}));
