/*
 * Presents a place in a bottom sheet in two ways that end in the same inner sheet. One is a screen
 * that takes an id from its route and loads the place; the other is a modal that reads the
 * selected place from the store and is mounted only while the newer sheets are off. Either way,
 * closing clears the selection in the store, and a switch to booking mode closes the sheet.
 */
import type { BottomSheetHandleProps } from '@gorhom/bottom-sheet';
import { type ComponentType, type RefObject, useCallback, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useGetPointOfInterestByIdQuery } from '#/backend/queries';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import {
  BottomSheet,
  BottomSheetHandle,
  type BottomSheetProps,
  type BottomSheetRef,
  BottomSheetScrollView,
  BottomSheetTitle,
} from '#/components/bottom-sheet';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { Skeleton, StyleSheet, useStyles } from '#/design';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { listenerMiddleware } from '#/foundation/workflow/listeners';
import {
  BottomSheetScreen,
  useMapSheetAnimatedPositionDriver,
  useOnSheetClosed,
  useSheetRouteParams,
} from '#/map/sheets';
import { selectPointsOfInterest, selectSharingVehicle } from '#/rental/actions';
import { useClosableByMap } from '../open-sheet';
import { PointOfInterestContent } from './content';
import { CAROUSEL_ASPECT_RATIO } from './photos';
import { getPoiName, type Place, PointOfInterestTestID } from './place';

/**
 * Only this direction counts. An action that leaves the mode as it was compares equal values and
 * doesn't match, so the sheet closes on the change itself and not on later actions.
 */
const isSwitchToBookingMode = (previous: string, next: string) =>
  previous === 'FREE_FLOATING' && next === 'STATION_BASED';

/** Closes the sheet when the rider changes to booking: places belong to the map of free vehicles. */
function useCloseOnBookingMode(sheet: RefObject<BottomSheetRef | null>) {
  // startListening returns the function that unsubscribes, and the effect hands it back as its
  // cleanup. Without that, a listener would stay behind for each sheet that was unmounted.
  useEffect(
    () =>
      listenerMiddleware.startListening({
        predicate: (_, { map }, before) => isSwitchToBookingMode(before.map.appMode, map.appMode),
        // The ref is read when the switch happens, so a sheet that isn't mounted at that moment is
        // passed over.
        effect: () => sheet.current?.close(),
      }),
    [sheet],
  );
}

/**
 * Stands outside the components to keep its identity; a component made anew in each render would
 * be remounted each time.
 */
const PointOfInterestSheetHandle = (props: BottomSheetHandleProps) => (
  <BottomSheetHandle {...props} testID={PointOfInterestTestID.handle} />
);

interface Props extends Omit<BottomSheetProps, 'ref'> {
  /**
   * Lets the caller swap the container while header and content stay the same. The remaining props
   * are spread last, so a caller can also override the defaults set below.
   */
  Sheet?: ComponentType<Omit<BottomSheetProps, 'ref'> & { ref?: RefObject<BottomSheetRef | null> }>;
  sheetRef: RefObject<BottomSheetRef | null>;
  pointOfInterest?: Place | null;
  isLoading?: boolean;
  isError?: boolean;
  error?: unknown;
  onRetry?(): void;
}

/** A place that the operator shows on the map, for both generations of sheets. */
function PointOfInterestSheet({
  Sheet = BottomSheet,
  sheetRef,
  pointOfInterest,
  isLoading,
  isError,
  error,
  onRetry,
  ...props
}: Props) {
  const styles = useStyles(sheet);
  const { bottom } = useSafeAreaInsets();
  useCloseOnBookingMode(sheetRef);
  return (
    <Sheet
      ref={sheetRef}
      snapPoints={snapPoints}
      enableDynamicSizing={false}
      enablePanDownToClose
      withBackdrop={false}
      handleComponent={PointOfInterestSheetHandle}
      header={
        pointOfInterest && (
          <View style={styles.header}>
            <BottomSheetTitle
              variant="label.large"
              color="text.strong"
              numberOfLines={3}
              testID={PointOfInterestTestID.titleText}
            >
              {getPoiName(pointOfInterest)}
            </BottomSheetTitle>
          </View>
        )
      }
      {...props}
    >
      <BottomSheetScrollView
        testID={PointOfInterestTestID.contentScrollView}
        containerProps={{
          style: { paddingBottom: bottom },
          LoaderComponent: PointOfInterestSkeleton,
          data: pointOfInterest,
          isLoading,
          isError,
          error,
          onRetry,
        }}
      >
        {pointOfInterest && <PointOfInterestContent data={pointOfInterest} />}
      </BottomSheetScrollView>
    </Sheet>
  );
}

/**
 * Index 0 is 40% and index 1 is 90%. With dynamic sizing off, the content's height adds no further
 * stop.
 */
const snapPoints = ['40%', '90%'];

/**
 * Follows the order of the real content, from the texts and buttons to the photos and the rows.
 * The button widths double as keys and so must differ.
 */
function PointOfInterestSkeleton() {
  const styles = useStyles(sheet);
  return (
    <Skeleton style={styles.skeleton} testID={PointOfInterestTestID.skeleton}>
      <View>
        <Skeleton.Text variant="label.large" width="60%" />
        <Skeleton.Text variant="paragraph.small" width="35%" />
        <Skeleton.Text variant="paragraph.small" width="50%" />
      </View>
      <View style={styles.buttons}>
        {[120, 96, 104].map((width) => (
          <Skeleton.Box key={width} width={width} height={40} borderRadius="round" />
        ))}
      </View>
      <Skeleton.Box height={undefined} borderRadius="md" style={{ aspectRatio: CAROUSEL_ASPECT_RATIO }} />
      <Skeleton.Box height={180} borderRadius="md" />
    </Skeleton>
  );
}

function useDeselect() {
  const dispatch = useAppDispatch();
  return useCallback(() => {
    // Reads the store at the time of closing, so no subscription is needed and the callback keeps
    // its identity. Nothing is dispatched when no place is selected.
    if (getState().map.pointsOfInterest.selectedPoint) dispatch(selectPointsOfInterest(null));
  }, [dispatch]);
}

export function PointOfInterestBottomSheet() {
  const ref = useRef<BottomSheetRef>(null);
  const { id } = useSheetRouteParams('PointOfInterest');
  // currentData belongs to the present id alone, so moving to another place doesn't show the
  // former one while the new one loads. isFetching is true for a retry too, not just for the first
  // request.
  const { currentData, isFetching, isError, error, refetch } = useGetPointOfInterestByIdQuery(id as number);
  useOnSheetClosed(useDeselect());
  return (
    <PointOfInterestSheet
      Sheet={BottomSheetScreen}
      sheetRef={ref}
      pointOfInterest={currentData as Place | undefined}
      isLoading={isFetching}
      isError={isError}
      error={error}
      onRetry={refetch}
    />
  );
}

/** The place's sheet for operators who still have the older sheets. */
export const PointOfInterestSheetGate = () => !useNewVehicleSheetUiEnabled() && <PointOfInterestModal />;

/**
 * The stored selection decides what is shown: closing calls deselect, which sets it to null, and
 * the next render returns nothing.
 */
function PointOfInterestModal() {
  const dispatch = useAppDispatch();
  const place = useAppSelector(({ map }) => map.pointsOfInterest.selectedPoint);
  const ref = useClosableByMap('place');
  const deselect = useDeselect();
  const { animatedSheetPosition, animatedSheetIndex } = useMapSheetAnimatedPositionDriver();
  // Runs on mount only, even with no place selected. The docking station and the vehicle are
  // cleared once, not again for each place chosen later.
  useEffect(() => {
    dispatch(setSelectedDockingStation(null));
    dispatch(selectSharingVehicle({}));
  }, []);
  // Has to come after the hooks, which must run in the same order on every render.
  if (!place) return null;
  return (
    <PointOfInterestSheet
      sheetRef={ref}
      pointOfInterest={place as Place}
      onClose={deselect}
      animatedPosition={animatedSheetPosition}
      animatedIndex={animatedSheetIndex}
    />
  );
}

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  header: {
    paddingHorizontal: spacing['4'],
    paddingBottom: spacing['1'],
    backgroundColor: colors.bg.white,
  },
  skeleton: { gap: spacing['4'], padding: spacing['4'] },
  buttons: { flexDirection: 'row', gap: spacing['2'] },
}));
