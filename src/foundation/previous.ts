import { useEffect, useRef } from 'react';

/** The value at the caller's last drawing; undefined the first time. */
export function usePrevious<Value>(value: Value): Value | undefined {
  const previous = useRef<Value>(undefined);
  useEffect(() => {
    previous.current = value;
  }, [value]);
  return previous.current;
}
