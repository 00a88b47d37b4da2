import { type PropsWithChildren, useState } from 'react';
import { View } from 'react-native';
import Animated, {
  useAnimatedReaction,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { selectBooking } from '#/backend/auth/selectors';
import { TenantFeatures } from '#/backend/features';
import { useFeatureEnabled } from '#/components/features';
import { OperatorsLight } from '#/components/operators-light';
import { Button, StyleSheet, useStyles, useTheme } from '#/design';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useMapGroupRideEntry } from '#/group-ride/entries';
import { GroupRidePill } from '#/group-ride/pill';
import { GroupRideTestID } from '#/group-ride/test-ids';
import { besideScreen } from '#/platform/accessibility';
import { selectIsRentalActive } from '#/rental/selectors';
import { selectIsLegacyMapSheetOpen } from '#/rental/sheet-selectors';
import { selectIsOnDemand } from '../app-mode';
import { BookAhead } from '../nearby/header';
import { useNearbyVehiclesSheetPosition } from '../nearby/position';
import { usePlaceKey, useSheetStackContext } from '../sheets';
import { MapTestID } from '../test-ids';
import { followSheet } from './follow-sheet';
import { useQrScanner } from './qr-scanner';
import { ScanningIcon } from './scanning-icon';

/**
 * The button for booking ahead usually stands in the list of nearby vehicles. Without that list it stands on the
 * map, or nobody would find the stations.
 */
function useNeedsBookAhead() {
  const hasList = useFeatureEnabled(TenantFeatures.NEARBY_VEHICLES, { trackExposure: false });
  return useAppSelector(
    (state) =>
      !hasList &&
      selectIsOnDemand(state) &&
      selectBooking(state).booking === true &&
      !selectIsRentalActive(state) &&
      !selectIsLegacyMapSheetOpen(state),
  );
}

interface Props {
  onBookAhead(): void;
}

/** The buttons at the foot of the map. */
export function MapBottomActions({ onBookAhead }: Props) {
  const styles = useStyles(sheet);
  const scanner = useQrScanner();
  const group = useMapGroupRideEntry();
  const needsBookAhead = useNeedsBookAhead();
  if (!scanner.isVisible && !group.isVisible && !needsBookAhead) return null;
  return (
    <Place>
      {group.isVisible && (
        <View pointerEvents="box-none" style={styles.pill}>
          <GroupRidePill onPress={group.open} testID={GroupRideTestID.mapButton} />
        </View>
      )}
      {needsBookAhead && (
        <View pointerEvents="box-none" style={[styles.pill, styles.centred]}>
          <BookAhead onPress={onBookAhead} />
        </View>
      )}
      {scanner.isVisible && (
        // The scan button lies on the map itself, which keeps the operator's light by day and night.
        <OperatorsLight legacy>
          <Button
            title={strings('Map.scan')}
            variant="primary"
            size="medium"
            onPress={scanner.scan}
            style={styles.scan}
            renderLeftElement={({ fontSize, textColor }) => (
              <ScanningIcon size={fontSize} color={textColor} />
            )}
            testID={MapTestID.scanButton}
          />
        </OperatorsLight>
      )}
    </Place>
  );
}

/** Floats over the sheet of nearby vehicles, and gives way when it is pulled up. */
function Place({ children }: PropsWithChildren) {
  const styles = useStyles(sheet);
  const { spacing } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const { animatedPosition, animatedIndex } = useNearbyVehiclesSheetPosition();
  const restingTop = useSharedValue(0);
  const height = useSharedValue(0);
  const placeKey = usePlaceKey();
  const isCovered = useSheetStackContext().state !== undefined;
  const gap = spacing['4'];

  const following = useDerivedValue(() => {
    const sheet = { top: animatedPosition.value, index: animatedIndex.value };
    return followSheet(sheet, { top: restingTop.value, height: height.value }, gap);
  });
  const place = useAnimatedStyle(() => {
    const { opacity, translateY } = following.value;
    return { opacity, transform: [{ translateY }] };
  });
  const [isFaded, setFaded] = useState(false);
  useAnimatedReaction(
    () => following.value.opacity === 0,
    (isNowFaded, wasFaded) => {
      if (isNowFaded !== (wasFaded ?? false)) scheduleOnRN(setFaded, isNowFaded);
    },
  );
  return (
    <Animated.View
      key={placeKey}
      {...besideScreen(isCovered || isFaded)}
      pointerEvents={isFaded ? 'none' : 'box-none'}
      onLayout={({ nativeEvent: { layout } }) => {
        restingTop.value = layout.y;
        height.value = layout.height;
      }}
      style={[styles.bar, { bottom: bottom + spacing['2'] }, place]}
    >
      {children}
    </Animated.View>
  );
}

const BESIDE = 101;

const sheet = StyleSheet.create(({ spacing }) => ({
  bar: { position: 'absolute', left: BESIDE, right: BESIDE, gap: spacing['3'] },
  // On a small phone with large text, the pill is wider than the bar.
  pill: { marginHorizontal: -BESIDE / 2 },
  centred: { alignItems: 'center' },
  /** There, the label needs the whole face of the button. */
  scan: { paddingHorizontal: spacing['1'] },
}));
