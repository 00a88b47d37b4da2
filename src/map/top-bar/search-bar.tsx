/*
 * Draws a search field that can't be typed in: the input takes neither touches nor keyboard focus,
 * so a press lands on the wrapper, which opens the search screen. The text it shows lives in the
 * parameters of the map's route, not in local state. The clear button is a sibling laid over the
 * field's end, so pressing it doesn't open the search; it removes the text and the search pin
 * together.
 */
import { View } from 'react-native';
import { Icon, IconButton, Input, PressableWithScale, StyleSheet, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { besideScreen } from '#/platform/accessibility';
import { selectIsRentalActive } from '#/rental/selectors';
import { useAuthorizedAction } from '../sheets';
import { MapTestID } from '../test-ids';

/** Looks like a field and leads to the search, which has the real one. */
export function MapSearchBar() {
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  // The route may have no parameters at all, and destructuring undefined would throw. An empty
  // text counts as none: the label falls back to the placeholder and the clear button is left out.
  const { stationSearchText } = (useRoute('Map').params ?? {}) as { stationSearchText?: string };
  const isRentalActive = useAppSelector(selectIsRentalActive);
  const { track } = useAnalytics();
  const run = useAuthorizedAction();
  // Completes a translation key: during a rental it reads StationSearch.placeholderActiveRental,
  // otherwise StationSearch.placeholderNoRental. Both must exist in the translations.
  const placeholder = strings(`StationSearch.placeholder${isRentalActive ? 'ActiveRental' : 'NoRental'}`);

  const search = () => {
    track(AnalyticsEvent.MapSearchOpened);
    // Hands over the text now shown, or undefined if there is none.
    navigation.navigate('StationSearch', { stationSearchText });
  };
  return (
    <View style={styles.bar}>
      <PressableWithScale
        activeScale={0.98}
        activeOpacity={0.8}
        accessibilityRole="button"
        accessibilityLabel={stationSearchText || placeholder}
        onPress={() => run(search)}
        testID={MapTestID.searchButton}
      >
        <View style={styles.field} {...besideScreen(true)}>
          <Input
            size="large"
            variant="elevated"
            value={stationSearchText ?? ''}
            placeholder={placeholder}
            tabIndex={-1}
            inputStyle={stationSearchText ? styles.besideClear : undefined}
            LeftElement={<Icon name="Search2Line" size="4" color="icon.soft" />}
          />
        </View>
      </PressableWithScale>
      {stationSearchText ? (
        <IconButton
          icon="Close"
          variant="ghost"
          size="large"
          iconSize="4"
          iconColor="icon.sub"
          accessibilityLabel={strings('PointsOfInterest.close')}
          onPress={() => navigation.setParams({ stationSearchText: undefined, searchPin: undefined })}
          style={styles.clear}
        />
      ) : null}
    </View>
  );
}

/**
 * The extra padding applies only while there is text, and keeps a long one from running under the
 * clear button.
 */
const sheet = StyleSheet.create(({ spacing }) => ({
  /** On a phone that lies on its side, the controls at the other edge are as high as the field. */
  bar: { flex: 1, maxWidth: 480, justifyContent: 'center' },
  field: { pointerEvents: 'none' },
  besideClear: { paddingEnd: spacing['8'] },
  clear: { position: 'absolute', end: 0 },
}));
