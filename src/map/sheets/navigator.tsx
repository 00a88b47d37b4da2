import { type ComponentType, useMemo } from 'react';
import { Alone } from '#/components/alone';
import { BottomSheetView } from '#/components/bottom-sheet';
import { FailureState } from '#/design';
import { BottomSheetScreen } from './bottom-sheet-screen';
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
  return findVisible(state, screens).map(({ entry: { key }, screen: { component, presentation } }) => (
    <Sheet key={key} routeKey={key} Content={component} isHeld={presentation === 'sticky'} />
  ));
}

interface SheetProps {
  routeKey: string;
  Content: ComponentType;
  /** Whether the rider can't leave the sheet, since a hold or ride goes on. */
  isHeld: boolean;
}

function Sheet({ routeKey, Content, isHeld }: SheetProps) {
  const { navigationFrom } = useSheetStackContext();
  const navigation = useMemo(() => navigationFrom(routeKey), [navigationFrom, routeKey]);
  return (
    <SheetRouteKeyContext value={routeKey}>
      <SheetNavigationContext value={navigation}>
        <Alone instead={(tryAgain) => <BrokenSheet isHeld={isHeld} onRetry={tryAgain} />}>
          <Content />
        </Alone>
      </SheetNavigationContext>
    </SheetRouteKeyContext>
  );
}

/** Stands in for a sheet that can't be drawn. */
const BrokenSheet = ({ isHeld, onRetry }: { isHeld: boolean; onRetry(): void }) => (
  <BottomSheetScreen enableDynamicSizing enablePanDownToClose={!isHeld} withBackdrop={!isHeld}>
    <BottomSheetView>
      <FailureState onRetry={onRetry} />
    </BottomSheetView>
  </BottomSheetScreen>
);
