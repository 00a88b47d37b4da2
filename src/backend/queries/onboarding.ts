/*
 * Fetches the rider's open onboarding steps into a cache of its own, from which plain selectors
 * tell what is still pending. Skipping a step only tells the backend: the mutation invalidates
 * nothing, so the cached list stays as it is until it is fetched again.
 */
import { createApi } from '@reduxjs/toolkit/query/react';
import type { OnboardingStep } from '#/foundation/records';
import { getState, type RootState } from '#/foundation/store';
import { unasked } from '../network';
import { RestClientWrapper } from './base';

declare module '#/foundation/store' {
  interface RootState {
    onboarding: ReturnType<typeof OnboardingService.reducer>;
  }
}

export const NEXT_STEP_REQUEST = {
  url: '/onboarding/next-step',
  requestParams: { method: 'get', ...unasked },
  isList: true,
};

export const OnboardingService = createApi({
  reducerPath: 'onboarding',
  baseQuery: RestClientWrapper,
  endpoints: (build) => ({
    /**
     * All open steps, in order. They are kept until the rider signs out, since every screen asks for them.
     */
    getNextStep: build.query<OnboardingStep[], void>({
      query: () => NEXT_STEP_REQUEST,
      keepUnusedDataFor: Number.POSITIVE_INFINITY,
    }),
    skipStep: build.mutation<unknown, string>({
      query: (step) => ({ url: '/onboarding/skip', requestParams: { method: 'post', params: { step } } }),
    }),
  }),
});

export const { useGetNextStepQuery, useSkipStepMutation } = OnboardingService;

/**
 * One shared array for the time before the first answer; a new `[]` on each call would look like a
 * change to `useSelector` and render again.
 */
const noSteps: OnboardingStep[] = [];
export const selectOnboardingSteps = (state: RootState) =>
  OnboardingService.endpoints.getNextStep.select()(state).data ?? noSteps;

/**
 * Matches by prefix: `profile_address` is pending for `profile_`, not for `payment_`. Before the
 * first answer nothing is pending.
 */
const isPending = (subject: string) => (state: RootState) =>
  selectOnboardingSteps(state).some(({ type }) => type.startsWith(subject));
export const selectHasProfileStepsPending = isPending('profile_');
export const selectHasPaymentStepsPending = isPending('payment_');
/** Whether the rider still owes the operator something of their profile. */
export const isProfileIncomplete = () => selectHasProfileStepsPending(getState());
