import { getAvailableStations } from '#/bookings/actions';
import { distance, doesContainViewport } from '#/foundation/places/geometry';
import { dispatch, getState } from '#/foundation/store';
import type { LngLat, MapRegion } from '#/platform/map';
import {
  getAllVehicles,
  getPointsOfInterest,
  setInfoDialog,
  setRegionChanges,
  setRegionInfo,
} from '#/rental/actions';

/** Milliseconds after the last movement until the new region counts. */
const REST = 500;

export const closedInfoDialog = { type: '', isVisible: false, x: 0, y: 0 };

type Area = Pick<MapRegion, 'center' | 'bounds'>;

export const rememberRegion = ({ center: [longitude, latitude], bounds: { ne, sw } }: Area) =>
  dispatch(
    setRegionInfo({
      latitude,
      longitude,
      // Miles, from corner to corner.
      rad: distance(ne[1], ne[0], sw[1], sw[0]),
      viewport: { ne, sw },
    }),
  );

/** Takes over a new region, and asks once for what stands in it. */
function takeOver(region: Area) {
  const { map, bookings, auth } = getState();
  if (!map.isRegionChange) return;
  dispatch(setRegionChanges(false));
  rememberRegion(region);
  dispatch(getPointsOfInterest());
  if (map.appMode === 'FREE_FLOATING') {
    if (auth.appLoaded) dispatch(getAllVehicles());
  } else {
    const { inProgress, lastFetchedArea } = bookings.availableStations;
    if (!inProgress && !doesContainViewport(region.bounds, lastFetchedArea))
      dispatch(getAvailableStations(map.bookingFilters));
  }
  dispatch(setInfoDialog(closedInfoDialog));
}

/** The map rests late while its ground still loads, so a short rest of the camera counts as well. */
export function createRegionUpdates() {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let latest: MapRegion | undefined;
  const settle = (region = latest) => {
    clearTimeout(timer);
    latest = undefined;
    if (region) takeOver(region);
  };
  return {
    onCameraChange(region: MapRegion) {
      if (!getState().map.isRegionChange) dispatch(setRegionChanges(true));
      latest = region;
      clearTimeout(timer);
      timer = setTimeout(settle, REST);
    },
    onIdle: settle,
    /** A tap on the map ends a movement: where it came to is taken over first. */
    end() {
      settle();
      if (getState().map.isRegionChange) dispatch(setRegionChanges(false));
    },
    stop: () => clearTimeout(timer),
  };
}

const TILE = 512;

/** What a map of this size shows, before it is there to tell. */
export function estimateRegion(
  center: LngLat,
  zoom: number,
  { width, height }: { width: number; height: number },
): Area {
  const degrees = 360 / (TILE * 2 ** zoom);
  const east = (width / 2) * degrees;
  const north = (height / 2) * degrees * Math.cos((center[1] * Math.PI) / 180);
  const [longitude, latitude] = center;
  return {
    center,
    bounds: { ne: [longitude + east, latitude + north], sw: [longitude - east, latitude - north] },
  };
}
