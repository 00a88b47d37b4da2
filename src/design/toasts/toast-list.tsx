/*
 * Lays the store's toasts over the page and dismisses each when its time is up. The same list
 * feeds the timers and the depths that stack the toasts. A timer merely marks a toast as no longer
 * visible; the toast takes itself out of the store once it has faded.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { now } from '#/foundation/dates/clock';
import { isScreenReaderOn, subscribeScreenReader } from '#/platform/accessibility';
import { Overlay } from '#/platform/overlay';
import { StyleSheet, useStyles } from '../style-sheet';
import { dismissToast, type ToastPosition, type ToastRecord, useToasts } from './store';
import { Toast } from './toast';

/** How many newer ones lie on each toast. One that fades away pushes nothing back. */
export function calculateDepths(toasts: ToastRecord[], listPosition: ToastPosition) {
  // Walks from the newest toast to the oldest with a count for each edge, so a toast gets the
  // number of visible ones added after it.
  const newer = { top: 0, bottom: 0 };
  return toasts.reduceRight<Record<string, number>>((depths, { id, position = listPosition, visible }) => {
    depths[id] = newer[position];
    if (visible) newer[position] += 1;
    return depths;
  }, {});
}

/** Whether a screen reader runs; undefined until the phone has answered. */
function useScreenReaderEnabled() {
  const [isEnabled, setIsEnabled] = useState<boolean>();
  useEffect(() => {
    let isGone = false;
    isScreenReaderOn().then((answer) => {
      // The answer can come after the list has gone, and then sets nothing.
      if (!isGone) setIsEnabled(answer);
    });
    const stop = subscribeScreenReader(setIsEnabled);
    return () => {
      isGone = true;
      stop();
    };
  }, []);
  return isEnabled;
}

interface Props {
  timeout: number;
  position: ToastPosition;
}

export function ToastList({ timeout, position }: Props) {
  const styles = useStyles(sheet);
  const toasts = useToasts();
  // With a screen reader no timer closes a toast: hearing one takes longer than any timer gives.
  const autoDismiss = useScreenReaderEnabled() === false;

  useEffect(() => {
    if (!autoDismiss) return;
    const timers = toasts.flatMap(({ id, visible, duration = timeout, createdAt }) => {
      if (!visible || duration === 'forever') return [];
      // Each change of the list sets the timers anew, so the time already spent is taken off: 1999
      // ms into 5000, a toast gets 3001 more. An overdue one goes at once.
      const left = duration - (now() - createdAt);
      return setTimeout(dismissToast, Math.max(0, left), id);
    });
    return () => timers.forEach(clearTimeout);
  }, [toasts, timeout, autoDismiss]);

  if (!toasts.length) return null;
  const depths = calculateDepths(toasts, position);
  return (
    <Overlay>
      <View pointerEvents="box-none" style={styles.layer}>
        {toasts.map((toast) => (
          <Toast
            key={toast.id}
            item={toast}
            depth={depths[toast.id] ?? 0}
            position={position}
            defaultDuration={timeout}
            autoDismiss={autoDismiss}
          />
        ))}
      </View>
    </Overlay>
  );
}

const sheet = StyleSheet.create(({ zIndex }) => ({
  layer: { ...StyleSheet.absoluteFillObject, zIndex: zIndex.highest },
}));
