/*
 * Turns a place's position, web address and phone number into handlers for taps. The hook first
 * settles which actions the data allows, then returns a function that wraps the chosen one so that
 * the tap is tracked before it runs. Callers take an undefined answer as the sign to leave out a
 * button or a handler.
 */
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { profileConfig } from '#/foundation/device/env';
import { getMapDirections } from '#/foundation/places/position';
import { isValidURL, openExternalURL } from '#/foundation/urls';
import { reach } from '#/foundation/workflow/reach';
import { isAppDeepLink, type Place } from './place';

export type PoiAction = 'directions' | 'website' | 'phone';

/** What the rider can do with a place, each only where the operator has told enough. */
export function usePoiActions({ id: poiId, position, url, phoneNumber }: Place) {
  const { track } = useAnalytics();
  // An address that fails the check counts as none, which takes away the action and rules out an
  // in-app link as well.
  const websiteUrl = url && isValidURL(url) ? url : undefined;
  const isInApp = isAppDeepLink(websiteUrl, profileConfig.deepLinkUrl);

  const actions: { [action in PoiAction]?: () => unknown } = {
    directions: position?.coordinates?.length === 2 ? () => getMapDirections(position) : undefined,
    website: websiteUrl
      ? () =>
          isInApp ? reach('LinkingService').linkRoute(websiteUrl, 'in_app') : openExternalURL(websiteUrl)
      : undefined,
    phone: phoneNumber ? () => openExternalURL(`tel:${phoneNumber}`) : undefined,
  };
  /** Runs an action; the answer is undefined where the rider can't do that here. */
  return (action: PoiAction, source: 'action_button' | 'info_row') => {
    const run = actions[action];
    return (
      run &&
      (() => {
        // Worked out for whichever action is tapped but sent only with the website, the one action
        // that has two kinds of target.
        const linkTarget = isInApp ? 'app' : 'external';
        track(AnalyticsEvent.PoiActionTapped, {
          poiId,
          action,
          source,
          ...(action === 'website' && { linkTarget }),
        });
        run();
      })
    );
  };
}
