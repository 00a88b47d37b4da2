import { createApi } from '@reduxjs/toolkit/query/react';
import { isUnanswered } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { SubscriptionPlan, UserSubscriptionRecord } from '#/foundation/records';
import { bindToSession } from '../credentials';
import { path } from '../network';
import { type QueryRequest, type QueryResult, RestClientWrapper } from './base';

declare module '#/foundation/store' {
  interface RootState {
    subscriptions: ReturnType<typeof SubscriptionsService.reducer>;
  }
}

/** States of a subscription that the rider has. The first one in any of them counts. */
export const ACTIVE_SUBSCRIPTION_STATES: UserSubscriptionRecord['state'][] = [
  'RENEWING',
  'CANCELLED',
  'SWITCHING',
];

export const findCurrent = (subscriptions: UserSubscriptionRecord[] = []) =>
  subscriptions.find(({ state }) => ACTIVE_SUBSCRIPTION_STATES.includes(state));

interface Switch {
  id: number;
  targetSubscriptionCode: string;
  /** Whether the switch happens now, and not only with the next period. */
  switchImmediately: boolean;
}
interface Cancellation {
  id: number;
  /** State of the subscription before it is cancelled. */
  state: UserSubscriptionRecord['state'];
  invalidate: boolean;
}

const LOOKS = 3;
/** Milliseconds between two looks at the rider's subscriptions. */
const PAUSE = 1000;

/**
 * Sends a change that costs money or ends something. When its answer gets lost, the rider's subscriptions
 * tell whether it has worked.
 */
async function change(
  request: QueryRequest,
  isDone: (subscriptions: UserSubscriptionRecord[]) => boolean,
): Promise<QueryResult> {
  const isOver = bindToSession();
  const requestParams = { ...request.requestParams, silentErrors: true };
  const answer = await RestClientWrapper({ ...request, requestParams });
  if (!('error' in answer)) return answer;
  if (!isUnanswered(answer.error)) {
    if (!isOver()) explainFailure(answer.error);
    return answer;
  }
  for (let look = 0; look < LOOKS; look++) {
    if (look) await new Promise((resolve) => setTimeout(resolve, PAUSE));
    const held = await RestClientWrapper({
      url: '/user-subscriptions',
      requestParams: { silentErrors: true },
      isList: true,
    });
    if ('data' in held && isDone(held.data as UserSubscriptionRecord[])) return { data: null };
  }
  return answer;
}

export const SubscriptionsService = createApi({
  reducerPath: 'subscriptions',
  baseQuery: RestClientWrapper,
  tagTypes: ['UserSubscription', 'AvailableSubscription'],
  endpoints: (build) => ({
    getUserSubscriptions: build.query<UserSubscriptionRecord[], void>({
      query: () => ({ url: '/user-subscriptions', isList: true }),
      providesTags: ['UserSubscription'],
    }),
    getAvailableSubscriptions: build.query<SubscriptionPlan[], number>({
      query: (branchId) => ({ url: '/subscriptions', requestParams: { params: { branchId } }, isList: true }),
      providesTags: ['AvailableSubscription'],
    }),
    buySubscription: build.mutation<unknown, string>({
      queryFn: (code) =>
        change(
          { url: path`/subscriptions/buy/${code}`, requestParams: { method: 'post' } },
          (held) => findCurrent(held)?.state === 'RENEWING' && findCurrent(held)?.subscription.code === code,
        ),
      invalidatesTags: ['UserSubscription'],
    }),
    /** Cancels a switch that is still to come, else the subscription itself. */
    deleteSubscription: build.mutation<unknown, Cancellation>({
      queryFn: ({ id, state }) =>
        change({ url: path`/user-subscriptions/${id}`, requestParams: { method: 'delete' } }, (held) =>
          held.some((one) => one.id === id && one.state !== state),
        ),
      invalidatesTags: (_answer, failure, { invalidate }) =>
        invalidate || failure ? ['UserSubscription'] : [],
    }),
    // The list is fetched anew after a failure too: an earlier switch may have been taken back for this one.
    switchSubscription: build.mutation<unknown, Switch>({
      queryFn: ({ id, ...body }) =>
        change(
          { url: path`/user-subscriptions/${id}/switch`, requestParams: { method: 'post', body } },
          (held) => {
            const changed = held.find((one) => one.id === id);
            const next = body.switchImmediately ? changed?.subscription : changed?.switchingTarget;
            return next?.code === body.targetSubscriptionCode;
          },
        ),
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
