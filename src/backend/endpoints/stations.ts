import type {
  DockingStation,
  OCPIStation,
  PointCategory,
  PointOfInterest,
  Radar,
} from '#/foundation/records';
import { Network, type RequestOptions, repeated, unasked } from '../network';
import { SMART_STATIONS } from '../network/addresses';
import { path, type QueryParameters } from '../network/path';
import type { Fields, Id } from './types';

export { SMART_STATIONS };
export const DOCKING_STATIONS = '/physical-stations';

/** All docking stations. The map asks again and again, so a failure stays quiet. */
export const getDockingStationsApi = () =>
  Network.get<DockingStation[]>(DOCKING_STATIONS, undefined, unasked);
/** @public */
export const getDockingStationByIdApi = (stationId: Id) =>
  Network.get<DockingStation>(DOCKING_STATIONS + path`/${stationId}`);
export const getDockingStationsVehicleStatusApi = (vehicleId: Id) =>
  Network.get<{ homeStationId?: number; [member: string]: unknown }>(
    DOCKING_STATIONS + path`/vehicles/${vehicleId}`,
  );

export const getSmartStationCategoriesApi = () =>
  Network.get<PointCategory[]>(`${SMART_STATIONS}/categories`, undefined, repeated);
export const getPointsOfInterestApi = (query: QueryParameters) =>
  Network.get<PointOfInterest[]>(
    `${SMART_STATIONS}/pois`,
    { app: true, enabled: true, 'category.enabled': true, ...query },
    repeated,
  );
export const getOCPIStationsApi = (query: QueryParameters) =>
  Network.get<OCPIStation[]>(
    `${SMART_STATIONS}/stations`,
    { stationType: 'OCPI', rad: 5000, size: 200, ...query },
    repeated,
  );
/**
 * A charging station. The app asks for it again and again, and a failure would tell the rider the same each
 * time.
 */
export const getOCPIStationByIdApi = ({ id }: { id: Id }) =>
  Network.restClient<OCPIStation>(SMART_STATIONS + path`/stations/${id}`, 'get', undefined, undefined, {
    silentErrors: true,
  });

export const getActiveRadarApi = () => Network.get<Radar[]>('/radars', undefined, unasked);
export const postRadarDataApi = (radar: Fields, options?: RequestOptions) =>
  Network.post<Radar>('/radars', radar, options);
export const patchRadarDataApi = ({ id, ...changes }: Fields & { id: Id }) =>
  Network.patch<Radar>(path`/radars/${id}`, changes);
export const deleteRadarApi = ({ id, ...options }: { id: Id } & RequestOptions) =>
  Network.delete<Fields>(path`/radars/${id}`, undefined, options);
