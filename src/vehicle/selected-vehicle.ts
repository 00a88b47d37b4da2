import { skipToken } from '@reduxjs/toolkit/query';
import { useGetSelectedVehicleQuery } from '#/backend/queries';

/** Seconds for which all who show the vehicle share one answer. */
const FRESH = 5;

/** The vehicle that the rider looks at, with its rates and the one in force. */
export const useSelectedVehicle = (vehicleId?: number | null) =>
  useGetSelectedVehicleQuery(vehicleId == null ? skipToken : { vehicleId }, {
    refetchOnMountOrArgChange: FRESH,
  });
