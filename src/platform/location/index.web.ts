import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import type { DevicePosition, GetCurrentPosition, WatchPosition } from './types';

export type * from './types';

let newest: DevicePosition | null = null;
let watches = 0;

function read({ coords, timestamp }: GeolocationPosition): DevicePosition {
  const { latitude, longitude, accuracy, heading } = coords;
  newest = { latitude, longitude, accuracy, heading, timestamp };
  return newest;
}

export const getCurrentPosition: GetCurrentPosition = async (options) => {
  const { position } = handles;
  if (position && position !== 'none') return position;
  if (position === 'none' || !hasPage) throw new Error('The device found no position');
  // While a watch runs, browsers answer only once the device has moved. Until then its newest position holds.
  if (watches > 0 && newest) return newest;
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      (found) => resolve(read(found)),
      (error) => reject(new Error(error.message || 'The device found no position')),
      options,
    );
  });
};

export const watchPosition: WatchPosition = (report) => {
  if (handles.position && handles.position !== 'none') report(handles.position);
  if (handles.position || !hasPage) return () => {};
  watches += 1;
  const watch = navigator.geolocation.watchPosition(
    (found) => report(read(found)),
    () => {},
    { enableHighAccuracy: true },
  );
  return () => {
    watches -= 1;
    navigator.geolocation.clearWatch(watch);
  };
};
