import { getCurrentPosition, watchPosition } from '../../location/index.web';
import type { DevicePosition } from '../../location/types';

/**
 * Reports where the rider is now, and each place that they move to: a watch alone may stay silent until they
 * move.
 */
export function followPosition(report: (position: DevicePosition) => void) {
  let following = true;
  const tell = (position: DevicePosition) => {
    if (following) report(position);
  };
  getCurrentPosition({ enableHighAccuracy: true, timeout: 20_000, maximumAge: 60_000 }).then(tell, () => {});
  const endWatch = watchPosition(tell);
  return () => {
    following = false;
    endWatch();
  };
}
