/*
 * Asks the rider to rate how clean the vehicle was, in a sheet that sends at most one answer each
 * time it is mounted. Choosing a rating submits and tracks it, then closes the sheet; dismissing
 * it goes straight to closing. Both paths end in the sheet's close callback, which dispatches the
 * two dialog actions.
 */
import { useRef } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type CleanlinessRating, useSubmitCleanlinessRatingMutation } from '#/backend/queries';
import { BottomSheet, type BottomSheetRef, BottomSheetView } from '#/components/bottom-sheet';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { useTheme } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { getState, useAppDispatch } from '#/foundation/store';
import { openActiveBookingDialog, openCleanlinessRatingDialog } from '#/rental/actions';
import { selectCleanlinessRatingRentalId } from '#/rental/selectors';
import { CleanlinessRatingContent } from '#/vehicle/sheets/cleanliness-rating';

/** The question for operators who still have the older sheets. */
export const CleanlinessRatingSheetGate = () => !useNewVehicleSheetUiEnabled() && <CleanlinessRatingSheet />;

function CleanlinessRatingSheet() {
  const dispatch = useAppDispatch();
  const ref = useRef<BottomSheetRef>(null);
  const { spacing } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const { track } = useAnalytics();
  const [submit] = useSubmitCleanlinessRatingMutation();
  // A ref changes at once, without waiting for a redraw, so a second quick press already finds it
  // set.
  const hasAnswered = useRef(false);
  const close = () => ref.current?.close();
  const answer = (rating: CleanlinessRating) => {
    // Looked up at the moment of the press. Without a rental id nothing is sent, yet the sheet
    // still closes.
    const rentalId = selectCleanlinessRatingRentalId(getState());
    // The sheet can still be pressed while it slides away.
    if (rentalId && !hasAnswered.current) {
      hasAnswered.current = true;
      // The submission isn't awaited: the event is tracked and the sheet closes before the outcome
      // is known.
      submit({ rentalId, cleanlinessRating: rating });
      track(AnalyticsEvent.CleanlinessRatingSubmitted, { rating, rentalId });
    }
    close();
  };
  // However the rider closes the question, the sheet of their ride follows.
  const finish = () => {
    dispatch(openCleanlinessRatingDialog());
    dispatch(openActiveBookingDialog(true));
  };
  return (
    <BottomSheet ref={ref} withHandle={false} enableDynamicSizing enablePanDownToClose onClose={finish}>
      <BottomSheetView
        containerProps={{
          spacing: '6',
          style: { padding: spacing['4'], paddingTop: spacing['6'], paddingBottom: bottom + spacing['5'] },
        }}
      >
        <CleanlinessRatingContent onSelect={answer} onClose={close} />
      </BottomSheetView>
    </BottomSheet>
  );
}
