import { useCallback, useRef } from 'react';

/**
 * Runs a task and drops what is tapped until it has ended. A busy button comes too late for that: it is drawn
 * after the second tap. A task that fails has told the rider itself.
 */
export function useOneAtATime() {
  const isBusy = useRef(false);
  return useCallback(async (task: () => unknown) => {
    if (isBusy.current) return;
    isBusy.current = true;
    try {
      await task();
    } catch {
    } finally {
      isBusy.current = false;
    }
  }, []);
}
