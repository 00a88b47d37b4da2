const listeners = new Set<() => void>();

/** For who waits until the rider's hands are off the map and what lies over it. */
export function subscribeTouches(listener: () => void) {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

const tell = () => {
  for (const listener of listeners) listener();
};

/** What the map's frame listens to; it takes no touch from anybody. */
export const touchHandlers = { onTouchStart: tell, onTouchMove: tell, onTouchEnd: tell, onTouchCancel: tell };
