import { destinations } from './destinations';
import { createAnalyticsService } from './service';

export const analytics = createAnalyticsService(destinations);
// Product analytics stays off until the operator's features are known.
analytics.setProviderEnabled('amplitude', false);

/** Analytics for screens. `track` stays the same function. */
export const useAnalytics = (): Pick<typeof analytics, 'track'> => analytics;
