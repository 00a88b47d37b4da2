import { type BottomSheetHandleProps, useBottomSheet } from '@gorhom/bottom-sheet';
import { type Ref, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { StyleSheet, useStyles } from '#/design';
import { useFocusBelowScreen, withoutFingers } from '#/platform/accessibility';

interface Props extends Partial<BottomSheetHandleProps> {
  style?: StyleProp<ViewStyle>;
  indicatorStyle?: StyleProp<ViewStyle>;
  testID?: string;
  ref?: Ref<View>;
}

export function BottomSheetHandle({ style, indicatorStyle, testID, ref }: Props) {
  const styles = useStyles(sheet);
  const { expand, collapse } = useBottomSheet();
  const bar = useRef<View>(null);
  useFocusBelowScreen(bar, expand);
  return (
    <View
      ref={ref}
      accessible
      accessibilityRole="adjustable"
      accessibilityLabel="Bottom Sheet Handle"
      {...withoutFingers({ increment: expand, decrement: collapse })}
      style={[styles.handle, style]}
      testID={testID}
    >
      <View ref={bar} style={[styles.indicator, indicatorStyle]} />
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing, borderRadius, colors }) => ({
  handle: { alignItems: 'center', paddingTop: spacing['3'], paddingBottom: spacing['2'] },
  indicator: {
    width: spacing['10'],
    height: spacing['1'],
    borderRadius: borderRadius.round,
    backgroundColor: colors.stroke.soft,
  },
}));
