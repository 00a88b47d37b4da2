import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';
import { StyleSheet, useColorScheme, useStyles } from '#/design';
import { Screen } from './screen';

interface Props extends Pick<ComponentProps<typeof Screen>, 'scrollable' | 'testID'> {
  /** An `ActionBar`, which stays in sight and moves up with the keyboard. */
  footer?: ReactNode;
  children?: ReactNode;
}

/** The frame of a screen that is drawn in the design system, below the navigator's header. */
export function Page({ scrollable = true, footer, children, testID }: Props) {
  const styles = useStyles(sheet);
  return (
    <Screen
      scrollable={scrollable}
      padded={false}
      isDark={useColorScheme() === 'dark'}
      containerStyle={styles.page}
      contentContainerStyle={styles.content}
      footer={footer ? <View style={styles.footer}>{footer}</View> : null}
      testID={testID}
    >
      {children}
    </Screen>
  );
}

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  page: { backgroundColor: colors.bg.white },
  content: { flexGrow: 1, gap: spacing['6'], padding: spacing['4'] },
  footer: {
    padding: spacing['4'],
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.stroke.soft,
    backgroundColor: colors.bg.white,
  },
}));
