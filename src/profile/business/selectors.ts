import { REQUESTED } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';

/** The account that the rider manages. */
export const selectBusiness = ({ business }: RootState) => business.getAllBusinesses.businesses[0];
export const selectBusinessMembership = ({ business }: RootState) =>
  business.getAllBusinesses.memberships[0] ?? false;
export const selectBusinessRequest = ({ business }: RootState) =>
  business.getAllBusinesses.requests.find(({ state }) => state === REQUESTED) ?? false;
/** @public */
export const selectIsUserInBusiness = ({ business }: RootState) =>
  business.getAllBusinesses.memberships.length > 0;

const noAccounts = { businessAccounts: { active: false }, subscriptions: { active: false } };
/** Whether a company can pay: the operator lets companies do so, and the rider belongs to one. */
export const selectHasBusinessAccount = (state: RootState) =>
  Boolean(state.auth.settings['user.accounts']?.businessAccounts?.active) &&
  Boolean(selectBusiness(state) || selectBusinessMembership(state));
/** Which accounts the operator offers beside the personal one. */
export const selectSettings = ({ auth }: RootState) =>
  auth.settings ? (auth.settings['user.accounts'] ?? noAccounts) : false;
