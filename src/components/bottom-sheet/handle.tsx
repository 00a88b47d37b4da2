/*
 * Draws the small bar at the top of a sheet and ties it to the state of the library's sheet. The
 * sheet's own expand and collapse serve as the handle's increment and decrement, and its spoken
 * value follows how far the sheet is pulled up. Through the Edges context it also reports when the
 * sheet begins or ceases to fill its screen.
 */
import { type BottomSheetHandleProps, useBottomSheet } from '@gorhom/bottom-sheet';
import { type Ref, useContext } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useAnimatedReaction } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { StyleSheet, useStyles } from '#/design';
import { useFocusOutOfSight, withoutFingers } from '#/platform/accessibility';
import { Edges } from './edges';
import { useSpokenExpansion } from './expansion';

interface Props extends Partial<BottomSheetHandleProps> {
  style?: StyleProp<ViewStyle>;
  indicatorStyle?: StyleProp<ViewStyle>;
  testID?: string;
  ref?: Ref<View>;
}

export function BottomSheetHandle({ style, indicatorStyle, testID, ref }: Props) {
  const styles = useStyles(sheet);
  const { expand, collapse, animatedIndex, animatedPosition } = useBottomSheet();
  const { place, onWhole } = useContext(Edges);
  useFocusOutOfSight(place, expand);
  // An index of 0 or more rules out a closed sheet, which stands at -1; a position below 1 means
  // the upper edge has all but reached the top.
  useAnimatedReaction(
    () => animatedIndex.value >= 0 && animatedPosition.value < 1,
    (isWhole, wasWhole) => {
      // On the first run wasWhole is null and counts as false, so a sheet that starts lower down
      // reports nothing. The reaction runs on the UI thread, so the callback has to be scheduled
      // on the React Native one.
      if (onWhole && isWhole !== (wasWhole ?? false)) scheduleOnRN(onWhole, isWhole);
    },
  );
  return (
    <View
      ref={ref}
      accessible
      accessibilityRole="adjustable"
      accessibilityLabel="Bottom Sheet Handle"
      {...useSpokenExpansion()}
      {...withoutFingers({ increment: expand, decrement: collapse })}
      style={[styles.handle, style]}
      testID={testID}
    >
      <View style={[styles.indicator, indicatorStyle]} />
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
