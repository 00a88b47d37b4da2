import { type BottomSheetFooterProps, BottomSheetFooter as Footer } from '@gorhom/bottom-sheet';
import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { StyleSheet, useStyles, useTheme } from '#/design';

interface Props extends BottomSheetFooterProps {
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** A bar that stays at the screen's lower edge, however high the sheet stands. */
export function BottomSheetFooter({ children, style, ...props }: Props) {
  const styles = useStyles(sheet);
  return (
    <Footer {...props}>
      <View style={[styles.footer, style]}>{children}</View>
    </Footer>
  );
}

interface SpacingProps {
  extraSpacing?: number;
  style?: StyleProp<ViewStyle>;
}

/**
 * Room at the end of scrolling content, so that its last lines can be scrolled out from behind the footer.
 */
export function BottomSheetFooterSpacing({ extraSpacing = 50, style }: SpacingProps) {
  const { spacing } = useTheme();
  const { bottom } = useSafeAreaInsets();
  return <View style={[{ height: bottom + spacing['8'] + extraSpacing }, style]} />;
}

const sheet = StyleSheet.create(({ spacing, colors, shadows }, { insets }) => ({
  footer: {
    gap: spacing['3'],
    padding: spacing['4'],
    paddingBottom: Math.max(spacing['4'], insets.bottom),
    backgroundColor: colors.bg.white,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.stroke.soft,
    ...shadows.dividerTop,
  },
}));
