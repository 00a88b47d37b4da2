/*
 * Draws the parts from which the search screens are built: the text field, a station's row, a
 * group of results that folds, and the row that leads to the cities. They hold no search data:
 * values come in as props, and presses go back out through callbacks. The one piece of state is in
 * `ResultGroup`, which remembers for which results it was unfolded. Names, addresses and the
 * length of the preview come from the matching rules, so that rows show the same text that the
 * filter searches.
 */
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import {
  Icon,
  IconButton,
  type IconName,
  Input,
  PressableWithRipple,
  PressableWithScale,
  StyleSheet,
  Text,
  useStyles,
} from '#/design';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { getLocaleActiveCode, strings } from '#/foundation/texts/translations';
import { formatDistance } from '../places';
import { PREVIEW_COUNT, type StationWithDistance, stationAddress, stationLabel } from './matching';
import { BookingFiltersTestID } from './test-ids';

interface SearchInputProps {
  value: string;
  /**
   * Also called with an empty text by the clear button, so the caller handles clearing and typing
   * in one place.
   */
  onChangeText(text: string): void;
  placeholder: string;
  autoFocus?: boolean;
  testID?: string;
  clearButtonTestID?: string;
}

/**
 * Keeps no text itself: what is shown is `value`, and a caller that ignores `onChangeText` leaves
 * the field unchanged. The placeholder doubles as the accessibility label, because it vanishes
 * from view once text is typed. The clear button is there just while there is text, with a hit
 * area wider than its small icon.
 */
export const SearchInput = ({
  value,
  onChangeText,
  placeholder,
  autoFocus,
  testID,
  clearButtonTestID,
}: SearchInputProps) => (
  <Input
    size="large"
    value={value}
    onChangeText={onChangeText}
    placeholder={placeholder}
    accessibilityLabel={placeholder}
    autoFocus={autoFocus}
    autoCorrect={false}
    returnKeyType="search"
    LeftElement={<Icon name="Search" size="5" color="icon.strong" />}
    RightElement={
      value ? (
        <IconButton
          icon="X"
          variant="ghost"
          size="xSmall"
          iconSize={20}
          hitSlop={12}
          accessibilityLabel="Clear"
          onPress={() => onChangeText('')}
          testID={clearButtonTestID}
        />
      ) : null
    }
    testID={testID}
  />
);

interface StationResultRowProps extends StationWithDistance {
  /**
   * Takes the station as the rider's choice, whereas `onInfoPress` asks to see more about it
   * without choosing it.
   */
  onPress(): void;
  onInfoPress(): void;
  testID?: string;
  infoButtonTestID?: string;
}

/**
 * The texts and the info button are pressed separately. They are siblings, not nested, so a press
 * on the button doesn't also choose the station.
 */
export function StationResultRow({
  station,
  distanceKm,
  onPress,
  onInfoPress,
  testID,
  infoButtonTestID,
}: StationResultRowProps) {
  const styles = useStyles(sheet);
  // Compared with undefined because 0 is a real distance and must be shown. The empty text for an
  // unknown distance is filtered out below, so the line doesn't begin with a stray dot.
  const distance =
    distanceKm === undefined ? '' : formatDistance(distanceKm, 'kilometer', getLocaleActiveCode());
  return (
    <View style={styles.row}>
      <PressableWithRipple accessibilityRole="button" onPress={onPress} style={styles.texts} testID={testID}>
        <Text variant="label.small">{stationLabel(station)}</Text>
        <Text variant="paragraph.xSmall" color="text.sub">
          {[distance, stationAddress(station)].filter(Boolean).join(' · ')}
        </Text>
      </PressableWithRipple>
      <IconButton
        icon="Info"
        variant="ghost"
        size="medium"
        iconSize={20}
        hitSlop={12}
        accessibilityLabel={strings('StationDetails.title')}
        onPress={onInfoPress}
        testID={infoButtonTestID}
      />
    </View>
  );
}

interface ResultGroupProps<Item> {
  icon: IconName;
  title: string;
  /**
   * In the order in which they are to be shown, since the preview takes them from the front.
   */
  items: readonly Item[];
  /** What was found. The items may change with the rider's place, and stay unfolded. */
  found: unknown;
  /**
   * Must be unique within the items. It goes on the `View` around each item, so `renderItem`
   * needn't set a key.
   */
  keyExtractor(item: Item): string | number;
  renderItem(item: Item): ReactNode;
  emptyText: string;
  seeAllText: string;
  headerTestID?: string;
  emptyTestID?: string;
}

/** The first few of what was found, and the others on request. */
export function ResultGroup<Item>({
  icon,
  title,
  items,
  found,
  keyExtractor,
  renderItem,
  emptyText,
  seeAllText,
  headerTestID,
  emptyTestID,
}: ResultGroupProps<Item>) {
  const styles = useStyles(sheet);
  // What is unfolded. It is kept itself, so that what is found next begins short again.
  const [expanded, setExpanded] = useState<unknown>();
  // Compared by identity, so `found` must stay the same object from render to render for as long
  // as the results are the same. An array built anew on each render would fold the group again
  // right after it was opened.
  const isExpanded = expanded === found;
  // With 8 items the group shows 3, the header says 3 of 8, and the button to see all appears.
  // With 3 or fewer all are shown and there is no button, as nothing is hidden.
  const shown = isExpanded ? items : items.slice(0, PREVIEW_COUNT);
  return (
    <View>
      <GroupHeader
        icon={icon}
        title={title}
        count={
          isExpanded || !items.length
            ? strings('Bookings.filters.resultsTotal', { count: items.length })
            : strings('Bookings.filters.resultsCount', { shown: shown.length, total: items.length })
        }
        testID={headerTestID}
      />
      {items.length ? (
        shown.map((item) => (
          <View key={keyExtractor(item)} style={styles.line}>
            {renderItem(item)}
          </View>
        ))
      ) : (
        <Text variant="paragraph.small" color="text.sub" style={styles.none} testID={emptyTestID}>
          {emptyText}
        </Text>
      )}
      {items.length > PREVIEW_COUNT && (
        <PressableWithRipple
          accessibilityRole="button"
          onPress={() => setExpanded(isExpanded ? undefined : found)}
          style={styles.more}
        >
          <Text variant="label.small" color="brand.base">
            {isExpanded ? strings('Bookings.filters.showLess') : seeAllText}
          </Text>
          <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="4" color="brand.base" />
        </PressableWithRipple>
      )}
    </View>
  );
}

interface GroupHeaderProps {
  icon: IconName;
  title: string;
  /**
   * Shown as a badge at the end of the line. The city screens leave it out and put the number into
   * the title instead.
   */
  count?: string;
  testID?: string;
}

/**
 * The title is upper-cased here, so callers pass it as it is translated.
 */
export function GroupHeader({ icon, title, count, testID }: GroupHeaderProps) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.header} testID={testID}>
      <Icon name={icon} size="4" color="icon.strong" />
      <Text accessibilityRole="header" variant="subheading.xxSmall" fontWeight="700" style={styles.title}>
        {title.toLocaleUpperCase()}
      </Text>
      {count ? (
        <View style={styles.count}>
          <Text variant="paragraph.xSmall">{count}</Text>
        </View>
      ) : null}
    </View>
  );
}

/**
 * The caret follows the layout direction: it points left when the layout runs from right to left,
 * as in `ResultGroup`.
 */
export function BrowseCitiesRow({ onPress }: { onPress(): void }) {
  const styles = useStyles(sheet);
  return (
    <PressableWithScale
      accessibilityRole="button"
      onPress={onPress}
      style={styles.browse}
      testID={BookingFiltersTestID.browseCitiesButton}
    >
      <View style={styles.texts}>
        <Text variant="label.medium">{strings('Bookings.filters.browseCities')}</Text>
        <Text variant="paragraph.xSmall" color="text.sub">
          {strings('Bookings.filters.browseCitiesHint')}
        </Text>
      </View>
      <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="4" color="icon.sub" />
    </PressableWithScale>
  );
}

/**
 * `texts` takes the width that the button or caret beside it leaves, and its least height of 56
 * keeps a row easy to hit even when it holds a single short line.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'] },
  texts: {
    flex: 1,
    minHeight: 56,
    justifyContent: 'center',
    gap: spacing['0.5'],
    paddingVertical: spacing['2'],
  },
  line: { borderBottomWidth: 1, borderBottomColor: colors.stroke.soft },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'], paddingVertical: spacing['2'] },
  title: { flex: 1, letterSpacing: 0.22 },
  count: {
    paddingHorizontal: spacing['2'],
    paddingVertical: spacing['0.5'],
    borderRadius: borderRadius.round,
    backgroundColor: colors.bg.weak,
  },
  none: { paddingVertical: spacing['3'] },
  more: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: spacing['1'] },
  browse: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['2'],
    paddingHorizontal: spacing['4'],
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.md,
  },
}));
