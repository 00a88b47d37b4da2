/*
 * Switches each provider for customer messaging and attribution by consent and starts it when its
 * conditions are met. Each run reads the auth state afresh and builds one list of conditions per
 * step. A gate then tells whether that list has changed, so a run without news starts nothing
 * again. The attribution list is reused for saving the installation id, which continues in a task
 * of its own.
 */
import { call, put, select, spawn } from 'typed-redux-saga';
import { editCustomerWithoutRedirection } from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { AppsFlyerService } from '#/foundation/analytics/attribution';
import { ConsentService, type Destination } from '#/foundation/analytics/consent';
import { AppsFlyerEventNames } from '#/foundation/analytics/events';
import { BrazeService } from '#/foundation/analytics/messaging';
import { now } from '#/foundation/dates/clock';
import type { RootState } from '#/foundation/store';
import { reach } from '#/foundation/workflow/reach';
import { createChangeGate } from '../change-gate';
import { reported } from './reported';

const isBrazeChanged = createChangeGate();
const isAppsFlyerChanged = createChangeGate();
const isInstallationChanged = createChangeGate();

/** Starts customer messaging and attribution, where the operator uses them and the rider allows it. */
export const initializeThirdPartySdks$ = reported(
  'initializeThirdPartySdks$',
  { title: 'ThirdPartySdkInitError', group: 'third-party-sdk-init' },
  function* () {
    const { appLoaded, isAuthorized, analyticsConsentResolved, getCustomer, settings } = yield* select(
      ({ auth }: RootState) => auth,
    );
    const { id, appsFlyerId } = getCustomer.customer;
    const plugins = settings['plugins.activated'];
    // Does more than answer: it also switches the provider in analytics on each run, before any
    // gate is asked. While consent is enabled but still unanswered, the provider is off.
    const allow = (destination: Destination) => {
      const isDecided = analyticsConsentResolved || !ConsentService.isEnabled();
      const isAllowed = isDecided && ConsentService.isAllowed(destination);
      analytics.setProviderEnabled(destination, isAllowed);
      return isAllowed;
    };

    const forBraze = [appLoaded, isAuthorized, allow('braze'), id, plugins.braze];
    // The gate must come first, so that it also sees lists with a condition missing. Behind the
    // other checks it would miss a logout, and the same rider signing in again would look
    // unchanged.
    if (isBrazeChanged(forBraze) && forBraze.every(Boolean) && BrazeService.isConfigured()) {
      BrazeService.initialize();
      BrazeService.changeUser(String(id));
      BrazeService.logCustomEvent('user_login', { userId: id, time: now() });
      BrazeService.requestPushPermission();
    }

    const forAppsFlyer = [plugins.appsFlyer, appLoaded, allow('appsflyer')];
    if (isAppsFlyerChanged(forAppsFlyer) && forAppsFlyer.every(Boolean) && AppsFlyerService.isConfigured()) {
      AppsFlyerService.initialize((link) => void reach('LinkingService').linkRoute(link, 'appsflyer'));
      AppsFlyerService.setStopped(false);
      AppsFlyerService.logEvent(AppsFlyerEventNames.APP_OPEN);
    }

    const forInstallation = [...forAppsFlyer, isAuthorized];
    // The known id counts as a change but not as a condition, since a rider without a saved one is
    // just who needs this step.
    if (isInstallationChanged([...forInstallation, appsFlyerId]) && forInstallation.every(Boolean)) {
      // Saving runs by itself: the next change of the rider's data ends this workflow, and wouldn't come here
      // again.
      yield* spawn(saveInstallation$, appsFlyerId);
    }
  },
);

/**
 * Saves the id of this installation with the rider: by it the backend knows which advertisement brought them.
 */
function* saveInstallation$(known?: string | null) {
  const appsflyerId = yield* call(AppsFlyerService.getAppsFlyerUID);
  // Without an id, or with the one already known, nothing is sent. This ends the round when the
  // saved id returns with the customer and opens the gate again.
  if (appsflyerId && appsflyerId !== known) yield* put(editCustomerWithoutRedirection({ appsflyerId }));
}
