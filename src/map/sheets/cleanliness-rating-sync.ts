import { useEffect } from 'react';
import { TenantFeatures } from '#/backend/features';
import { useFeatureEnabled } from '#/components/features';
import { listenerMiddleware } from '#/foundation/workflow/listeners';
import { openCleanlinessRatingDialog } from '#/rental/actions';
import { useSheetNavigation } from './context';

/** Asks how clean the vehicle is when a ride has begun on which the operator wants to know it. */
export function useCleanlinessRatingSync() {
  // Runs on every screen: the rider sees nothing of the feature by it.
  const hasSheets = useFeatureEnabled(TenantFeatures.NEW_VEHICLE_SHEET_UI, { trackExposure: false });
  const { navigate } = useSheetNavigation();

  useEffect(() => {
    if (!hasSheets) return;
    return listenerMiddleware.startListening({
      actionCreator: openCleanlinessRatingDialog,
      effect: ({ payload }) => {
        if (payload?.rentalId) navigate('CleanlinessRating', { rentalId: payload.rentalId });
      },
    });
  }, [hasSheets, navigate]);
}
