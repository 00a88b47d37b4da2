import { useBottomSheetInternal } from '@gorhom/bottom-sheet';
import { useState } from 'react';
import { interpolate, type SharedValue, useAnimatedReaction, useDerivedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

/** How far the sheet around the caller has been pulled up: 0 at its second-highest stop and below, 1 at its highest. */
export function useSheetExpansion() {
  const { animatedIndex, animatedDetentsState } = useBottomSheetInternal();
  return useDerivedValue(() => {
    const top = Math.max((animatedDetentsState.get().detents?.length ?? 1) - 1, 1);
    return interpolate(animatedIndex.get(), [top - 1, top], [0, 1], 'clamp');
  });
}

/** Tells riders who hear the sheet around the caller whether it has been pulled up: 1 or 0. */
export function useSpokenExpansion() {
  const expansion = useSheetExpansion();
  const [now, setNow] = useState(0);
  useAnimatedReaction(
    () => Math.round(expansion.get()),
    (next, last) => {
      if (next !== (last ?? 0)) scheduleOnRN(setNow, next);
    },
  );
  return { 'aria-valuemin': 0, 'aria-valuemax': 1, 'aria-valuenow': now };
}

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

/** Place of the footer: at the sheet's lowest stop it is out of sight, with all that rises above it. */
export function useFooterPosition(
  position: SharedValue<number>,
  { hides, above }: { hides: boolean; above?: SharedValue<number> },
) {
  const { animatedIndex, animatedLayoutState } = useBottomSheetInternal();
  return useDerivedValue(() => {
    if (!hides) return position.get();
    const height = Math.max(animatedLayoutState.get().footerHeight, 0) + (above?.get() ?? 0) + SHADOW;
    return position.get() + interpolate(animatedIndex.get(), [0, 1], [height, 0], 'clamp');
  });
}
