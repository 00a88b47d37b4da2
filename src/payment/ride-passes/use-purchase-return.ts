import { useEffect, useRef, useState } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { currentAppState, subscribeAppState } from '#/platform/app-state';
import { checkPurchases } from '../actions';

/** A value from a link: a text, or true for a name without a value. A value that has been handled is null. */
type Value = string | boolean | null;

declare module '#/foundation/navigation' {
  interface RouteParams {
    RidePasses: { success?: Value; deeplinkPath?: Value; initialRoute?: unknown } | undefined;
  }
}

/** Tells the rider, once, how a payment ended whose page has led back here. */
export function usePurchaseReturn({ params }: RouteOf<'RidePasses'>, reload: () => void) {
  const { track } = useAnalytics();
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const [isThanked, setThanked] = useState(false);

  const thank = () => {
    const isSeen = navigation.isFocused();
    setThanked(isSeen);
    return isSeen;
  };

  const latest = useRef(() => {});
  latest.current = () => {
    const { success, deeplinkPath, initialRoute } = params ?? {};
    // An alert could get lost while the phone is still changing apps.
    if (currentAppState() !== 'active' || !(deeplinkPath || initialRoute)) return;
    reload();
    if (success === 'true') dispatch(checkPurchases(thank));
    if (success === 'false') {
      const reason = 'redirect_failed';
      track(AnalyticsEvent.PurchaseFailed, { productType: 'ride_pass', reason });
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
