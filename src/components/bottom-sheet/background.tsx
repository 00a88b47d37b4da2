import type { BottomSheetBackgroundProps } from '@gorhom/bottom-sheet';
import { View } from 'react-native';
import { StyleSheet, useStyles } from '#/design';
import { useSpokenExpansion } from './expansion';

export function BottomSheetBackground({
  style,
  pointerEvents,
}: Pick<BottomSheetBackgroundProps, 'style' | 'pointerEvents'>) {
  const styles = useStyles(sheet);
  return (
    <View
      accessible
      accessibilityRole="adjustable"
      accessibilityLabel="Bottom Sheet"
      {...useSpokenExpansion()}
      style={[styles.background, style, { pointerEvents }]}
    />
  );
}

const sheet = StyleSheet.create(({ borderRadius, colors }) => ({
  background: {
    backgroundColor: colors.bg.white,
    borderTopLeftRadius: borderRadius.xl,
    borderTopRightRadius: borderRadius.xl,
  },
}));
