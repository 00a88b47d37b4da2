/*
 * Shows the station search as a screen: the bar on top, and below it a loader or the list of
 * stations and addresses. The text and the results come from the search hook, and a tapped row
 * goes to the choice hook, which leads back to the map. The field gets its focus only after the
 * screen's transition.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import Animated, { FadeInDown, FadeOutDown } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { SearchEntry } from '#/backend/queries';
import { EmptyState, FlatList, Loader, StyleSheet, useStyles } from '#/design';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { StationSearchBar } from './bar';
import { useSearchChoice } from './choice';
import { AddressResultItem, StationResultItem } from './rows';
import { useStationSearch } from './search';
import { StationSearchTestID } from './test-ids';

/**
 * Adds this screen's parameters to the app's route types, so that useRoute('StationSearch') knows
 * them.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    StationSearch: { stationSearchText?: string } | undefined;
  }
}

export const stationSearchNavigationOptions = (): NativeStackNavigationOptions => ({ headerShown: false });

/** Milliseconds after which the screen counts as shown: a browser shows it at once, and doesn't say so. */
const LONGEST_TRANSITION = 600;

/** The keyboard comes up once the screen has slid in. */
function useFocusAfterTransition() {
  const field = useRef<{ focus(): void }>(null);
  const navigation = useAppNavigation();
  useEffect(() => {
    // Runs from the event or the timer, whichever comes first. An event after 350 ms clears the
    // timer, so the 600 ms one doesn't focus the field a second time, perhaps after the rider has
    // closed the keyboard.
    const focus = () => {
      clearTimeout(timer);
      field.current?.focus();
    };
    const timer = setTimeout(focus, LONGEST_TRANSITION);
    // The event name is cast because the general navigation type doesn't list this event of the
    // native stack.
    const stop = navigation.addListener(
      'transitionEnd' as never,
      (event: { data?: { closing?: boolean } }) => {
        // The event also comes when the screen slides out, and the keyboard must not come up then.
        if (!event.data?.closing) focus();
      },
    );
    // Both have to be stopped, or a screen left within the 600 ms would still run its timer after
    // it is gone.
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [navigation]);
  return field;
}

/**
 * A station and an address may have the same id, so the type goes in front: the station with id 7
 * gets the key station-7.
 */
const keyOf = ({ type, data }: SearchEntry) => `${type}-${data.id}`;

/** Finds a station or an address, and leads the map there. */
export function StationSearchScreen() {
  const styles = useStyles(sheet);
  const { top } = useSafeAreaInsets();
  const field = useFocusAfterTransition();
  // The route's text is only the starting value. The hook keeps its own text from then on, so
  // later changes of the parameter don't reach the field.
  const search = useStationSearch(useRoute('StationSearch').params?.stationSearchText);
  // There is one lookup flag for the whole list: while an address is being retrieved, all address
  // rows are disabled and show a loader, and station rows can still be pressed.
  const { chooseStation, chooseAddress, isLookingUp } = useSearchChoice();

  return (
    <View style={[styles.screen, { paddingTop: top + 8 }]}>
      <StationSearchBar
        ref={field}
        searchQuery={search.text}
        onChangeText={search.type}
        onClear={search.clear}
      />
      {search.isFirstLoad ? (
        <Loader center />
      ) : (
        <FlatList
          data={search.results}
          isError={Boolean(search.failure)}
          error={search.failure}
          onRetry={search.retry}
          keyExtractor={keyOf}
          renderItem={({ item }) => (
            <Animated.View entering={FadeInDown.duration(500)} exiting={FadeOutDown.duration(500)}>
              {item.type === 'station' ? (
                <StationResultItem station={item.data} onPress={chooseStation} />
              ) : (
                <AddressResultItem address={item.data} onPress={chooseAddress} isLoading={isLookingUp} />
              )}
            </Animated.View>
          )}
          itemSpacing="4"
          ListHeaderComponent={
            <View style={styles.progress}>
              {search.isRefreshing && <Loader size={16} color="brand.base" />}
            </View>
          }
          ListFooterComponent={search.isLoadingMore ? <Loader color="icon.soft" style={styles.more} /> : null}
          ListEmptyComponent={
            <EmptyState
              title={strings('StationSearch.emptyState')}
              testID={StationSearchTestID.emptyStateView}
            />
          }
          onEndReached={search.loadMore}
          onRetryPage={search.isPageMissing ? search.loadMore : undefined}
          onEndReachedThreshold={0.3}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="on-drag"
          contentContainerStyle={styles.list}
        />
      )}
    </View>
  );
}

/**
 * The bottom inset is added to the list's padding and not to the screen, so rows scroll through to
 * the lower edge and the last one can still be brought clear of it.
 */
const sheet = StyleSheet.create(({ colors, spacing }, { insets }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  progress: { height: 12, marginVertical: 8, alignItems: 'center', justifyContent: 'center' },
  more: { alignItems: 'center', padding: spacing['4'] },
  list: { paddingHorizontal: spacing['4'], paddingBottom: insets.bottom + spacing['4'] },
}));
