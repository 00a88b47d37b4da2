import { StackRouter } from '@react-navigation/native';
import { type PropsWithChildren, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { SheetNavigationContext, SheetStackContext } from './context';
import { createSheetNavigation } from './navigation';
import { buildSheetReducer, type SheetAction } from './reducer';
import type { SheetRoute, SheetStackState } from './routes';
import type { SheetScreen } from './rules';

type Params = Record<string, unknown>;

function readRules(screens: SheetScreen[]) {
  const ruleOf = (name: SheetRoute) => screens.find((screen) => screen.name === name);
  const presentationOf = (name: SheetRoute) => ruleOf(name)?.presentation ?? 'stacked';
  const applyParse = (name: SheetRoute, params?: object) => {
    const parse = ruleOf(name)?.parseParams;
    return parse ? parse(params as Params) : params;
  };
  const staysInFront = (name: SheetRoute) => ruleOf(name)?.staysInFront === true;
  const routerConfig = {
    routeNames: screens.map(({ name }) => name),
    routeParamList: {},
    routeGetIdList: {},
  };
  const reduce = buildSheetReducer({
    applyParse,
    presentationOf,
    staysInFront,
    router: StackRouter({}),
    routerConfig,
  });
  return { presentationOf, reduce };
}

/** Each listener runs once, when the sheets that are left have been drawn. */
function useClosedListeners(state: SheetStackState | undefined) {
  const listeners = useRef(new Map<string, () => void>());
  const lastSeen = useRef<string[]>([]);

  useEffect(() => {
    const open = state?.routes.map(({ key }) => key) ?? [];
    const closed = lastSeen.current.filter((key) => !open.includes(key));
    lastSeen.current = open;
    for (const key of closed) {
      const listener = listeners.current.get(key);
      listeners.current.delete(key);
      listener?.();
    }
  }, [state]);

  return useCallback((key: string, listener: () => void) => void listeners.current.set(key, listener), []);
}

export function SheetStackProvider({ screens, children }: PropsWithChildren<{ screens: SheetScreen[] }>) {
  const [state, draw] = useState<SheetStackState>();
  /** The latest state, ahead of what is drawn, so that each call builds on the one before. */
  const current = useRef(state);
  const registerClosedListener = useClosedListeners(state);

  const { navigation, navigationFrom } = useMemo(() => {
    const { presentationOf, reduce } = readRules(screens);
    const stack = {
      getState: () => current.current,
      send(action: SheetAction) {
        current.current = reduce(current.current, action);
        draw(current.current);
      },
      isSticky: (name: SheetRoute) => presentationOf(name) === 'sticky',
    };
    const navigationFrom = (key?: string) => createSheetNavigation(stack, key);
    return { navigation: navigationFrom(), navigationFrom };
  }, [screens]);

  const value = useMemo(
    () => ({ navigation, navigationFrom, state, screens, registerClosedListener }),
    [navigation, navigationFrom, state, screens, registerClosedListener],
  );
  return (
    <SheetNavigationContext value={navigation}>
      <SheetStackContext value={value}>{children}</SheetStackContext>
    </SheetNavigationContext>
  );
}
