import { createApi } from '@reduxjs/toolkit/query/react';
import type { SubscriptionPlan, UserSubscription } from '#/foundation/records';
import { path } from '../network';
import { RestClientWrapper } from './base';

declare module '#/foundation/store' {
  interface RootState {
    subscriptions: ReturnType<typeof SubscriptionsService.reducer>;
  }
}

/** The first of the rider's subscriptions in one of these is the one that they have. */
export const ACTIVE_SUBSCRIPTION_STATES: UserSubscription['state'][] = ['RENEWING', 'CANCELLED', 'SWITCHING'];

interface Switch {
  id: number;
  targetSubscriptionCode: string;
  /** Not only with the next period. */
  switchImmediately: boolean;
}

export const SubscriptionsService = createApi({
  reducerPath: 'subscriptions',
  baseQuery: RestClientWrapper,
  tagTypes: ['UserSubscription', 'AvailableSubscription'],
  endpoints: (build) => ({
    getUserSubscriptions: build.query<UserSubscription[], void>({
      query: () => ({ url: '/user-subscriptions' }),
      providesTags: ['UserSubscription'],
    }),
    getAvailableSubscriptions: build.query<SubscriptionPlan[], number>({
      query: (branchId) => ({ url: '/subscriptions', requestParams: { params: { branchId } } }),
      providesTags: ['AvailableSubscription'],
    }),
    buySubscription: build.mutation<unknown, string>({
      query: (code) => ({ url: path`/subscriptions/buy/${code}`, requestParams: { method: 'post' } }),
      invalidatesTags: ['UserSubscription'],
    }),
    /** Takes back a switch that is still to come, else the subscription itself. */
    deleteSubscription: build.mutation<unknown, { id: number; invalidate: boolean }>({
      query: ({ id }) => ({ url: path`/user-subscriptions/${id}`, requestParams: { method: 'delete' } }),
      invalidatesTags: (_answer, _failure, { invalidate }) => (invalidate ? ['UserSubscription'] : []),
    }),
    // The list is fetched anew after a failure too: an earlier switch may have been taken back for this one.
    switchSubscription: build.mutation<unknown, Switch>({
      query: ({ id, ...body }) => ({
        url: path`/user-subscriptions/${id}/switch`,
        requestParams: { method: 'post', body },
      }),
      invalidatesTags: ['UserSubscription'],
    }),
  }),
});

export const {
  useGetUserSubscriptionsQuery,
  useGetAvailableSubscriptionsQuery,
  useBuySubscriptionMutation,
  useDeleteSubscriptionMutation,
  useSwitchSubscriptionMutation,
} = SubscriptionsService;
