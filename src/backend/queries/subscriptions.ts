import { createApi } from '@reduxjs/toolkit/query/react';
import { isUnanswered, listOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { SubscriptionPlan, UserSubscriptionRecord } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { sendChange } from '../changes';
import { Network, path } from '../network';
import { RestClientWrapper, resultOf } from './base';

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

interface Wish {
  /** What the rider wants, where the same call means something else each time. */
  aim?: string;
  call: string;
  method: 'post' | 'delete';
  body?: object;
  /** Whether the rider pays for it at once. */
  costsMoney?: boolean;
  /** Whether the rider's subscriptions show that it has worked. */
  isDone(held: UserSubscriptionRecord[]): boolean;
}

const listHeld = async () =>
  listOf(
    await Network.get<UserSubscriptionRecord[]>('/user-subscriptions', undefined, { silentErrors: true }),
  );

/** Changes what the rider has. Nobody pays twice because an answer got lost. */
const change = ({ aim, call, method, body, costsMoney, isDone }: Wish) =>
  resultOf(
    sendChange({
      subject: 'subscription',
      wish: aim ?? [call, method, body],
      send: async (options) => (await Network.restClient(call, method, undefined, body, options)).data,
      find: async () => (isDone(await listHeld()) ? null : undefined),
      tell(failure) {
        if (!costsMoney || !isUnanswered(failure)) return explainFailure(failure);
        // Nobody knows whether the membership was paid.
        showAlert({
          title: strings('Packages.buyPendingTitle'),
          message: strings('Packages.buyPendingMessage'),
        });
      },
    }),
  );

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
        change({
          call: path`/subscriptions/buy/${code}`,
          method: 'post',
          costsMoney: true,
          isDone: (held) =>
            findCurrent(held)?.state === 'RENEWING' && findCurrent(held)?.subscription.code === code,
        }),
      invalidatesTags: ['UserSubscription'],
    }),
    /** Cancels a switch that is still to come, else the subscription itself. */
    deleteSubscription: build.mutation<unknown, Cancellation>({
      queryFn: ({ id, state }) =>
        change({
          aim: `${state === 'SWITCHING' ? 'keep' : 'end'} ${id}`,
          call: path`/user-subscriptions/${id}`,
          method: 'delete',
          isDone: (held) => held.some((one) => one.id === id && one.state !== state),
        }),
      invalidatesTags: (_answer, failure, { invalidate }) =>
        invalidate || failure ? ['UserSubscription'] : [],
    }),
    // The list is fetched anew after a failure too: an earlier switch may have been taken back for this one.
    switchSubscription: build.mutation<unknown, Switch>({
      queryFn: ({ id, ...body }) =>
        change({
          call: path`/user-subscriptions/${id}/switch`,
          method: 'post',
          body,
          costsMoney: body.switchImmediately,
          isDone(held) {
            const changed = held.find((one) => one.id === id);
            const next = body.switchImmediately ? changed?.subscription : changed?.switchingTarget;
            return next?.code === body.targetSubscriptionCode;
          },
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
