import type { ReactNode, Ref } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type BottomSheetRef, BottomSheetView } from '#/components/bottom-sheet';
import { useTheme } from '#/design';
import { BottomSheetScreen } from '#/map/sheets';

interface Props {
  minHeight: number;
  ref?: Ref<BottomSheetRef>;
  children: ReactNode;
}

/** A short sheet about one question, as tall as what it says. The rider can always pull it down. */
export function TaskSheet({ minHeight, ref, children }: Props) {
  const { spacing } = useTheme();
  const { bottom } = useSafeAreaInsets();
  return (
    <BottomSheetScreen ref={ref as never} enableDynamicSizing enablePanDownToClose>
      <BottomSheetView
        style={{ minHeight }}
        containerProps={{
          spacing: '4',
          style: { padding: spacing['4'], paddingTop: 0, paddingBottom: bottom + spacing['4'] },
        }}
      >
        {children}
      </BottomSheetView>
    </BottomSheetScreen>
  );
}
