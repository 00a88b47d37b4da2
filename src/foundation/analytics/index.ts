import { destinations } from './destinations';
import { createAnalyticsService } from './service';

export const analytics = createAnalyticsService(destinations);
// Until the operator's features are known.
analytics.setProviderEnabled('amplitude', false);

/** For screens. `track` stays the same function. */
export const useAnalytics = (): Pick<typeof analytics, 'track'> => analytics;
