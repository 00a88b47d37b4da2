import type { ComponentType } from 'react';
import { useWindowDimensions } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { BottomSheet, type BottomSheetProps, BottomSheetView } from '#/components/bottom-sheet';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { useTheme } from '#/design';
import type { Booking } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { type RentalTutorial, useOpenPreRentalTutorial } from '#/map/dialogs/host';
import { BottomSheetScreen, useLiftControls, useMapActions, useSheetNavigation } from '#/map/sheets';
import { selectIsLegacyMapSheetOpen } from '#/rental/sheet-selectors';
import { PickUpContent } from './content';
import { usePickUpDistanceCheck } from './distance';
import { usePickUpProgress } from './progress';
import { PickUpTimer } from './timer';

export const PICK_UP_SHEET_HEIGHT_RATIO = 0.4;
export const PICK_UP_SHEET_WITH_RETURN_HEIGHT_RATIO = 0.49;
export const PICK_UP_SHEET_COLLAPSED_OFFSET = 150;
/** @public */
export const PICK_UP_SHEET_COLLAPSED_INDEX = 0;
export const PICK_UP_SHEET_EXPANDED_INDEX = 1;

/** The height that stays in sight when the sheet is pulled down on the smallest phones. */
const LEAST = 60;

/** The height of the sheet's content. On small phones a lower sheet would have its button over the stations. */
const WITH_RETURN = 360;
const WITHOUT_RETURN = 276;

export function measurePickUpSheet(windowHeight: number, hasReturnStation: boolean) {
  const ratio = hasReturnStation ? PICK_UP_SHEET_WITH_RETURN_HEIGHT_RATIO : PICK_UP_SHEET_HEIGHT_RATIO;
  const height = Math.max(windowHeight * ratio, hasReturnStation ? WITH_RETURN : WITHOUT_RETURN);
  return [Math.max(height - PICK_UP_SHEET_COLLAPSED_OFFSET, LEAST), height] as const;
}

/** The sheet of a booked vehicle that waits. It opens and closes with the booking, and the rider can't close it. */
export function PickUpBottomSheet() {
  const booking = useAppSelector(({ map }) => map.activeBooking.booking);
  const { navigate } = useSheetNavigation();
  return (
    booking && (
      <PickUpSheet
        key={booking.id}
        booking={booking}
        Sheet={BottomSheetScreen}
        openPreRentalTutorial={(data) =>
          navigate('RentalTutorial', { ...data, keepPreviousSheetAttached: true })
        }
      />
    )
  );
}

interface Props {
  booking: Booking;
  /** The kind of sheet that the content is drawn in. */
  Sheet: ComponentType<Omit<BottomSheetProps, 'ref'>>;
  openPreRentalTutorial(data: RentalTutorial): void;
}

function PickUpSheet({ booking: { id, endTime, endBranchId }, Sheet, openPreRentalTutorial }: Props) {
  const { spacing, borderRadius } = useTheme();
  const window = useWindowDimensions();
  const hasReturnStation = useAppSelector(({ map }) =>
    Boolean(endBranchId && map.branch.some((branch) => branch.id === endBranchId)),
  );
  const snapPoints = [...measurePickUpSheet(window.height, hasReturnStation)];
  const animatedPosition = useSharedValue(0);
  const animatedIndex = useSharedValue(-1);
  useLiftControls(animatedPosition);
  const { moveToLocation, findCoordinates } = useMapActions();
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
      <Sheet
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
            openPreRentalTutorial={openPreRentalTutorial}
          />
        </BottomSheetView>
      </Sheet>
    </>
  );
}

/** The pick-up for operators who still have the older sheets. */
export const PickUpSheetGate = () => !useNewVehicleSheetUiEnabled() && <PickUpDialog />;

/** The older pick-up sheet, which makes room for whatever else the rider looks at. */
function PickUpDialog() {
  const booking = useAppSelector(({ map }) => map.activeBooking.booking);
  const isShown = useAppSelector(
    (state) =>
      state.map.stateBooking === 'APPROVED' &&
      !selectIsLegacyMapSheetOpen(state) &&
      state.bookings.getBookings.bookings.length > 0,
  );
  const openPreRentalTutorial = useOpenPreRentalTutorial();
  if (!booking || !isShown) return null;
  return (
    <PickUpSheet
      key={booking.id}
      booking={booking}
      Sheet={BottomSheet}
      openPreRentalTutorial={openPreRentalTutorial}
    />
  );
}
