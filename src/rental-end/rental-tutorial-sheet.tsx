import { BottomSheetView } from '#/components/bottom-sheet';
import { BottomSheetScreen, useSheetNavigation, useSheetRouteParams } from '#/map/sheets';
import { RentalTutorialContent } from './rental-tutorial';

/** The operator's tutorial before a step of the ride. A rider who closes it doesn't take that step. */
export function RentalTutorialSheet() {
  const { goBack } = useSheetNavigation();
  const { tutorial, callbackFunction } = useSheetRouteParams('RentalTutorial');
  if (!tutorial) return null;
  return (
    <BottomSheetScreen enableDynamicSizing enablePanDownToClose>
      <BottomSheetView style={{ minHeight: 200 }}>
        <RentalTutorialContent rentalTutorialData={{ tutorial, callbackFunction }} onClose={goBack} />
      </BottomSheetView>
    </BottomSheetScreen>
  );
}
