import { View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { selectMapSettings } from '#/backend/auth/selectors';
import { RootRoute } from '#/backend/routes';
import { Dot } from '#/components/themed';
import { ControlStack, useTheme } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import { type RootState, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { isEmpty } from '#/foundation/values';
import { selectBookingFilters, selectHasVehicleFiltersApplied, selectRental } from '#/rental/selectors';
import { selectHasActiveRadar } from '#/rental/sheet-selectors';
import { selectIsOnDemand } from '../app-mode';
import {
  NEARBY_SHEET_RESTING_PERCENT,
  NEARBY_SHEET_RESTING_PERCENT_WITH_SCAN_BUTTON,
} from '../nearby/position';
import { useAuthorizedAction, useKeepAboveSheet, useMapActions } from '../sheets';
import { MapTestID } from '../test-ids';
import { MAP_CONTROL_ICON_COLOR } from './look';
import { useQrScanner } from './qr-scanner';
import { RadarSweep } from './radar-sweep';

const selectHasFilters = (state: RootState) =>
  selectMapSettings(state).vehicleFilterEnabled === true && selectRental(state).state !== 'ACTIVE';

function selectHasBookingFilters(state: RootState) {
  const { map, calendar, additionalFilters } = selectBookingFilters(state);
  return (
    !isEmpty(map) ||
    !isEmpty(calendar) ||
    additionalFilters.some(({ attributes }) => attributes?.some(({ selected }) => selected))
  );
}

/**
 * The side controls stand above the resting sheet of nearby vehicles, and above the scan button where there is
 * one.
 */
function usePlace() {
  const { spacing } = useTheme();
  const { top } = useSafeAreaInsets();
  const hasScanButton = useQrScanner().isVisible;
  const percent = hasScanButton
    ? NEARBY_SHEET_RESTING_PERCENT_WITH_SCAN_BUTTON
    : NEARBY_SHEET_RESTING_PERCENT;
  const above = hasScanButton ? 2 * spacing['4'] + spacing['12'] : spacing['4'];
  return {
    position: 'absolute',
    end: spacing['4'],
    bottom: `${percent}%`,
    // The sheet's height is a part of the screen below the inset.
    marginBottom: above - (percent / 100) * top,
  } as const;
}

const look = { iconColor: MAP_CONTROL_ICON_COLOR } as const;

interface Props {
  onFilterPress(): void;
  onRadarPress(): void;
}

/** The round buttons at the map's edge, within the thumb's reach. */
export function MapSideControls({ onFilterPress, onRadarPress }: Props) {
  const place = usePlace();
  const aboveSheet = useKeepAboveSheet();
  const { navigate } = useAppNavigation();
  const { findCoordinates } = useMapActions();
  const { track } = useAnalytics();
  const run = useAuthorizedAction();
  const isOnDemand = useAppSelector(selectIsOnDemand);
  const hasFilters = useAppSelector(selectHasFilters);
  const filtersApplied = useAppSelector(selectHasVehicleFiltersApplied);
  const isBookingFiltered = useAppSelector(selectHasBookingFilters);
  const hasRadar = useAppSelector(({ auth }) => auth.settings.radar.active);
  const radarActive = useAppSelector(selectHasActiveRadar);

  const locate = () => {
    track(AnalyticsEvent.MapLocateMeButtonClick);
    findCoordinates(true, true, true);
  };
  const filterVehicles = () => {
    track(AnalyticsEvent.MapFilterOpened, { source: 'side_controls', filtersApplied });
    onFilterPress();
  };
  const searchBookings = () => {
    track(AnalyticsEvent.BookingSearchOpened);
    navigate(RootRoute.BookingFilters);
  };
  const openRadar = () => {
    track(AnalyticsEvent.MapRadarOpened, { radarActive });
    onRadarPress();
  };

  return (
    <Animated.View
      key={`${aboveSheet.key} ${place.bottom}`}
      onLayout={aboveSheet.onLayout}
      style={[place, aboveSheet.style]}
    >
      <ControlStack size="large">
        <ControlStack.Item
          {...look}
          icon="Crosshair2Line"
          accessibilityLabel={strings('Map.locateMe')}
          onPress={locate}
          testID={MapTestID.locateMeButton}
        />
        {hasFilters && isOnDemand && (
          <View>
            <ControlStack.Item
              {...look}
              icon="EqualizerLine"
              accessibilityLabel={strings('Map.filters')}
              onPress={() => run(filterVehicles)}
              testID={MapTestID.onDemandFiltersButton}
            />
            {filtersApplied && <Dot pulsing />}
          </View>
        )}
        {hasFilters && !isOnDemand && (
          <View>
            <ControlStack.Item
              {...look}
              icon="Search"
              accessibilityLabel={strings('Map.filters')}
              onPress={() => run(searchBookings)}
              testID={MapTestID.bookingFiltersButton}
            />
            {isBookingFiltered && <Dot pulsing testID={MapTestID.bookingFiltersAppliedDot} />}
          </View>
        )}
        {hasRadar && isOnDemand && (
          <View>
            <ControlStack.Item
              {...look}
              icon="Radar"
              accessibilityLabel={strings('Map.radar')}
              onPress={() => run(openRadar)}
              testID={MapTestID.radarButton}
            />
            {radarActive && <RadarSweep />}
          </View>
        )}
      </ControlStack>
    </Animated.View>
  );
}
