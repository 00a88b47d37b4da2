import { type ComponentType, useMemo } from 'react';
import { SheetNavigationContext, SheetRouteKeyContext, useSheetStackContext } from './context';
import type { SheetStackState } from './routes';
import type { SheetScreen } from './rules';

/** The front sheet, and those below it as far down as each leaves the next one in sight. */
function findVisible(state: SheetStackState | undefined, screens: SheetScreen[]) {
  const open = (state?.routes ?? []).flatMap((entry) => {
    const screen = screens.find(({ name }) => name === entry.name);
    return screen ? { entry, screen } : [];
  });
  const lowest = open.findLastIndex(({ entry, screen: { keepActiveScreenAttached: keeps } }) =>
    typeof keeps === 'function' ? !keeps(entry.params ?? {}) : !keeps,
  );
  return open.slice(Math.max(lowest, 0));
}

/** Draws the open sheets. The map mounts it last, before all else that lies over it. */
export function SheetStackNavigator() {
  const { state, screens } = useSheetStackContext();
  return findVisible(state, screens).map(({ entry: { key }, screen: { component } }) => (
    <Sheet key={key} routeKey={key} Content={component} />
  ));
}

function Sheet({ routeKey, Content }: { routeKey: string; Content: ComponentType }) {
  const { navigationFrom } = useSheetStackContext();
  const navigation = useMemo(() => navigationFrom(routeKey), [navigationFrom, routeKey]);
  return (
    <SheetRouteKeyContext value={routeKey}>
      <SheetNavigationContext value={navigation}>
        <Content />
      </SheetNavigationContext>
    </SheetRouteKeyContext>
  );
}
