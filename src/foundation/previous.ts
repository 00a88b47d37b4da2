import { useEffect, useRef } from 'react';

/** What the value was when the caller was drawn last; nothing the first time. */
export function usePrevious<Value>(value: Value): Value | undefined {
  const previous = useRef<Value>(undefined);
  useEffect(() => {
    previous.current = value;
  }, [value]);
  return previous.current;
}
