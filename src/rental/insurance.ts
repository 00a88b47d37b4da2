import { createSelector } from '@reduxjs/toolkit';
import { INSURANCE } from '#/foundation/constants';
import type { RentalAddition } from '#/foundation/records';
import type { RootState } from '#/foundation/store';

const selectRentalAdditions = ({ map }: RootState) => map.getRentalAdditions;
const offersInsurance = ({ inProgress, additions }: { inProgress: boolean; additions?: RentalAddition[] }) =>
  !inProgress && Boolean(additions?.some(({ code }) => code === INSURANCE));

/** The rider is insured on every ride. */
export const selectInsurance = ({ auth }: RootState) =>
  Boolean(auth.getCustomer.customer?.customProperties?.insurance);
/** Whether insurance can be taken with the vehicle that was looked at last. */
export const selectAdditionsInsurance = createSelector([selectRentalAdditions], offersInsurance);
export const selectIsInsuranceActiveSettings = ({ auth }: RootState) =>
  auth.settings['additions.insurance']?.active;
/** @public */
export const selectInsuranceButtonWidth = ({ auth }: RootState) =>
  auth.settings['additions.insurance']?.insuranceButtonWidth;
/** Whether there is insurance to offer: the operator insures, the vehicle allows it, the rider has none yet. */
export const isActiveInsurance = (state: RootState) =>
  Boolean(selectIsInsuranceActiveSettings(state)) &&
  selectAdditionsInsurance(state) &&
  !selectInsurance(state);
