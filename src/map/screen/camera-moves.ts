import type { RefObject } from 'react';
import { Dimensions } from 'react-native';
import { selectMapSettings } from '#/backend/auth/selectors';
import { getState } from '#/foundation/store';
import { delay } from '#/foundation/values';
import type { CameraHandle, LngLat, MapHandle } from '#/platform/map';
import { isRental } from '#/rental/ride-records';
import { type MapActions, previewHeight } from '../sheets';

const DURATION = 800;
const NORMAL_ZOOM = 16;
/** Degrees of latitude by which a place stands above the middle, clear of the sheet below it. */
const SHIFT = 0.0018;

export const usualZoom = () =>
  Math.trunc(Number(selectMapSettings(getState()).mapDefaultZoomLvl)) || NORMAL_ZOOM;

/** The camera, or nothing when the map doesn't come up in time. */
export async function waitForCamera(camera: RefObject<CameraHandle | null>, limit = 3000, pause = 500) {
  for (let waited = 0; !camera.current && waited < limit; waited += pause) await delay(pause);
  return camera.current;
}

/** A map that is near enough keeps its zoom and moves without a shift, so that riders know where they are. */
export const createCameraMoves =
  (
    map: RefObject<MapHandle | null>,
    cameraRef: RefObject<CameraHandle | null>,
  ): MapActions['moveToLocation'] =>
  async (latitude, longitude, shiftSouth = false, onlyWhenZoomedOut = false, zoomLevel, shift = SHIFT) => {
    const camera = await waitForCamera(cameraRef);
    if (!camera) return;
    const zoom = (await map.current?.getZoom()) ?? 0;
    const comesNearer = Boolean(zoomLevel) || !zoom || (onlyWhenZoomedOut && zoom < usualZoom());
    // Without this shift, riders would stand at the edge of their ride's sheet, behind the buttons on it.
    const aboveRide = (at: number) => (isRental(getState().map.rental) ? shiftAboveSheet(latitude, at) : 0);
    if (!comesNearer) {
      camera.moveTo([longitude, latitude - aboveRide(zoom)], DURATION);
      return;
    }
    const nearer = zoomLevel || usualZoom();
    const center: LngLat = [longitude, latitude - (shiftSouth ? shift : aboveRide(nearer))];
    camera.setCamera({ center, zoom: nearer, duration: DURATION });
  };

/** Degrees of latitude in one point of the screen. The whole world is 512 points wide at zoom 0. */
const degreesPerPoint = (latitude: number, zoom: number) =>
  (360 * Math.cos((latitude * Math.PI) / 180)) / (512 * 2 ** zoom);

const TOP_BAR = 100;
const PIN = 40;

/** Points that a sheet takes at most of a screen of that height. */
type SheetHeight = (screenHeight: number) => number;

const screenHeight = () => Dimensions.get('window').height;

/** Whether something that the rider sees on the map would stand behind its own sheet. */
export async function isBehindSheet(
  map: RefObject<MapHandle | null>,
  latitude: number,
  sheetHeight: SheetHeight = previewHeight,
) {
  const [zoom, center] = await Promise.all([map.current?.getZoom(), map.current?.getCenter()]);
  if (zoom === undefined || !center) return false;
  const height = screenHeight();
  const y = height / 2 + (center[1] - latitude) / degreesPerPoint(latitude, zoom);
  return y > height - sheetHeight(height) - PIN / 4;
}

/** Degrees of latitude between the middle of the screen and that of what a sheet leaves of the map. */
function shiftAboveSheet(latitude: number, zoom: number, sheetHeight: SheetHeight = previewHeight) {
  const height = screenHeight();
  const y = (TOP_BAR + height - sheetHeight(height) + PIN) / 2;
  return (height / 2 - y) * degreesPerPoint(latitude, zoom);
}

/** Shows what was chosen in the middle of what its sheet leaves of the map. */
export const moveAboveSheet = (
  moveToLocation: MapActions['moveToLocation'],
  [longitude, latitude]: LngLat,
  zoom: number,
  sheetHeight?: SheetHeight,
) => moveToLocation(latitude, longitude, true, true, zoom, shiftAboveSheet(latitude, zoom, sheetHeight));
