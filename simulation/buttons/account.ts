import { secrets } from '../../sandbox/secrets';
import { type Button, forRiders, oneOf } from './button';

const names = ['demo', 'riding', 'holding', 'business', 'owing', 'member'];

export const account = {
  'sign in': ({ state, app }, pick) => {
    const { isAuthorized, appLoaded, inProgress } = state().auth;
    if (isAuthorized || !appLoaded || inProgress) return undefined;
    const email = `${oneOf(names, pick)}@fernwick.example`;
    return app().auth.loginUser({ email, password: secrets.demoPassword });
  },
  'accept the new terms': forRiders(({ state, app }) => {
    const { pending } = state().termsRefusal;
    if (!pending?.locator) return undefined;
    const { getBranchTerms, acceptBranchTerms } = app().TermsService.endpoints;
    return async (dispatch) => {
      dispatch(app().termsRefusalHandled());
      const { data } = await dispatch(
        getBranchTerms.initiate(pending.locator ?? {}, { forceRefetch: true, subscribe: false }),
      );
      const { branchId, termsAndConditions } = data ?? {};
      if (!branchId || !termsAndConditions?.id) return;
      await dispatch(acceptBranchTerms.initiate({ branchId, termsAndConditionsId: termsAndConditions.id }));
    };
  }),
  'move to another street': forRiders(({ state, app }, pick) => {
    if (state().auth.getCustomer.inProgress) return undefined;
    return app().auth.editCustomerWithoutRedirection({
      street: `Street ${pick} of ${state().auth.getCustomer.customer.id}`,
    });
  }),
  'sign out': forRiders(({ app }) => app().auth.logoutUser()),
} satisfies Record<string, Button>;
