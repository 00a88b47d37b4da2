import { useCallback, useContext } from 'react';
import { useSelectedVehicle } from '#/backend/queries';
import { BUSINESS, BUSINESS_TYPE, INSURANCE } from '#/foundation/constants';
import type { RentalType, Vehicle } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { ShownVehicleContext, useDeepLinkRef, useMapActions } from '#/map/sheets';
import { selectBusiness, selectBusinessMembership } from '#/profile/business/selectors';
import type { RentalRequestPayload } from '#/rental/actions';

interface Subject {
  /** The vehicle. One that was found by its code is marked, and the request names that code. */
  vehicle?: Partial<Vehicle> | null;
  vehicleId?: number;
}

interface Context extends Subject {
  latitude?: number | null;
  longitude?: number | null;
  business?: { code?: string } | null;
  businessMembership?: { code?: string } | false | null;
  selectedBalance?: unknown;
  deepLinkRef?: string | null;
}

interface Options {
  startRentalState: RentalRequestPayload['startRentalState'];
  withInsurance?: boolean;
  /** Who pays, where the rider was asked. Otherwise the choice in the sheet counts. */
  accountType?: RentalType;
}

/** The request for a hold or a ride. What isn't known is left out. */
export const constructRentalRequestPayload =
  ({
    latitude,
    longitude,
    business,
    businessMembership,
    selectedBalance,
    deepLinkRef,
    vehicle,
    vehicleId,
  }: Context) =>
  ({ startRentalState, withInsurance, accountType }: Options): RentalRequestPayload => {
    const isBusiness = accountType ? accountType === BUSINESS_TYPE : selectedBalance === BUSINESS;
    const groupCode = (businessMembership || undefined)?.code || business?.code;
    const { pricingOption, codeScanned, code } = vehicle ?? {};
    return {
      startRentalState,
      ...(latitude != null &&
        longitude != null && { positionOfUser: { type: 'Point', coordinates: [longitude, latitude] } }),
      ...(isBusiness ? groupCode && { userGroupCode: groupCode } : { userGroupCode: null }),
      type: isBusiness ? 'BUSINESS' : 'PERSONAL',
      ...(pricingOption && { priceSettingId: pricingOption.priceSettingId }),
      ...(deepLinkRef && { ref: deepLinkRef }),
      ...(withInsurance && { additions: [INSURANCE] }),
      ...(codeScanned ? { vehicleCode: code } : { vehicleId }),
    };
  };

/** Builds the request at the moment that it is sent, with where the rider is then. */
export function useRentalRequestPayloadBuilder() {
  const selectedBalance = useAppSelector(({ payment }) => payment.selectedBalance);
  const business = useAppSelector(selectBusiness);
  const businessMembership = useAppSelector(selectBusinessMembership);
  const { deepLinkRef } = useDeepLinkRef();
  const map = useMapActions();
  return useCallback(
    ({ vehicle, vehicleId, ...options }: Subject & Options) =>
      constructRentalRequestPayload({
        ...map.getUserCoordinates(),
        business,
        businessMembership,
        selectedBalance,
        deepLinkRef,
        vehicle,
        vehicleId,
      })(options),
    [selectedBalance, business, businessMembership, deepLinkRef, map],
  );
}

export function useRentalRequestPayload({ vehicleId }: { vehicleId?: number }) {
  const build = useRentalRequestPayloadBuilder();
  const { currentData: vehicle } = useSelectedVehicle(vehicleId);
  // Only the older sheets rent a scanned vehicle by its code.
  const isScanned = useContext(ShownVehicleContext)?.codeScanned;
  return useCallback(
    (options: Options) =>
      build({ vehicle: isScanned ? { ...vehicle, codeScanned: true } : vehicle, vehicleId, ...options }),
    [build, vehicle, vehicleId, isScanned],
  );
}
