import * as Location from 'expo-location';
import type { DevicePosition, GetCurrentPosition, WatchPosition } from './types';

export type * from './types';

const read = ({ coords, timestamp }: Location.LocationObject): DevicePosition => ({
  latitude: coords.latitude,
  longitude: coords.longitude,
  accuracy: coords.accuracy,
  heading: coords.heading,
  timestamp,
});

/** Whether the system may still offer to switch positioning on; once in a run is enough. */
let mayShowUserSettingsDialog = true;

export const getCurrentPosition: GetCurrentPosition = async ({ enableHighAccuracy, timeout, maximumAge }) => {
  const known = await Location.getLastKnownPositionAsync({ maxAge: maximumAge });
  if (known) return read(known);
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('The device found no position in time')), timeout);
  });
  const found = Location.getCurrentPositionAsync({
    accuracy: enableHighAccuracy ? Location.Accuracy.High : Location.Accuracy.Balanced,
    mayShowUserSettingsDialog,
  });
  mayShowUserSettingsDialog = false;
  try {
    return read(await Promise.race([found, tooLate]));
  } finally {
    clearTimeout(timer);
  }
};

export const watchPosition: WatchPosition = (report) => {
  let ended = false;
  const subscription = Location.watchPositionAsync(
    { accuracy: Location.Accuracy.High, distanceInterval: 5 },
    (position) => {
      if (!ended) report(read(position));
    },
  );
  subscription.catch((error) => console.warn('The position can not be followed', error));
  return () => {
    ended = true;
    subscription.then((started) => started.remove()).catch(() => {});
  };
};
