import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import type { DevicePosition, GetCurrentPosition, WatchPosition } from './types';

export type * from './types';

const read = ({ coords, timestamp }: GeolocationPosition): DevicePosition => ({
  latitude: coords.latitude,
  longitude: coords.longitude,
  accuracy: coords.accuracy,
  heading: coords.heading,
  timestamp,
});

export const getCurrentPosition: GetCurrentPosition = async (options) => {
  const { position } = handles;
  if (position && position !== 'none') return position;
  if (position === 'none' || !hasPage) throw new Error('The device found no position');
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
  const watch = navigator.geolocation.watchPosition(
    (found) => report(read(found)),
    () => {},
    { enableHighAccuracy: true },
  );
  return () => navigator.geolocation.clearWatch(watch);
};
