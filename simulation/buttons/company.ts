import { type Button, forRiders } from './button';

export const company = {
  'join a company': forRiders(({ state, app }) => {
    if (state().business.joinBusiness.inProgress) return undefined;
    return app().business.joinBusiness({ code: 'WHEEL1', navigateToWallet: () => {} });
  }),
  'leave the company': forRiders(({ state, app }) => {
    const [membership] = state().business.getAllBusinesses.memberships;
    return membership?.code ? app().business.leaveBusiness({ code: membership.code }) : undefined;
  }),
  'register my company': forRiders(({ state, app }) => {
    const { createBusiness, getAllBusinesses } = state().business;
    if (createBusiness.inProgress || getAllBusinesses.businesses.length) return undefined;
    return app().business.createBusiness({ email: 'office@company.example' });
  }),
  'close my company': forRiders(({ state, app }) => {
    const { deleteBusiness, getAllBusinesses } = state().business;
    const [own] = getAllBusinesses.businesses;
    return own && !deleteBusiness.inProgress && app().business.deleteBusiness({ id: own.id });
  }),
} satisfies Record<string, Button>;
