import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';

/** Reports what the rider chose in the menu. `linkName` is the operator's name for a link of its own. */
export const reportTap = (destination: string, linkName?: string) =>
  analytics.track(AnalyticsEvent.MenuItemTapped, { destination, linkName });
