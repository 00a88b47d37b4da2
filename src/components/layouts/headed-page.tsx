/*
 * Draws a whole screen whose header has a fixed corner on each side of a centred title, with a
 * `Page` below that gets all remaining props. The start corner holds the back button, its arrow
 * turned by the reading direction; the end corner holds the close button or else `action`. The
 * header's height goes through `HeaderHeightContext` to the `Screen` inside `Page`, which needs it
 * to avoid the keyboard.
 */
import { HeaderHeightContext } from '@react-navigation/elements';
import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';
import { IconButton, StyleSheet, Text, useStyles } from '#/design';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { Page } from './page';

interface Props extends ComponentProps<typeof Page> {
  title?: string;
  /** Goes back to the screen before. */
  onBack?(): void;
  backTestID?: string;
  /** Leaves whatever the screen belongs to. */
  onClose?(): void;
  /**
   * Counts only together with `onClose`; an `action` in the same corner is not affected.
   */
  isCloseDisabled?: boolean;
  /** Stands in the corner of the close button when there is none. */
  action?: ReactNode;
}

/** A page with its own header in the design system's colours. Its route hides the navigator's. */
export function HeadedPage({ title, onBack, backTestID, onClose, isCloseDisabled, action, ...page }: Props) {
  const styles = useStyles(sheet);
  const { height } = StyleSheet.flatten(styles.header);
  // Shared by both buttons so that they match. `as const` keeps the literal types, since plain
  // strings would not fit a prop that takes a fixed set of names.
  const look = { variant: 'ghost', size: 'large', iconSize: 26 } as const;
  return (
    <View style={styles.screen}>
      <View style={styles.header}>
        <View style={styles.corner}>
          {onBack ? (
            <IconButton
              {...look}
              icon={isRtlSet() ? 'ArrowsRightLong' : 'ArrowsLeftLong'}
              accessibilityLabel={strings('Map.back')}
              onPress={onBack}
              testID={backTestID}
            />
          ) : null}
        </View>
        <Text
          accessibilityRole="header"
          variant="label.large"
          textAlign="center"
          numberOfLines={2}
          style={styles.title}
        >
          {title}
        </Text>
        <View style={styles.corner}>
          {onClose ? (
            <IconButton
              {...look}
              icon="X"
              accessibilityLabel={strings('PointsOfInterest.close')}
              disabled={isCloseDisabled}
              onPress={onClose}
            />
          ) : (
            action
          )}
        </View>
      </View>
      <HeaderHeightContext value={Number(height)}>
        <Page {...page} />
      </HeaderHeightContext>
    </View>
  );
}

/**
 * The corners keep their 44 points even when empty, so the title stays in the middle with one
 * button, two or none.
 */
const sheet = StyleSheet.create(({ colors, spacing }, { insets }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    height: insets.top + 56,
    paddingTop: insets.top,
    paddingHorizontal: spacing['2'],
  },
  corner: { width: 44 },
  title: { flex: 1 },
}));
