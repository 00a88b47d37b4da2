import type {
  BluetoothLockData,
  Damage,
  PricingOption,
  Vehicle,
  VehicleCategory,
} from '#/foundation/records';
import { Network, type RequestOptions, repeated, silently } from '../network';
import { path, type QueryParameters } from '../network/path';
import type { Fields, Id } from './types';

export const getAllVehiclesApi = (query: QueryParameters) =>
  Network.get<Vehicle[]>('/vehicles', query, repeated);
export const getVehicleByIdApi = ({ vehicleId }: { vehicleId: Id }) =>
  Network.get<Vehicle>(path`/vehicles/${vehicleId}`);
export const getVehicleByCode = ({ vehicleCode }: { vehicleCode: string }) =>
  Network.get<Vehicle>(path`/vehicles/code/${vehicleCode}`);
/** Makes the vehicle blink or honk. */
export const locateVehicleApi = ({ vehicleId }: { vehicleId: Id }) =>
  Network.post<Fields>(path`/vehicles/${vehicleId}/locate`);
/**
 * Fetches the keys of a vehicle's lock. That mostly happens ahead, so a caller that needs them at once tells
 * the rider itself that there are none.
 */
export const generateBluetoothToken = ({ vehicleId, payloadData }: { vehicleId: Id; payloadData: Fields }) =>
  Network.post<BluetoothLockData>(
    path`/vehicles/${vehicleId}/bluetooth/generate-tokens`,
    payloadData,
    silently,
  );
export const reportDamageApi = (report: Fields & { vehicleId: Id }, options?: RequestOptions) =>
  Network.post<Damage>(path`/vehicles/${report.vehicleId}/damages`, report, options);
export const getVehicleDamagesApi = ({ vehicleId }: { vehicleId: Id }) =>
  Network.get<Damage[]>(path`/vehicles/${vehicleId}/damages`, undefined, { silentErrors: true });
/** The vehicle's damages as a rider sees them during a ride. */
export const getRentalDamagesApi = ({ rentalId }: { rentalId: Id }) =>
  Network.get<Damage[]>(path`/rentals/${rentalId}/damages`, undefined, { silentErrors: true });
export const vehiclesCategoriesApi = (query?: QueryParameters) =>
  Network.get<VehicleCategory[]>('/vehicles/categories', query, repeated);
export const getPricingOptionsApi = (query: QueryParameters) =>
  Network.get<PricingOption[]>('/on-demand-pricing-options', query);
/** @public */
export const getPricingDetailsApi = (query: QueryParameters) =>
  Network.get<Fields>('/pricing-details', query);
