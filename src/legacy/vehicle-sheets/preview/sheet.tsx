import type { BottomSheetBackgroundProps, BottomSheetHandleProps } from '@gorhom/bottom-sheet';
import { useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BottomSheet, BottomSheetHandle, BottomSheetView } from '#/components/bottom-sheet';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { Colors } from '#/design/theming/legacy-palette';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { DEFAULT } from '#/foundation/constants';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { useClosableByMap } from '#/legacy/map-sheets/open-sheet';
import {
  ShownVehicleContext,
  useActiveReservation,
  useDeepLinkRef,
  useMapSheetAnimatedPositionDriver,
  usePresentVehicleSelectionTutorial,
} from '#/map/sheets';
import { setSelectedBalance } from '#/payment/actions';
import { openSharingModal, selectSharingVehicle } from '#/rental/actions';
import { selectSelectedVehicle } from '#/rental/selectors';
import { InsuranceToggleProvider } from '#/rental-start/insurance';
import { OlderSheetNavigation } from '../navigation';
import { VehiclePreviewContent } from './content';
import { VehicleInfoTestID } from './test-ids';

/** The vehicle's preview for operators who still have the older sheets. */
export const VehiclePreviewSheetGate = () =>
  !useNewVehicleSheetUiEnabled() && (
    <OlderSheetNavigation>
      <SharingModal />
    </OlderSheetNavigation>
  );

/** The vehicle that the rider has tapped on the map, or holds. */
function SharingModal() {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const ref = useClosableByMap('vehicle');
  const { bottom } = useSafeAreaInsets();
  const { animatedSheetPosition, animatedSheetIndex } = useMapSheetAnimatedPositionDriver();
  const { id: vehicleId, codeScanned } = useAppSelector(selectSelectedVehicle);
  const shown = useMemo(() => ({ vehicleId, codeScanned: Boolean(codeScanned) }), [vehicleId, codeScanned]);
  const { isReservationForSelectedVehicle: isHeld, hasInsurance } = useActiveReservation(vehicleId);
  const { clearDeepLinkRef } = useDeepLinkRef();
  useVehicleSelectionTutorial(vehicleId);
  useEffect(() => void dispatch(setSelectedBalance(DEFAULT)), []);

  const forget = () => {
    if (vehicleId) track(AnalyticsEvent.VehiclePreviewDismissed, { vehicleId });
    dispatch(selectSharingVehicle({}));
    dispatch(openSharingModal(false));
    clearDeepLinkRef();
  };
  return (
    <BottomSheet
      ref={ref}
      enableDynamicSizing
      enablePanDownToClose
      withBackdrop={false}
      animatedPosition={animatedSheetPosition}
      animatedIndex={animatedSheetIndex}
      handleComponent={Handle}
      backgroundComponent={Background}
      onClose={forget}
    >
      <BottomSheetView style={{ backgroundColor: 'transparent', paddingBottom: bottom }}>
        <ShownVehicleContext value={shown}>
          <InsuranceToggleProvider vehicleId={vehicleId} initialValue={isHeld && hasInsurance}>
            <VehiclePreviewContent />
          </InsuranceToggleProvider>
        </ShownVehicleContext>
      </BottomSheetView>
    </BottomSheet>
  );
}

function useVehicleSelectionTutorial(vehicleId?: number) {
  const isOpen = useAppSelector(({ map }) => map.isOpenSharingModal);
  const present = usePresentVehicleSelectionTutorial();
  useEffect(() => {
    if (isOpen) void present(vehicleId);
  }, [isOpen, vehicleId]);
}

const Handle = (props: BottomSheetHandleProps) => (
  <BottomSheetHandle
    {...props}
    indicatorStyle={{ backgroundColor: Colors.colors.GRAY }}
    testID={VehicleInfoTestID.handle}
  />
);

const Background = ({ style }: BottomSheetBackgroundProps) => (
  <View style={[style, styles.background, { backgroundColor: Colors.colors.BACKGROUND }]} />
);

const styles = StyleSheet.create({
  background: { borderTopLeftRadius: 28, borderTopRightRadius: 28 },
});
