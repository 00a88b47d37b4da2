import { BottomSheetBackdrop as Backdrop } from '@gorhom/bottom-sheet';
import type { ComponentProps } from 'react';

/** Dims what lies below an open sheet. A tap on it closes the sheet; keyboards, which reach buttons, have Escape. */
export const BottomSheetBackdrop = (props: ComponentProps<typeof Backdrop>) => (
  <Backdrop
    accessibilityRole={null}
    // What has no role can't have a name. On phones, the hint says what a tap does.
    accessibilityLabel={null}
    appearsOnIndex={0}
    disappearsOnIndex={-1}
    opacity={0.5}
    pressBehavior="close"
    {...props}
  />
);
