/*
 * Shows the vehicle filter and holds a draft of it until the rider decides. The draft, made of
 * category ids and a battery range, starts from what the store has applied; tiles and slider
 * change only the draft, using the pure helpers of the selection module. Apply and reset both send
 * their result through the same hook, which stores the two filters and then fetches the vehicles
 * again, and both close the sheet afterwards. A type is not stored anywhere: a type tile merely
 * adds or removes the ids of its categories.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import { BottomSheetScrollView } from '#/components/bottom-sheet';
import { Button, Icon, IconName, Image, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { VehicleCategory } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { i18n, operatorStrings, strings } from '#/foundation/texts/translations';
import {
  type BatteryRange,
  filterVehicleCategories,
  getAllVehicles,
  setBatteryRange,
} from '#/rental/actions';
import {
  selectBatteryRange,
  selectFilteredVehicleCategories,
  selectOnDemandFilters,
} from '#/rental/selectors';
import { RangeSlider } from './range-slider';
import {
  isTypeSelected,
  isUnchanged,
  listOfferedTypes,
  nameCategory,
  toggleCategory,
  toggleType,
  WHOLE_RANGE,
} from './selection';

export const VehicleFilterTestID = createTestIDFactory('vehicle-filter', {
  applyButton: 'apply-button',
  resetButton: 'reset-button',
});
/**
 * The number is the place in the list as shown, not a category id, so a button's ID moves with the
 * order of the offer.
 */
export const vehicleFilterTypeTestID = (place: number) => `vehicle-filter-${place}-type-button`;
export const vehicleFilterModelTestID = (place: number) => `vehicle-filter-${place}-model-button`;

/**
 * The text for a type: "Map.Kickscooter" for "KICKSCOOTER". A category without a type stands under its own name.
 */
function nameType(type: string) {
  const key = `Map.${type.charAt(0)}${type.slice(1).toLowerCase()}`;
  // The key is looked up first because a type may also be a category's free name, for which no
  // text need exist.
  return i18n.exists(key) ? operatorStrings(key) : type;
}

function TypeIcon({ type }: { type: string }) {
  // Brings the type into the spelling of the icon names: "KICKSCOOTER" and "kickscooter" both
  // become "Kickscooter".
  const name = type.charAt(0).toUpperCase() + type.slice(1).toLowerCase();
  // The cast holds only because of the check before it. A type without an icon of that name shows
  // its label alone.
  return Object.hasOwn(IconName, name) ? <Icon name={name as IconName} size={36} /> : null;
}

/**
 * One shared array rather than a new [] in each render. The effect that refills the selection
 * depends on the offered list, so a fresh array each time would run it after every render, and its
 * new state would cause the next render without end.
 */
const none: VehicleCategory[] = [];

/** Sets the filter: from now on the map and the list of nearby vehicles show only these. */
function useApplyFilter() {
  const dispatch = useAppDispatch();
  return (categories: number[], range: BatteryRange) => {
    // The full range is stored as null, meaning no battery filter: 0 to 100 becomes null, while 20
    // to 100 is stored as it is.
    const isWhole = range.min === WHOLE_RANGE.min && range.max === WHOLE_RANGE.max;
    // An empty selection also becomes null, so choosing nothing means no restriction rather than
    // no vehicles.
    dispatch(filterVehicleCategories({ vehicleCategories: categories.length ? categories : null }));
    dispatch(setBatteryRange(isWhole ? null : range));
    // Goes last, once both filters have been dispatched; fetching earlier could start from the old
    // ones.
    dispatch(getAllVehicles({ forceFetch: true }));
  };
}

/** Which kinds of vehicles the rider wants to see, and how charged. Nothing changes before "Apply". */
export function VehicleTypeFilterContent({ onClose }: { onClose(): void }) {
  const styles = useStyles(sheet);
  const { track } = useAnalytics();
  const offered = useAppSelector(selectOnDemandFilters).availableVehicleCategories ?? none;
  const appliedCategories = useAppSelector(selectFilteredVehicleCategories);
  const appliedRange = useAppSelector(selectBatteryRange);
  // Read from the store at mount only; null there stands for the whole range.
  const [range, setRange] = useState(appliedRange ?? WHOLE_RANGE);
  const [selected, setSelected] = useState(appliedCategories ?? []);
  // Puts the draft back to the applied categories when those or the offer change. Picks not yet
  // applied are lost at that moment.
  useEffect(() => setSelected(appliedCategories ?? []), [appliedCategories, offered]);
  const types = listOfferedTypes(offered);
  const applyFilter = useApplyFilter();

  const apply = () => {
    const chosen = offered.filter(({ id }) => selected.includes(id));
    // Names for analytics, falling back step by step to the id as text, so no entry is empty. The
    // || also skips an empty name, which ?? would keep.
    const vehicleCategories = chosen.map(
      ({ appProperties, name, id }) => appProperties?.name || name || `${id}`,
    );
    track(AnalyticsEvent.VehicleFilterApplied, { vehicleCategories });
    applyFilter(selected, range);
    onClose();
  };
  // Takes effect at once, without a press on Apply. The constants are passed on directly because
  // the two setters show their values only in the next render; selected and range would still be
  // the old ones here.
  const reset = () => {
    setRange(WHOLE_RANGE);
    setSelected([]);
    applyFilter([], WHOLE_RANGE);
    onClose();
  };

  // Type tiles appear from two types on and model tiles from one category on, while the battery
  // slider is always there. The buttons stand outside the scroll view, so they stay in reach
  // however long the list gets.
  return (
    <View style={styles.whole}>
      <BottomSheetScrollView
        showsVerticalScrollIndicator={false}
        style={styles.whole}
        containerProps={{ style: styles.body }}
      >
        {types.length > 1 && (
          <Group title={strings('Map.vehicleType')}>
            <View style={styles.types}>
              {types.map((type, place) => (
                <Tile
                  key={type}
                  isSelected={isTypeSelected(offered, selected, type)}
                  onPress={() => setSelected(toggleType(offered, selected, type))}
                  style={styles.type}
                  label={nameType(type)}
                  testID={vehicleFilterTypeTestID(place)}
                >
                  <TypeIcon type={type} />
                </Tile>
              ))}
            </View>
          </Group>
        )}
        <Group title={strings('Map.batteryLevel')}>
          <RangeSlider
            step={5}
            minGap={10}
            suffix="%"
            values={[range.min, range.max]}
            onChange={([min, max]) => setRange({ min, max })}
            accessibilityLabel={strings('Map.batteryLevel')}
          />
        </Group>
        {offered.length > 0 && (
          <Group title={strings('Map.vehicleModel')}>
            <View style={styles.models}>
              {offered.map((category, place) => {
                // An empty image address counts as none and falls through to the shared one. If
                // both are missing, an empty view of the same size keeps the tile as tall as its
                // neighbours.
                const uri = category.appProperties?.image || category.sharedProperties?.imageUrl;
                return (
                  <Tile
                    key={category.id}
                    isSelected={selected.includes(category.id)}
                    onPress={() => setSelected(toggleCategory(selected, category.id))}
                    style={styles.model}
                    label={nameCategory(category)}
                    testID={vehicleFilterModelTestID(place)}
                  >
                    {uri ? (
                      <Image
                        source={{ uri }}
                        resizeMode="contain"
                        showLoader={false}
                        style={styles.picture}
                      />
                    ) : (
                      <View style={styles.picture} />
                    )}
                  </Tile>
                );
              })}
            </View>
          </Group>
        )}
      </BottomSheetScrollView>
      <View style={styles.buttons}>
        <Button
          title={strings('Map.resetFilters')}
          variant="secondary"
          onPress={reset}
          style={styles.button}
          testID={VehicleFilterTestID.resetButton}
        />
        <Button
          title={strings('Map.Apply')}
          disabled={isUnchanged(
            { categories: selected, range },
            { categories: appliedCategories, range: appliedRange },
          )}
          onPress={apply}
          style={styles.button}
          testID={VehicleFilterTestID.applyButton}
        />
      </View>
    </View>
  );
}

/**
 * The header role lets screen reader users jump from group to group.
 */
const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={{ gap: 12 }}>
    <Text variant="label.medium" accessibilityRole="header">
      {title}
    </Text>
    {children}
  </View>
);

interface TileProps extends Pick<React.ComponentProps<typeof PressableWithScale>, 'style' | 'testID'> {
  label: string;
  isSelected: boolean;
  onPress(): void;
  children: ReactNode;
}

/**
 * Keeps no state: the owner says whether it is selected and works out the new selection on a
 * press. Border, mark and aria-checked all follow isSelected. The mark is positioned absolutely,
 * so ticking a tile doesn't shift its picture or label.
 */
function Tile({ label, isSelected, onPress, style, testID, children }: TileProps) {
  const styles = useStyles(sheet);
  return (
    <PressableWithScale
      accessibilityRole="checkbox"
      accessibilityLabel={label}
      aria-checked={isSelected}
      onPress={onPress}
      style={[styles.tile, isSelected && styles.selected, style]}
      testID={testID}
    >
      <View style={[styles.mark, isSelected && styles.marked]}>
        {isSelected && <Icon name="Check" size={10} color="brand.onFill" />}
      </View>
      {children}
      <Text variant="label.small" textAlign="center" numberOfLines={2}>
        {label}
      </Text>
    </PressableWithScale>
  );
}

/**
 * Two models of 48% fit in a row and space-between leaves the remaining 4% between them. The
 * button bar adds the bottom inset to its padding to stay clear of the system's edge.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius }, { insets }) => ({
  whole: { flex: 1 },
  body: { gap: spacing['6'], padding: spacing['4'] },
  types: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  type: { flexGrow: 1, flexBasis: 92 },
  models: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 12 },
  model: { width: '48%' },
  picture: { width: '80%', height: 50 },
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing['2'],
    paddingVertical: spacing['4'],
    paddingHorizontal: spacing['1'],
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.md,
  },
  selected: { borderColor: colors.brand.base },
  mark: {
    position: 'absolute',
    top: 8,
    start: 8,
    width: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.round,
    backgroundColor: colors.bg.white,
  },
  marked: { borderColor: colors.brand.base, backgroundColor: colors.brand.base },
  buttons: {
    flexDirection: 'row',
    gap: spacing['3'],
    padding: spacing['4'],
    paddingBottom: insets.bottom + spacing['4'],
    backgroundColor: colors.bg.white,
  },
  button: { flex: 1 },
}));
