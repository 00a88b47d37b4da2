import { useEffect, useRef } from 'react';
import type { BottomSheetRef } from '#/components/bottom-sheet';
import { useBackButton } from '#/components/use-back-button';
import { type MapScreenAccess, useMapScreen } from '#/map/screen/access';

/** The reference of an older sheet, by which a tap on the map and the back button close it. */
export function useClosableByMap(kind: keyof MapScreenAccess['sheets']) {
  const sheet = useRef<BottomSheetRef>(null);
  const { [kind]: open } = useMapScreen().sheets;
  useEffect(() => {
    const own = { close: () => sheet.current?.close() };
    open.current = own;
    return () => {
      // The next sheet may have taken the place by the time that this one goes.
      if (open.current === own) open.current = null;
    };
  }, [open]);
  useBackButton(() => sheet.current?.close());
  return sheet;
}
