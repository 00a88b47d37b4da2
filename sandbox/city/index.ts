import { Hono } from 'hono';
import { mapService, routeService } from './services';

/**
 * Fernwick, an invented town on an island in the open sea: its map, its addresses, its streets to walk and
 * drive, and the kerbs, racks and areas that an operator works with. It is the same at every start.
 */
export {
  addressOf,
  type CityPlace,
  cityAreas,
  cityCenter,
  cityChargers,
  cityPlaces,
  cityStations,
  distanceBetween,
  type ParkedVehicle,
  parkVehicles,
} from './life';

/** The outside services that the app knows by address: the map platform and the route planner. */
export function cityRoutes() {
  const routes = new Hono();
  routes.route('/map', mapService());
  routes.route('/routes', routeService());
  return routes;
}
