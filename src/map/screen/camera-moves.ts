import type { RefObject } from 'react';
import { selectMapSettings } from '#/backend/auth/selectors';
import { getState } from '#/foundation/store';
import { delay } from '#/foundation/values';
import type { CameraHandle, LngLat, MapHandle } from '#/platform/map';
import type { MapActions } from '../sheets';

const DURATION = 800;
const NORMAL_ZOOM = 16;
/** Degrees of latitude by which a place stands above the middle, clear of the sheet below it. */
const SHIFT = 0.0018;

export const usualZoom = () =>
  Math.trunc(Number(selectMapSettings(getState()).mapDefaultZoomLvl)) || NORMAL_ZOOM;

/** Nothing when the map doesn't come up in time. */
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
    if (!comesNearer) {
      camera.moveTo([longitude, latitude], DURATION);
      return;
    }
    const center: LngLat = [longitude, latitude - (shiftSouth ? shift : 0)];
    camera.setCamera({ center, zoom: zoomLevel || usualZoom(), duration: DURATION });
  };
