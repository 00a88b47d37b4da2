/*
 * Draws a whole screen with a header row of its own, a centred title and a close button at the
 * end, above a `Page` that gets all remaining props. The header's height depends on the phone's
 * top inset, so it is read back from the resolved style and handed down through
 * `HeaderHeightContext`. The `Screen` inside `Page` uses it as the offset for avoiding the
 * keyboard.
 */
import { HeaderHeightContext } from '@react-navigation/elements';
import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { IconButton, StyleSheet, Text, useStyles } from '#/design';
import { strings } from '#/foundation/translations';
import { Page } from './page';

interface Props extends ComponentProps<typeof Page> {
  title?: string;
  onClose(): void;
  closeLabel?: string;
  isCloseDisabled?: boolean;
}

/** A page that stands for itself, with its way out in the corner. Its route has no header. */
export function ClosablePage({
  title,
  onClose,
  closeLabel = strings('PointsOfInterest.close'),
  isCloseDisabled,
  ...page
}: Props) {
  const styles = useStyles(sheet);
  // An inset of 47 gives 47 + 56 = 103. Without this value `Screen` would count a header of 0 and
  // lift its content too little above the keyboard.
  const { height } = StyleSheet.flatten(styles.header);
  return (
    <View style={styles.screen}>
      <View style={styles.header}>
        <Text
          accessibilityRole="header"
          variant="label.large"
          textAlign="center"
          numberOfLines={2}
          style={styles.title}
        >
          {title}
        </Text>
        <IconButton
          icon="X"
          variant="ghost"
          size="large"
          iconSize={26}
          accessibilityLabel={closeLabel}
          disabled={isCloseDisabled}
          onPress={onClose}
        />
      </View>
      <HeaderHeightContext value={Number(height)}>
        <Page {...page} />
      </HeaderHeightContext>
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing }, { insets }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    height: insets.top + 56,
    paddingTop: insets.top,
    // As much room at the start as the button takes at the end.
    paddingStart: 44 + spacing['2'],
    paddingEnd: spacing['2'],
  },
  title: { flex: 1 },
}));
