import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useRef } from 'react';
import { subscribeBackButton } from '#/platform/back-button';

/** Sets what the phone's "back" does while the calling screen is in front. It does nothing else then. */
export function useBackButton(goBack: () => void) {
  const latest = useRef(goBack);
  useEffect(() => {
    latest.current = goBack;
  });
  useFocusEffect(
    useCallback(
      () =>
        subscribeBackButton(() => {
          latest.current();
          return true;
        }),
      [],
    ),
  );
}
