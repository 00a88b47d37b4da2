/*
 * Puts together the bottom sheet of a ride under way, for one vehicle or a whole group. The view
 * picks what stands in it: 'all' brings the group's content and footer, while the two other views
 * bring those of one ride, with a group header on top for 'vehicle'. The ride is looked up by the
 * id in the sheet's route, and its loading, error and retry state goes to the scroll view's
 * container. Handle and footer get nothing but the sheet's own props, so they read what else they
 * need through hooks.
 */
import type { BottomSheetFooterProps, BottomSheetHandleProps } from '@gorhom/bottom-sheet';
import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { EachAlone } from '#/components/alone';
import { BottomSheetScrollView } from '#/components/bottom-sheet';
import { StyleSheet, useStyles } from '#/design';
import { GroupAllContent, GroupAllFooter } from '#/group-ride/all-view';
import { useRentalSheetGroupRideEntry } from '#/group-ride/entries';
import { GroupHeader } from '#/group-ride/header';
import { VehicleSheetGroupRideButton } from '#/group-ride/pill';
import { GroupRideTestID } from '#/group-ride/test-ids';
import { BottomSheetScreen, useActiveRental, useSheetRouteParams } from '#/map/sheets';
import { useShowRide } from '#/rental/shown-ride';
import { VehicleHandle } from '../handle';
import { ActiveRentalActions } from './actions';
import { ActiveRentalContent } from './content';
import { useActiveRentalView } from './view';

/**
 * Kept outside the component so that the array stays the same one across renders. With dynamic
 * sizing the library adds the content's height as a further snap point, here capped at half the
 * window: in a window 800 high, that is 400 at most.
 */
const snapPoints = ['20%', '100%'];

/** The rider's ride, or their group's. It stays for as long as there is one. */
export function ActiveRentalSheet() {
  const styles = useStyles(sheet);
  const { height } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const view = useActiveRentalView();
  const { activeRental, isLoading, isError, error, refetch } = useActiveRental(
    useSheetRouteParams('ActiveRental').rentalId,
  );
  // In the group view, `true` goes to the container as its data in place of the ride. The ride of
  // the route may have ended by then, and the group's content doesn't depend on it.
  const isAll = view === 'all';
  useShowRide(activeRental?.id);
  return (
    <BottomSheetScreen
      snapPoints={snapPoints}
      index={1}
      enableDynamicSizing
      maxDynamicContentSize={height / 2}
      topInset={top}
      enablePanDownToClose={false}
      withBackdrop={false}
      handleComponent={ActiveRentalHandle}
      footerComponent={ActiveRentalFooter}
    >
      <BottomSheetScrollView
        showsVerticalScrollIndicator={false}
        containerProps={{
          style: styles.content,
          data: isAll || activeRental,
          isLoading,
          isError,
          error,
          onRetry: refetch,
        }}
      >
        <EachAlone>
          {view === 'vehicle' && <GroupHeader isAllView={false} />}
          {isAll ? <GroupAllContent /> : <ActiveRentalContent />}
        </EachAlone>
      </BottomSheetScrollView>
    </BottomSheetScreen>
  );
}

/**
 * Stands at module level because the sheet takes it as a component type: a function made anew in
 * each render would be a new type, and React would remount the handle each time.
 */
function ActiveRentalHandle(props: BottomSheetHandleProps) {
  const { isVisible, open } = useRentalSheetGroupRideEntry();
  const header = isVisible ? (
    <VehicleSheetGroupRideButton
      onPress={() => open('rental_sheet')}
      testID={GroupRideTestID.rentalSheetButton}
    />
  ) : null;
  return <VehicleHandle {...props} header={header} />;
}

/**
 * Asks for the view by the same hook as the sheet, so that footer and content switch together when
 * a vehicle's view gives way to the group's.
 */
function ActiveRentalFooter(props: BottomSheetFooterProps) {
  const isAll = useActiveRentalView() === 'all';
  return isAll ? <GroupAllFooter {...props} /> : <ActiveRentalActions {...props} />;
}

const sheet = StyleSheet.create(({ spacing }, { insets }) => ({
  content: {
    gap: spacing['3'],
    minHeight: 300,
    paddingHorizontal: spacing['4'],
    paddingBottom: insets.bottom + spacing['4'],
  },
}));
