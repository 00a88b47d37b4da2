/*
 * Puts the same filter content into two kinds of sheet, one a screen and one a modal that its
 * owner shows and hides. In both, the content closes the sheet through a ref.
 */
import { useEffect, useRef } from 'react';
import { BottomSheet, type BottomSheetRef } from '#/components/bottom-sheet';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { BottomSheetScreen } from '#/map/sheets';
import { subscribeBackButton } from '#/platform/back-button';
import { VehicleTypeFilterContent } from './content';

const tall = { snapPoints: ['85%'], enableDynamicSizing: false, enablePanDownToClose: true };

export function VehicleTypeFilterBottomSheet() {
  const ref = useRef<BottomSheetRef>(null);
  return (
    <BottomSheetScreen ref={ref} {...tall}>
      <VehicleTypeFilterContent onClose={() => ref.current?.close()} />
    </BottomSheetScreen>
  );
}

/** The vehicle filter for operators who still have the older sheets. */
export const VehicleTypeFilterSheetGate = (props: { onClose(): void }) =>
  !useNewVehicleSheetUiEnabled() && <VehicleTypeFilterModal {...props} />;

function VehicleTypeFilterModal({ onClose }: { onClose(): void }) {
  const ref = useRef<BottomSheetRef>(null);
  // Only asks the sheet to close. The owner's onClose is called by the sheet itself, so a swipe, a
  // button and the back button all end the same way.
  const close = () => ref.current?.close();
  useEffect(
    () =>
      subscribeBackButton(() => {
        close();
        // Marks the press as handled, so it doesn't also leave the page below.
        return true;
      }),
    [],
  );
  return (
    <BottomSheet ref={ref} {...tall} onClose={onClose}>
      <VehicleTypeFilterContent onClose={close} />
    </BottomSheet>
  );
}
