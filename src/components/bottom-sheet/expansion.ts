import { useBottomSheetInternal } from '@gorhom/bottom-sheet';
import { useContext, useState } from 'react';
import { interpolate, type SharedValue, useAnimatedReaction, useDerivedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Edges } from './edges';

/** How far the sheet around the caller has been pulled up: 0 at its second-highest stop and below, 1 at its highest. */
export function useSheetExpansion() {
  const { animatedIndex, animatedDetentsState } = useBottomSheetInternal();
  return useDerivedValue(() => {
    const top = Math.max((animatedDetentsState.get().detents?.length ?? 1) - 1, 1);
    return interpolate(animatedIndex.get(), [top - 1, top], [0, 1], 'clamp');
  });
}

/** Whether the sheet around the caller has been pulled up. */
export function useIsPulledUp() {
  const expansion = useSheetExpansion();
  const [isUp, setUp] = useState(false);
  useAnimatedReaction(
    () => expansion.get() >= 0.5,
    (isNowUp, wasUp) => {
      if (isNowUp !== (wasUp ?? false)) scheduleOnRN(setUp, isNowUp);
    },
  );
  return isUp;
}

/** Tells riders who hear the sheet around the caller whether it has been pulled up. */
export const useSpokenExpansion = () => ({
  'aria-valuemin': 0,
  'aria-valuemax': 1,
  'aria-valuenow': useIsPulledUp() ? 1 : 0,
});

/** Whether a sheet has come up, told by its index. From then on it counts as risen, also while it closes. */
export function useHasRisen(sheetIndex: SharedValue<number>) {
  const [hasRisen, setHasRisen] = useState(false);
  useAnimatedReaction(
    () => sheetIndex.value > -0.01,
    (isOpen) => {
      if (isOpen) scheduleOnRN(setHasRisen, true);
    },
  );
  return hasRisen;
}

const SHADOW = 12;

/**
 * Place of the footer. One that hides is out of sight while the sheet is pulled down to its lowest stop, with all
 * that rises above it. Where a sheet opens, its buttons are always there.
 */
export function useFooterPosition(
  position: SharedValue<number>,
  { hides, above }: { hides: boolean; above?: SharedValue<number> },
) {
  const { animatedIndex, animatedLayoutState } = useBottomSheetInternal();
  const { opensLowest } = useContext(Edges);
  const canHide = hides && !opensLowest;
  return useDerivedValue(() => {
    if (!canHide) return position.get();
    const height = Math.max(animatedLayoutState.get().footerHeight, 0) + (above?.get() ?? 0) + SHADOW;
    return position.get() + interpolate(animatedIndex.get(), [0, 1], [height, 0], 'clamp');
  });
}
