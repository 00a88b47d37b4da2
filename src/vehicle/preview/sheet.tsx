/*
 * Shows a vehicle before the ride in a bottom sheet that the rider can swipe away, with the
 * preview content and its actions inside an insurance provider. On the way in, the payment choice
 * is reset and the opening is reported; on dismissal the sheet navigates back; its closing clears
 * the sharing state and the deep link reference. Reports and useIsWaiting keep their subscriptions
 * out of VehiclePreviewSheet, so that loading steps don't redraw it.
 */
import { useCallback, useContext, useEffect } from 'react';
import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { DEFAULT } from '#/foundation/constants';
import { useAppDispatch } from '#/foundation/store';
import {
  BottomSheetScreen,
  previewHeight,
  SheetRouteKeyContext,
  useDeepLinkRef,
  useOnSheetClosed,
  useSheetNavigation,
  useSheetRouteParams,
  useVehicleSheetParams,
} from '#/map/sheets';
import { setSelectedBalance } from '#/payment/actions';
import { openSharingModal, selectSharingVehicle } from '#/rental/actions';
import { InsuranceToggleProvider } from '#/rental-start/insurance';
import { useRentalActionProgress } from '#/rental-start/progress';
import { usePaymentSelectorState } from '../paying/selector-state';
import { createSheetTrackingGuard } from '../tracking';
import { VehiclePreviewActions } from './actions';
import { useTrackRentalBlockerBannerViewed, useTrackVehiclePreviewOpened } from './analytics';
import { VehiclePreviewSheetContent } from './content';
import { VehiclePrevieHandle } from './handle';
import { useVehiclePreviewLoading } from './loading';

const snapPoints = ['100%'];

/**
 * Lives as long as the module, so it is shared by all mounts of the sheet and isn't created anew
 * when one mounts again.
 */
const isFirstLook = createSheetTrackingGuard();

/**
 * Sets the payment back to the rider's own money with each new look at a vehicle. A sheet that was only covered
 * keeps the choice.
 */
function useOwnPaymentFirst(vehicleId?: number) {
  const dispatch = useAppDispatch();
  const routeKey = useContext(SheetRouteKeyContext);
  // The effect runs again when vehicleId changes under the same route key, so the guard is asked
  // about each vehicle. A missing id is asked about as an empty string.
  useEffect(() => {
    if (isFirstLook(routeKey, vehicleId ?? '')) dispatch(setSelectedBalance(DEFAULT));
  }, [dispatch, routeKey, vehicleId]);
}

/** What operators learn of the sheet. It draws nothing, so that the vehicle's arrival doesn't draw the sheet anew. */
function Reports({ vehicleId }: { vehicleId?: number }) {
  useTrackVehiclePreviewOpened(vehicleId);
  useTrackRentalBlockerBannerViewed(vehicleId);
  return null;
}

/** Whether anything that stands above the fold, or keeps the buttons busy, is still on its way. */
function useIsWaiting() {
  // All three hooks are called before the || chain. Inside it, a true value would skip the ones
  // after it and change the order of hooks between renders.
  const { isSheetLoading, isUnconfirmed } = useVehiclePreviewLoading(useVehicleSheetParams().vehicleId);
  const { additions, rentalRequirements } = useRentalActionProgress();
  const { isLoading: isPaymentLoading } = usePaymentSelectorState();
  return isSheetLoading || isUnconfirmed || additions || rentalRequirements || isPaymentLoading;
}

/** The vehicle that the rider looks at before taking it. */
export function VehiclePreviewSheet() {
  const { height } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const sheets = useSheetNavigation();
  const { vehicleId } = useVehicleSheetParams();
  const { withBackdrop = false } = useSheetRouteParams('VehiclePreview');
  const { clearDeepLinkRef } = useDeepLinkRef();
  useOwnPaymentFirst(vehicleId);
  // This cleanup is tied to the sheet's closing and not to `close`, which covers the dismissal
  // alone. useCallback keeps the callback the same between renders as long as its two dependencies
  // are.
  useOnSheetClosed(
    useCallback(() => {
      dispatch(selectSharingVehicle({}));
      dispatch(openSharingModal(false));
      clearDeepLinkRef();
    }, [dispatch, clearDeepLinkRef]),
  );
  // Reports the dismissal and goes back, no more; the sharing state and the deep link reference
  // are left to the callback above.
  const close = () => {
    track(AnalyticsEvent.VehiclePreviewDismissed, { vehicleId });
    sheets.goBack();
  };
  // useIsWaiting goes to BottomSheetScreen uncalled, so this component doesn't subscribe to the
  // loading states that it reads.
  return (
    <InsuranceToggleProvider vehicleId={vehicleId}>
      <Reports vehicleId={vehicleId} />
      <BottomSheetScreen
        useIsWaiting={useIsWaiting}
        snapPoints={snapPoints}
        enableDynamicSizing
        maxDynamicContentSize={previewHeight(height)}
        topInset={top}
        enablePanDownToClose
        withBackdrop={withBackdrop}
        onClose={close}
        handleComponent={VehiclePrevieHandle}
        footerComponent={VehiclePreviewActions}
      >
        <VehiclePreviewSheetContent />
      </BottomSheetScreen>
    </InsuranceToggleProvider>
  );
}
