import { useEffect, useState, useSyncExternalStore } from 'react';
import { View } from 'react-native';
import { FailureState, Loader } from '#/design';

type Screens = typeof import('./screens').screens;

let screens: Screens | undefined;
let loading: Promise<void> | undefined;
const drawn = new Set<() => void>();

/**
 * Loads the program of the screens, which browsers fetch apart from the map's and right behind it. Phones
 * have it already.
 */
function load() {
  loading ??= import('./screens').then(
    (module) => {
      screens = module.screens;
      for (const draw of drawn) draw();
    },
    (error) => {
      loading = undefined;
      throw error;
    },
  );
  return loading;
}

function subscribe(draw: () => void) {
  drawn.add(draw);
  return () => void drawn.delete(draw);
}

/** All screens but the map's; undefined until they are loaded. */
export function useScreens() {
  useEffect(() => void load().catch(() => {}), []);
  return useSyncExternalStore(subscribe, () => screens);
}

/** Stands in for a screen that was opened before its program had come. */
export function ScreenToCome() {
  const [error, setError] = useState<unknown>();
  const tryIt = () => {
    setError(undefined);
    load().catch(setError);
  };
  useEffect(tryIt, []);
  return (
    <View style={{ flex: 1, justifyContent: 'center', alignItems: 'center' }}>
      {error ? <FailureState onRetry={tryIt} /> : <Loader />}
    </View>
  );
}
