import { useWindowDimensions } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { BottomSheetView } from '#/components/bottom-sheet';
import { useTheme } from '#/design';
import type { Booking } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { BottomSheetScreen, useMapActions, useSheetNavigation } from '#/map/sheets';
import { PickUpContent } from './content';
import { usePickUpDistanceCheck } from './distance';
import { usePickUpProgress } from './progress';
import { PickUpTimer } from './timer';

export const PICK_UP_SHEET_HEIGHT_RATIO = 0.4;
export const PICK_UP_SHEET_WITH_RETURN_HEIGHT_RATIO = 0.49;
export const PICK_UP_SHEET_COLLAPSED_OFFSET = 150;
export const PICK_UP_SHEET_COLLAPSED_INDEX = 0;
export const PICK_UP_SHEET_EXPANDED_INDEX = 1;

/** What the sheet shows when it is pulled down on the smallest phones. */
const LEAST = 60;

/** Its two heights. */
export function measurePickUpSheet(windowHeight: number, hasReturnStation: boolean) {
  const ratio = hasReturnStation ? PICK_UP_SHEET_WITH_RETURN_HEIGHT_RATIO : PICK_UP_SHEET_HEIGHT_RATIO;
  const height = windowHeight * ratio;
  return [Math.max(height - PICK_UP_SHEET_COLLAPSED_OFFSET, LEAST), Math.max(height, 2 * LEAST)] as const;
}

/** The booked vehicle waits: opens and closes with the booking, and never by the rider. */
export function PickUpBottomSheet() {
  const booking = useAppSelector(({ map }) => map.activeBooking.booking);
  return booking && <PickUpSheet key={booking.id} booking={booking} />;
}

export function PickUpSheet({ booking: { id, endTime, endBranchId } }: { booking: Booking }) {
  const { spacing, borderRadius } = useTheme();
  const window = useWindowDimensions();
  const hasReturnStation = useAppSelector(({ map }) =>
    Boolean(endBranchId && map.branch.some((branch) => branch.id === endBranchId)),
  );
  const snapPoints = [...measurePickUpSheet(window.height, hasReturnStation)];
  const animatedPosition = useSharedValue(0);
  const animatedIndex = useSharedValue(-1);
  const { moveToLocation, findCoordinates } = useMapActions();
  const { navigate } = useSheetNavigation();
  const stationTooFar = usePickUpDistanceCheck(moveToLocation);
  const { cancelPickUpBooking, ...progress } = usePickUpProgress();

  return (
    <>
      {!progress.pickingUpInProgress && endTime && (
        <PickUpTimer
          animatedPosition={animatedPosition}
          animatedIndex={animatedIndex}
          bookingId={id}
          endTime={endTime}
          cancellingInProgress={progress.cancellingInProgress}
          onCancel={() => cancelPickUpBooking(id)}
        />
      )}
      <BottomSheetScreen
        index={PICK_UP_SHEET_EXPANDED_INDEX}
        snapPoints={snapPoints}
        animatedPosition={animatedPosition}
        animatedIndex={animatedIndex}
        enableDynamicSizing={false}
        enablePanDownToClose={false}
        withBackdrop={false}
        withHandle={false}
      >
        <BottomSheetView
          style={{
            height: snapPoints[PICK_UP_SHEET_EXPANDED_INDEX],
            borderTopLeftRadius: borderRadius.xl,
            borderTopRightRadius: borderRadius.xl,
            overflow: 'hidden',
          }}
          containerProps={{
            fill: true,
            style: {
              paddingTop: spacing['4'],
              paddingHorizontal: spacing['6'],
              paddingBottom: spacing['12'],
            },
          }}
        >
          <PickUpContent
            {...progress}
            stationTooFar={stationTooFar}
            checkForLocationPermission={() => findCoordinates(true, true, true)}
            openPreRentalTutorial={(data) =>
              navigate('RentalTutorial', { ...data, keepPreviousSheetAttached: true })
            }
          />
        </BottomSheetView>
      </BottomSheetScreen>
    </>
  );
}
