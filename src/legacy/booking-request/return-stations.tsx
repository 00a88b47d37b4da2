import { useMemo, useState } from 'react';
import { FlatList, Keyboard, Pressable } from 'react-native';
import { ActionScreen, Screen } from '#/components/layouts';
import { Icon, Text, TextField, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { isRtlSet } from '#/foundation/layout-direction';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { Branch } from '#/foundation/records';
import { strings } from '#/foundation/translations';
import { useReturnStations } from '../booking-dialog/use-return-stations';
import { Waiting } from './waiting';

declare module '#/foundation/navigation' {
  interface RouteParams {
    EndStationSelectionScreen: { startStationId?: number } | undefined;
  }
}

/** Where a vehicle of the pick-up station may come back to. */
export function EndStationSelectionScreen({ route }: { route: RouteOf<'EndStationSelectionScreen'> }) {
  const navigation = useAppNavigation();
  return (
    <StationPicker
      startStationId={route.params?.startStationId}
      onPick={(endStation) => {
        const { id: stationId, name: stationName } = endStation;
        analytics.track(AnalyticsEvent.ReturnLocationSelected, { stationId, stationName, flow: 'legacy' });
        // The screen below keeps its own pick-up station.
        navigation.navigate('StationAndDateSelectionScreen', { endStation } as never);
      }}
    />
  );
}

interface Props {
  startStationId?: number;
  onPick(station: Branch): void;
}

function StationPicker({ startStationId, onPick }: Props) {
  const styles = useThemedStyles(stylesFn);
  const { stations, isLoading, isError, load } = useReturnStations(startStationId);
  const [text, setText] = useState('');
  const wanted = text.trim().toLowerCase();
  const found = useMemo(
    () => (wanted ? stations.filter(({ name }) => name?.toLowerCase().includes(wanted)) : stations),
    [stations, wanted],
  );
  if (isLoading) return <Waiting />;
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
  const nothing = wanted ? 'noSearchMatches' : 'noReturnStations';
  return (
    <Screen padded={false}>
      <FlatList
        data={found}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => (
          <Pressable
            accessibilityRole="button"
            onPress={() => {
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

const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing, borderRadius } }) => ({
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
