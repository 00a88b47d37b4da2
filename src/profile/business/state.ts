import { createAction, createReducer, isAnyOf } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import type { BusinessGroup, BusinessJoinRequest } from '#/foundation/records';
import { failureAction, idle, idleRequest, type RequestState, trackRequest } from '#/foundation/state/slice';

declare module '#/foundation/store' {
  interface RootState {
    business: BusinessState;
  }
}

/** The companies that have to do with the rider. In each list the first entry is the one that counts. */
export interface BusinessAccounts {
  /** The accounts that the rider manages. */
  businesses: BusinessGroup[];
  /** The accounts that the rider belongs to. */
  memberships: BusinessGroup[];
  /** The accounts that the rider has asked to join. */
  requests: BusinessJoinRequest[];
}

export const getAllBusinesses = createAction('[BUSINESS] get all businesses');
export const getAllBusinessesSuccess = createAction<BusinessAccounts>(
  '[BUSINESS] get all businesses success',
);
export const getAllBusinessesFail = failureAction('[BUSINESS] get all businesses fail');
export const createBusiness = createAction<{ email: string }>('[BUSINESS] create business');
export const createBusinessSuccess = createAction<BusinessGroup>('[BUSINESS] create business success');
export const createBusinessFail = failureAction('[BUSINESS] create business fail');
/** Makes the app forget the account; the operator isn't told. */
export const cancelBusiness = createAction('[BUSINESS] cancel business');
export const cancelBusinessSuccess = createAction('[BUSINESS] cancel business success');
export const cancelBusinessFail = failureAction('[BUSINESS] cancel business fail');
export const joinBusiness = createAction<{ code: string; navigateToWallet: () => void }>(
  '[BUSINESS] join business',
);
export const joinBusinessSuccess = createAction('[BUSINESS] join business success');
export const joinBusinessFail = failureAction('[BUSINESS] join business fail');
export const leaveBusiness = createAction<{ code: string; showAlert?: boolean }>('[BUSINESS] leave business');
export const leaveBusinessFail = failureAction('[BUSINESS] leave business fail');
export const deleteBusiness = createAction<{ id: number }>('[BUSINESS] delete business');
export const deleteBusinessSuccess = createAction('[BUSINESS] delete business success');
export const deleteBusinessFail = failureAction('[BUSINESS] delete business fail');

/** Starts the loop that offers others' requests to join the rider's own account. */
export const scheduleGetBusinessRequests = createAction('GET_BUSINESS_REQUESTS_EVERY_30_SEC');
/**
 * Answers a request to join. Whoever sends this has asked the rider first: links with such an answer can come from
 * anybody.
 */
export const updateBusinessRequestState = createAction<{
  groupId: number;
  requestId: number;
  state: 'APPROVED' | 'REJECTED';
}>('UPDATE_BUSINESS_REQUEST_STATE');
export const updateBusinessRequestStateFail = failureAction('UPDATE_BUSINESS_REQUEST_STATE FAIL');

interface BusinessState {
  /** `isKnown` holds from the first answer on, even if that was a failure. */
  getAllBusinesses: BusinessAccounts & RequestState<never, never> & { isKnown: boolean };
  createBusiness: RequestState<'business', Partial<BusinessGroup>>;
  joinBusiness: RequestState<never, never>;
  deleteBusiness: RequestState<never, never>;
}
const initial: BusinessState = {
  getAllBusinesses: { businesses: [], memberships: [], requests: [], isKnown: false, ...idleRequest },
  createBusiness: idle('business', {}),
  joinBusiness: idleRequest,
  deleteBusiness: idleRequest,
};

export const businessReducer = createReducer(initial, (builder) => {
  trackRequest(
    builder,
    [getAllBusinesses, getAllBusinessesSuccess, getAllBusinessesFail],
    (state) => state.getAllBusinesses,
    (state, accounts: BusinessAccounts) => {
      Object.assign(state.getAllBusinesses, accounts);
    },
  );
  trackRequest(
    builder,
    [createBusiness, createBusinessSuccess, createBusinessFail],
    (state) => state.createBusiness,
    (state, business: BusinessGroup) => {
      state.createBusiness.business = business;
      state.getAllBusinesses.businesses = [business];
    },
  );
  trackRequest(
    builder,
    [joinBusiness, joinBusinessSuccess, joinBusinessFail],
    (state) => state.joinBusiness,
    undefined,
    {
      begin: (state) => {
        state.joinBusiness.errors = {};
      },
    },
  );
  trackRequest(
    builder,
    [deleteBusiness, deleteBusinessSuccess, deleteBusinessFail],
    (state) => state.deleteBusiness,
    (state) => {
      state.getAllBusinesses.businesses = [];
    },
  );
  builder
    // What is forgotten is still known: whoever waits to hear of companies would wait for ever.
    .addCase(cancelBusinessSuccess, ({ getAllBusinesses: { isKnown } }) => ({
      ...initial,
      getAllBusinesses: { ...initial.getAllBusinesses, isKnown },
    }))
    .addCase(logoutUser, () => initial);
  builder.addMatcher(isAnyOf(getAllBusinessesSuccess, getAllBusinessesFail), (state) => {
    state.getAllBusinesses.isKnown = true;
  });
});
