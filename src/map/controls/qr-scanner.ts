import { selectRentalSettings } from '#/backend/auth/selectors';
import { RootRoute } from '#/backend/routes';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import { getState, useAppSelector } from '#/foundation/store';
import { selectIsScanEntryVisible } from '#/rental/sheet-selectors';
import { useAuthorizedAction, useMapActions } from '../sheets';

/** Whether the rider can start by a vehicle's code right now, and the way there. */
export function useQrScanner() {
  const isVisible = useAppSelector(
    (state) => Boolean(selectRentalSettings(state).qr) && selectIsScanEntryVisible(state),
  );
  const { navigate } = useAppNavigation();
  const { findCoordinates } = useMapActions();
  const { track } = useAnalytics();
  const run = useAuthorizedAction();

  const scan = () =>
    run(() => {
      track(AnalyticsEvent.QrButtonClick);
      const state = getState();
      // Some operators rent only to riders who say where they are.
      if (selectRentalSettings(state).forceGPS && !state.map.isEnabledLocation)
        findCoordinates(true, true, true);
      else navigate(RootRoute.Camera);
    });
  return { isVisible, scan };
}
