import { useCallback, useRef, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BottomSheetHandle, type BottomSheetRef, BottomSheetScrollView } from '#/components/bottom-sheet';
import { useTheme } from '#/design';
import { useAppDispatch } from '#/foundation/store';
import { openRadarModal } from '#/rental/actions';
import { BottomSheetScreen, useOnSheetClosed, useSheetRoute } from '../sheets';
import { RadarTestID } from '../test-ids';
import { RadarContent } from './content';

const Handle = () => <BottomSheetHandle testID={RadarTestID.sheetHandle} />;

/** The radar's sheet leaves the map above it free: the radar's circle is there. */
export function RadarBottomSheet() {
  const dispatch = useAppDispatch();
  const ref = useRef<BottomSheetRef>(null);
  // Another sheet can take this one away: the mark goes with it, or it would keep the map's home sheet closed.
  useOnSheetClosed(useCallback(() => void dispatch(openRadarModal(false)), [dispatch]));
  // Who opens the radar again while it still slides away begins anew.
  const route = useSheetRoute();
  const [opening, setOpening] = useState({ route, count: 0 });
  if (opening.route !== route) setOpening({ route, count: opening.count + 1 });
  const { spacing } = useTheme();
  const { bottom } = useSafeAreaInsets();
  return (
    <BottomSheetScreen
      ref={ref}
      enableDynamicSizing
      enablePanDownToClose
      // A finger on the slider moves only that.
      enableContentPanningGesture={false}
      withBackdrop={false}
      handleComponent={Handle}
    >
      <BottomSheetScrollView
        contentContainerStyle={{ padding: spacing['4'], paddingTop: 0, paddingBottom: bottom + spacing['4'] }}
      >
        <RadarContent key={opening.count} onClose={() => ref.current?.close()} />
      </BottomSheetScrollView>
    </BottomSheetScreen>
  );
}
