import { memo, useCallback, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isAuthorized } from '#/backend/auth/selectors';
import { TenantFeatures } from '#/backend/features';
import {
  BottomSheet,
  BottomSheetFlatList,
  BottomSheetHandle,
  type BottomSheetRef,
} from '#/components/bottom-sheet';
import { useFeatureEnabled } from '#/components/features';
import { StyleSheet, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { FREE_FLOATING } from '#/foundation/constants';
import { type RootState, useAppSelector } from '#/foundation/store';
import { selectAppMode, selectHasVehicleFiltersApplied, selectIsRentalActive } from '#/rental/selectors';
import { selectIsLegacyMapSheetOpen } from '#/rental/sheet-selectors';
import { useQrScanner } from '../controls/qr-scanner';
import { useMapActions, useSheetStackContext } from '../sheets';
import { MapTestID } from '../test-ids';
import type { NearbyVehicleEntry } from './entries';
import { NearbyVehiclesHeader } from './header';
import { NoNearbyVehicles } from './nothing';
import {
  NEARBY_SHEET_DEFAULT_SNAP_INDEX,
  NEARBY_SHEET_HIDDEN_SNAP_INDEX,
  NEARBY_SHEET_RESTING_PERCENT,
  NEARBY_SHEET_RESTING_PERCENT_WITH_SCAN_BUTTON,
  useNearbyVehiclesSheetPosition,
} from './position';
import { NearbyVehicleRow } from './row';
import { ALL_TYPES, buildNearbyVehicleSelectedParams } from './tracking';
import { useMapHomeNearbyVehicles } from './vehicles';

interface Props {
  /** The older dialog for filters lies over the map. */
  isFilterOpen: boolean;
  onBookAhead(): void;
  onFilterPress(): void;
}

const selectIsEligible = (state: RootState) =>
  selectAppMode(state) === FREE_FLOATING &&
  state.map.mapTabVisible &&
  !selectIsRentalActive(state) &&
  isAuthorized(state);

/** What is near the rider, over the lower part of the map for as long as nothing else is open there. */
export function NearbyVehiclesSheet({ isFilterOpen, onBookAhead, onFilterPress }: Props) {
  const isVisible = useAppSelector(selectIsEligible);
  const isSheetEnabled = useFeatureEnabled(TenantFeatures.NEARBY_VEHICLES, { trackExposure: isVisible });
  const isOtherSheetOpen = useSheetStackContext().state !== undefined;
  const isOlderSheetOpen = useAppSelector(selectIsLegacyMapSheetOpen);
  // The list gives way to any other sheet, and is drawn anew only after that sheet.
  const isHidden = useDeferredValue(isOtherSheetOpen || isOlderSheetOpen || isFilterOpen);
  const filtersApplied = useAppSelector(selectHasVehicleFiltersApplied);
  const [requestedType, setRequestedType] = useState<string | null>(null);
  const nearby = useMapHomeNearbyVehicles(filtersApplied ? null : requestedType, {
    isVisible,
    isSheetEnabled,
    isHidden,
    filtersApplied,
  });
  if (!isVisible || !isSheetEnabled) return null;
  return (
    <OpenSheet
      {...nearby}
      isHidden={isHidden}
      filtersApplied={filtersApplied}
      onTypeChange={setRequestedType}
      onBookAhead={onBookAhead}
      onFilterPress={onFilterPress}
    />
  );
}

interface OpenProps extends ReturnType<typeof useMapHomeNearbyVehicles>, Omit<Props, 'isFilterOpen'> {
  isHidden: boolean;
  filtersApplied: boolean;
  onTypeChange(type: string | null): void;
}

interface ListProps extends Omit<OpenProps, 'isHidden'> {
  onOpen(vehicle: NearbyVehicleEntry): void;
}

/** Stays as it is while its sheet goes and comes. */
const List = memo(({ onOpen, onFilterPress, isLoading, isError, ...shown }: ListProps) => {
  const { vehicles, filtersApplied } = shown;
  const styles = useStyles(styleSheet);
  return (
    <BottomSheetFlatList
      data={vehicles}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => <NearbyVehicleRow vehicle={item} onPress={onOpen} />}
      itemSpacing="2"
      showsVerticalScrollIndicator={false}
      ListHeaderComponent={<NearbyVehiclesHeader {...shown} />}
      ListEmptyComponent={<NoNearbyVehicles {...{ isLoading, isError, filtersApplied, onFilterPress }} />}
      contentContainerStyle={styles.content}
      testID={MapTestID.nearbyVehiclesSheet}
    />
  );
});

/** Another sheet that opens draws this one once: when it gives way. */
const OpenSheet = memo(({ isHidden, onTypeChange, onBookAhead, onFilterPress, ...nearby }: OpenProps) => {
  const { vehicles, types, activeType, isLoading, isError, filtersApplied } = nearby;
  const { top } = useSafeAreaInsets();
  const { openVehicle } = useMapActions();
  const { track } = useAnalytics();
  const { hasOpened, raise, ...snapping } = useSnapping(isHidden);
  const latest = useRef(nearby);
  latest.current = nearby;

  const changeType = useCallback(
    (type: string | null) => {
      raise();
      if (type !== latest.current.activeType)
        track(AnalyticsEvent.NearbyVehicleTypeSelected, { vehicleType: type ?? ALL_TYPES });
      onTypeChange(type);
    },
    [track, onTypeChange, raise],
  );
  const open = useCallback(
    (vehicle: NearbyVehicleEntry) => {
      const { vehicles, activeType, filtersApplied } = latest.current;
      const list = {
        index: vehicles.indexOf(vehicle),
        listSize: vehicles.length,
        activeType,
        filtersApplied,
      };
      track(AnalyticsEvent.NearbyVehicleSelected, buildNearbyVehicleSelectedParams({ vehicle, ...list }));
      openVehicle(vehicle.vehicle);
    },
    [track, openVehicle],
  );

  if (!hasOpened) return null;
  return (
    <BottomSheet
      {...snapping}
      topInset={top}
      enableDynamicSizing={false}
      enablePanDownToClose={false}
      withBackdrop={false}
      isAway={isHidden}
      handleComponent={NearbyVehiclesSheetHandle}
    >
      <List
        {...{ vehicles, types, activeType, filtersApplied, isLoading, isError, onBookAhead, onFilterPress }}
        onTypeChange={changeType}
        onOpen={open}
      />
    </BottomSheet>
  );
});

export const NearbyVehiclesSheetHandle = () => (
  <BottomSheetHandle testID={MapTestID.nearbyVehiclesSheetHandle} />
);

/** The sheet gives way to whatever opens over the map, and then comes back to where it rests. */
function useSnapping(isHidden: boolean) {
  const ref = useRef<BottomSheetRef>(null);
  const lastIndex = useRef(NEARBY_SHEET_HIDDEN_SNAP_INDEX);
  const { animatedPosition, animatedIndex } = useNearbyVehiclesSheetPosition();
  const resting = useQrScanner().isVisible
    ? NEARBY_SHEET_RESTING_PERCENT_WITH_SCAN_BUTTON
    : NEARBY_SHEET_RESTING_PERCENT;
  const snapPoints = useMemo(() => ['18%', `${resting}%`, '100%'], [resting]);
  // A sheet that begins closed doesn't open before it has been measured, and nobody says when that is.
  const [hasOpened, setHasOpened] = useState(!isHidden);
  if (!isHidden && !hasOpened) setHasOpened(true);

  useEffect(() => {
    if (isHidden) ref.current?.close();
    else ref.current?.snapToIndex(NEARBY_SHEET_DEFAULT_SNAP_INDEX);
  }, [isHidden]);

  useEffect(
    () => () => {
      animatedPosition.set(0);
      animatedIndex.set(NEARBY_SHEET_HIDDEN_SNAP_INDEX);
    },
    [animatedPosition, animatedIndex],
  );

  return {
    hasOpened,
    /** Lifts the sheet out of its lowest place, where no row can be seen. */
    raise: useCallback(() => {
      if (lastIndex.current === 0) ref.current?.snapToIndex(NEARBY_SHEET_DEFAULT_SNAP_INDEX);
    }, []),
    ref,
    index: NEARBY_SHEET_DEFAULT_SNAP_INDEX,
    snapPoints,
    animatedPosition,
    animatedIndex,
    onChange(index: number) {
      lastIndex.current = index;
      if (isHidden && index !== NEARBY_SHEET_HIDDEN_SNAP_INDEX) ref.current?.close();
    },
  };
}

const styleSheet = StyleSheet.create(({ spacing }, { insets }) => ({
  content: { paddingHorizontal: spacing['4'], paddingBottom: Math.max(spacing['4'], insets.bottom) },
}));
