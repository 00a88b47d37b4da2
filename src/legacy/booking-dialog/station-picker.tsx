/*
 * Lets the rider search a list of return stations and pick one. useReturnStations gives the
 * stations with their loading and error state, and the component shows a spinner, an error with a
 * reload button, or the list. Typing only filters the stations already loaded. A tap hands the
 * station to the caller, who decides what follows.
 */
import { useMemo, useState } from 'react';
import { FlatList, Keyboard, Pressable } from 'react-native';
import { ActionScreen, Screen } from '#/components/layouts';
import { ActivityIndicator, Icon, Text, TextField, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import type { Branch } from '#/foundation/records';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { useReturnStations } from './use-return-stations';

interface Props {
  startStationId?: number;
  /**
   * Gets the whole record of the tapped row; the picker keeps no selection of its own.
   */
  onPick(station: Branch): void;
}

/** Where a vehicle of the pick-up station may come back to. */
export function StationPicker({ startStationId, onPick }: Props) {
  const styles = useThemedStyles(stylesFn);
  const { stations, isLoading, isError, load } = useReturnStations(startStationId);
  const [text, setText] = useState('');
  // Case and outer spaces don't count: " Main " becomes "main" and finds "Main Station". Spaces
  // alone become an empty text, which filters nothing.
  const wanted = text.trim().toLowerCase();
  // Without a search the stations array itself is passed on. A station without a name is listed
  // then, but no search finds it. The memo keeps the array the same between renders, so the list
  // gets new data only when the stations or the search change.
  const found = useMemo(
    () => (wanted ? stations.filter(({ name }) => name?.toLowerCase().includes(wanted)) : stations),
    [stations, wanted],
  );
  // The early returns stand below the hooks, as React needs the same hooks in the same order on
  // each render. The spinner wins over the error if both flags are set. The search text lives in
  // this component and so outlasts the change from list to spinner and back.
  if (isLoading) {
    return (
      <Screen contentContainerStyle={styles.waiting}>
        <ActivityIndicator size="large" />
      </Screen>
    );
  }
  if (isError) {
    return (
      <ActionScreen
        variant="error"
        icon="alert-triangle"
        title={strings('Booking.returnStationSelectionScreen.error.title')}
        description={strings('Booking.returnStationSelectionScreen.error.description')}
        primaryButtonLabel={strings('Booking.returnStationSelectionScreen.error.reloadButtonTitle')}
        onPrimaryAction={load}
      />
    );
  }
  const nothing = text ? 'noSearchMatches' : 'noReturnStations';
  return (
    <Screen padded={false}>
      <FlatList
        data={found}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => (
          <Pressable
            accessibilityRole="button"
            onPress={() => {
              // The list's "handled" setting lets a tap reach the row while the keyboard is up,
              // but then leaves the keyboard open, so it is closed here.
              Keyboard.dismiss();
              onPick(item);
            }}
            style={({ pressed }) => [styles.row, pressed && styles.pressed]}
          >
            <Text size={4} style={styles.name}>
              {item.name}
            </Text>
            <Icon name={isRtlSet() ? 'left-arrow' : 'right-arrow'} size="sm" />
          </Pressable>
        )}
        ListHeaderComponent={
          <TextField
            value={text}
            onChangeText={setText}
            placeholder={strings('Booking.returnStationSelectionScreen.searchPlaceholder')}
            startIcon="search"
            startIconColor="text.400"
            clearable
            returnKeyType="search"
            onSubmitEditing={() => Keyboard.dismiss()}
            containerStyle={styles.search}
          />
        }
        stickyHeaderIndices={[0]}
        ListEmptyComponent={
          <Text textAlign="center">{strings(`Booking.returnStationSelectionScreen.${nothing}`)}</Text>
        }
        contentContainerStyle={styles.list}
        keyboardShouldPersistTaps="handled"
        refreshing={false}
        onRefresh={load}
      />
    </Screen>
  );
}

/**
 * The search field sticks to the top while the list scrolls, so it has a background of its own to
 * cover the rows that pass beneath it.
 */
const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing, borderRadius } }) => ({
  waiting: { alignItems: 'center', justifyContent: 'center' },
  list: { gap: spacing.xs, paddingHorizontal: spacing.md, paddingBottom: spacing.md },
  search: { paddingVertical: spacing.sm, backgroundColor: contextual.background[0] },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    minHeight: 52,
    paddingHorizontal: spacing.sm,
    borderWidth: 1,
    borderColor: contextual.background[200],
    borderRadius: borderRadius.xs,
  },
  pressed: { opacity: 0.2 },
  name: { flex: 1, fontWeight: '700' },
}));
