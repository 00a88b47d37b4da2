import { memo } from 'react';
import { View } from 'react-native';
import { selectBooking } from '#/backend/auth/selectors';
import { Dot } from '#/components/themed';
import { Button, Icon, StyleSheet, TabBar, Text, useStyles } from '#/design';
import { useAppSelector } from '#/foundation/store';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { selectIsBookingReadyForPickUp } from '#/rental/sheet-selectors';
import { useAuthorizedAction } from '../sheets';
import { MapTestID, nearbyVehicleTypeTabTestID } from '../test-ids';
import { type NearbyVehicleEntry, summarizeNearbyVehicles } from './entries';
import { ALL_TYPES } from './tracking';
import { useHasLocation } from './vehicles';

const typeNames: Record<string, TextKey> = {
  CAR: 'Map.Car',
  BIKE: 'Map.Bike',
  KICKSCOOTER: 'Map.Kickscooter',
  SCOOTER: 'Map.Scooter',
  BICYCLE: 'Map.Bicycle',
};

export function typeLabel(type: string) {
  const name = typeNames[type];
  return name ? strings(name) : type;
}

/** With more tabs than this, they scroll sideways. */
const TABS_IN_VIEW = 3;

interface Props {
  vehicles: NearbyVehicleEntry[];
  types: string[];
  activeType: string | null;
  filtersApplied: boolean;
  onTypeChange(type: string | null): void;
  onBookAhead(): void;
}

/** The list's header, which scrolls with it. */
export const NearbyVehiclesHeader = memo(
  ({ vehicles, types, activeType, filtersApplied, onTypeChange, onBookAhead }: Props) => {
    const styles = useStyles(sheet);
    const hasLocation = useHasLocation();
    const isLocationOn = useAppSelector(({ map }) => map.isEnabledLocation);
    const hasTabs = types.length > 1 && !filtersApplied && isLocationOn;
    const { count, distance } = summarizeNearbyVehicles(vehicles);
    return (
      <View style={styles.header}>
        <BookAhead onPress={onBookAhead} />
        {hasTabs && (
          <TabBar
            items={[
              {
                key: ALL_TYPES,
                title: strings('Map.nearbyAllTypes'),
                testID: nearbyVehicleTypeTabTestID('all'),
              },
              ...types.map((type, place) => ({
                key: type,
                title: typeLabel(type),
                testID: nearbyVehicleTypeTabTestID(place),
              })),
            ]}
            index={activeType === null ? 0 : types.indexOf(activeType) + 1}
            onIndexChange={(index) => onTypeChange(types[index - 1] ?? null)}
            scrollable={types.length > TABS_IN_VIEW}
            testID={MapTestID.nearbyVehicleTypeTabs}
          />
        )}
        {hasLocation && count > 0 && (
          <Text variant="paragraph.small" color="text.sub" testID={MapTestID.nearbyVehiclesSummary}>
            {strings('Map.nearbySummary', { count, distance })}
          </Text>
        )}
      </View>
    );
  },
);

/** The way to the vehicles that stand at stations and are booked for a time. */
export function BookAhead({ onPress }: { onPress(): void }) {
  const styles = useStyles(sheet);
  const canBook = useAppSelector((state) => selectBooking(state).booking === true);
  const isReadyForPickUp = useAppSelector(selectIsBookingReadyForPickUp);
  const run = useAuthorizedAction();
  if (!canBook) return null;
  return (
    <Button
      title={strings('Map.bookAhead')}
      variant="outline"
      size="small"
      onPress={() => run(onPress)}
      renderLeftElement={({ fontSize, textColor }) => (
        <Icon name="CalendarEventLine" size={fontSize} color={textColor} />
      )}
      renderRightElement={() =>
        isReadyForPickUp && <Dot pulsing style={styles.dot} testID={MapTestID.bookAheadPickUpDot} />
      }
      testID={MapTestID.bookAheadButton}
    />
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  header: { gap: spacing['2'], paddingBottom: spacing['2'] },
  dot: { position: 'relative', top: 0, end: 0 },
}));
