import { BottomSheetHeader, BottomSheetView } from '#/components/bottom-sheet';
import { Text } from '#/design';
import { BottomSheetScreen } from './bottom-sheet-screen';
import { useSheetRoute, useSheetStackContext } from './context';

/** "VehicleTypeFilter" reads "Vehicle type filter". */
const readable = (route: string) => {
  const words = route.replace(/([a-z])([A-Z])/g, '$1 $2');
  return words[0] + words.slice(1).toLowerCase();
};

/** Stands in for every sheet that isn't there yet. */
export function ComingSoonSheet() {
  const name = useSheetRoute()?.name ?? '';
  const { screens } = useSheetStackContext();
  const isSticky = screens.find((screen) => screen.name === name)?.presentation === 'sticky';
  return (
    <BottomSheetScreen
      enablePanDownToClose={!isSticky}
      withBackdrop={!isSticky}
      header={<BottomSheetHeader title={readable(name)} />}
    >
      <BottomSheetView containerProps={{ style: { padding: 16, paddingBottom: 48 } }}>
        <Text>We are still building this. You will find it here soon.</Text>
      </BottomSheetView>
    </BottomSheetScreen>
  );
}
