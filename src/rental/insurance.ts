import { createSelector } from '@reduxjs/toolkit';
import { askingOnce, RentalService, VehicleService } from '#/backend/queries';
import { INSURANCE } from '#/foundation/constants';
import type { RentalAddition, Vehicle } from '#/foundation/records';
import { dispatch, getState, type RootState } from '#/foundation/store';
import { inTime } from '#/foundation/values';
import { PATIENCE } from '#/foundation/workflow/guide';

const selectRentalAdditions = ({ map }: RootState) => map.getRentalAdditions;
const offersInsurance = ({ inProgress, additions }: { inProgress: boolean; additions?: RentalAddition[] }) =>
  !inProgress && Boolean(additions?.some(({ code }) => code === INSURANCE));

/** The rider is insured on every ride. */
export const selectInsurance = ({ auth }: RootState) =>
  Boolean(auth.getCustomer.customer?.customProperties?.insurance);
/** Whether the latest answer had insurance, whoever asked. A ride goes by its own vehicle: `findInsurance`. */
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

/** A vehicle by its id, or by the code that stands on it. */
interface Named {
  vehicleId?: number;
  vehicleCode?: string;
}

/** What the rider's rides, the sheets and the map know of a vehicle. */
function findKnown({ vehicleId, vehicleCode }: Named) {
  const { allRentals, selectedSharingVehicle, getAllVehicles } = getState().map;
  const ridden = allRentals.map(({ branchId, vehicle }) => ({ branchId, ...vehicle }));
  return [...ridden, selectedSharingVehicle, ...getAllVehicles.vehicles].find(
    ({ id, code, branchId, categoryId }: Partial<Vehicle>) =>
      branchId && categoryId && (vehicleCode ? code === vehicleCode : id === vehicleId),
  );
}

async function findVehicle(named: Named) {
  const known = findKnown(named);
  if (known) return known;
  const { vehicleId, vehicleCode: code } = named;
  const { getVehicleByCode, getSelectedVehicle } = VehicleService.endpoints;
  if (code) return (await dispatch(getVehicleByCode.initiate({ code, silentErrors: true }, askingOnce))).data;
  return vehicleId && (await dispatch(getSelectedVehicle.initiate({ vehicleId }, askingOnce))).data;
}

async function askForInsurance(named: Named) {
  const { branchId, categoryId: vehicleCategoryId } = (await findVehicle(named)) || {};
  if (!branchId || !vehicleCategoryId) return undefined;
  const { initiate } = RentalService.endpoints.getRentalAdditions;
  const ask = () => dispatch(initiate({ branchId, vehicleCategoryId }, askingOnce));
  const first = await ask();
  // Nobody would notice a ride without insurance before there is damage.
  const { data } = first.isError ? await ask() : first;
  return data?.find(({ code }) => code === INSURANCE);
}

/** The insurance that the operator offers with this vehicle. Without an answer there is none, and the ride begins. */
export const findInsurance = (named: Named): Promise<RentalAddition | undefined> =>
  inTime(askForInsurance(named), PATIENCE.look, () => new Error('No answer in time')).catch(() => undefined);
