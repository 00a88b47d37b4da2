import { createContext, useContext, useEffect } from 'react';
import type { SheetNavigation } from './navigation';
import type { SheetEntry, SheetParams, SheetRoute, SheetStackState } from './routes';
import type { SheetScreen } from './rules';

interface SheetStack {
  navigation: SheetNavigation;
  state: SheetStackState | undefined;
  screens: SheetScreen[];
  /** Each sheet has one listener: the last. */
  registerClosedListener(key: string, listener: () => void): void;
  navigationFrom(key: string): SheetNavigation;
}
export const SheetStackContext = createContext<SheetStack | null>(null);

/** Navigation has a context of its own: who only opens and closes sheets isn't drawn again for each of them. */
export const SheetNavigationContext = createContext<SheetNavigation | null>(null);

/** The sheet around the caller. */
export const SheetRouteKeyContext = createContext<string | undefined>(undefined);

function found<Value>(value: Value | null): Value {
  if (value === null) throw new Error('There is no BottomSheetStack above this');
  return value;
}

export const useSheetNavigation = () => found(useContext(SheetNavigationContext));
/** The open sheets. The caller is drawn again when they change. */
export const useSheetStackContext = () => found(useContext(SheetStackContext));

/** The sheet in which the caller is drawn, or nothing. */
export function useSheetRoute(): SheetEntry | undefined {
  const key = useContext(SheetRouteKeyContext);
  return useSheetStackContext().state?.routes.find((entry) => entry.key === key);
}

const nothing = {};

/** What the caller's own sheet was told if it has that name, else the front one with that name. */
export function useSheetRouteParams<Name extends SheetRoute>(
  name: Name,
): Partial<NonNullable<SheetParams[Name]>> {
  const { state } = useSheetStackContext();
  const own = useSheetRoute();
  const entry = own?.name === name ? own : state?.routes.findLast((one) => one.name === name);
  return entry?.params ?? nothing;
}

/** Runs once the caller's sheet has left the screen for good, in whatever way. */
export function useOnSheetClosed(callback: () => void) {
  const key = useContext(SheetRouteKeyContext);
  const { registerClosedListener } = useSheetStackContext();
  useEffect(() => {
    if (key) registerClosedListener(key, callback);
  }, [key, registerClosedListener, callback]);
}
