import { createApi } from '@reduxjs/toolkit/query/react';
import { RestClientWrapper } from './base';

declare module '#/foundation/store' {
  interface RootState {
    subscriptions: ReturnType<typeof SubscriptionsService.reducer>;
  }
}

export const SubscriptionsService = createApi({
  reducerPath: 'subscriptions',
  baseQuery: RestClientWrapper,
  tagTypes: ['UserSubscription', 'AvailableSubscription'],
  endpoints: () => ({}),
});
