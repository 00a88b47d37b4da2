import { useEffect, useRef, useState } from 'react';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { currentAppState, subscribeAppState } from '#/platform/app-state';

/** A link gives texts, and true for a name without a value. What has been handled is null. */
type Value = string | boolean | null;

declare module '#/foundation/navigation' {
  interface RouteParams {
    RidePasses: { success?: Value; deeplinkPath?: Value; initialRoute?: unknown } | undefined;
  }
}

/** The page of a bank or provider leads back here with how the payment ended. The rider is told once. */
export function usePurchaseReturn({ params }: RouteOf<'RidePasses'>, reload: () => void) {
  const navigation = useAppNavigation();
  const [isThanked, setThanked] = useState(false);

  const latest = useRef(() => {});
  latest.current = () => {
    const { success, deeplinkPath, initialRoute } = params ?? {};
    // While the phone is still changing apps, an alert could get lost.
    if (currentAppState() !== 'active' || !(deeplinkPath || initialRoute)) return;
    reload();
    if (success === 'true') setThanked(true);
    if (success === 'false') {
      const reason = 'redirect_failed';
      analytics.track(AnalyticsEvent.PurchaseFailed, { productType: 'ride_pass', reason });
      showAlert({
        title: strings('RidePasses.ridePassPurchaseFailTitle'),
        message: strings('RidePasses.ridePassPurchaseFailDescription'),
      });
    }
    navigation.setParams({ success: null, deeplinkPath: null, initialRoute: null });
  };
  useEffect(() => subscribeAppState(() => latest.current()), []);
  useEffect(() => latest.current(), [params]);

  return { isThanked, closeThanks: () => setThanked(false) };
}
