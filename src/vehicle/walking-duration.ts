import { useAppSelector } from '#/foundation/store';

/** Whole minutes on foot to the vehicle, while the map shows a way to it. */
export function useWalkingDuration() {
  const minutes = useAppSelector(({ map: { duration, getDirection, isEnabledLocation } }) => {
    const hasFailed = Object.keys(getDirection.errors ?? {}).length > 0;
    const isKnown = isEnabledLocation && getDirection.showDirection && !hasFailed && duration != null;
    return isKnown ? Math.floor(duration) : undefined;
  });
  return { minutes };
}
