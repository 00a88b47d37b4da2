import type { RootState } from '#/foundation/store';

export { selectTenantFeatures } from '#/backend/auth/selectors';

/** The whole settings record; `profile/business` has one of the same name for the account settings alone. */
export const selectSettings = ({ auth }: RootState) => auth.settings;
export const selectBookingSettings = ({ auth }: RootState) => auth.settings.booking;
