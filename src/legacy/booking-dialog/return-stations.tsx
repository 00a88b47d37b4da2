import { useMemo, useState } from 'react';
import { FlatList, Keyboard, Pressable } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { ActionScreen, Screen } from '#/components/layouts';
import { ActivityIndicator, Icon, Text, TextField, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import type { RouteOf } from '#/foundation/navigation';
import { strings } from '#/foundation/translations';
import { returnToCalendar } from './return-to-calendar';
import { useReturnStations } from './use-return-stations';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** Where the trip begins. */
    ReturnStationSelectionScreen: { branchId?: number } | undefined;
  }
}

/** Where a trip that begins at the given station may end. */
export function ReturnStationSelectionScreen({ route }: { route: RouteOf<'ReturnStationSelectionScreen'> }) {
  const styles = useThemedStyles(stylesFn);
  const { stations, isLoading, isError, load } = useReturnStations(route.params?.branchId);
  const [text, setText] = useState('');
  const found = useMemo(() => {
    const wanted = text.trim().toLowerCase();
    return wanted ? stations.filter(({ name }) => name?.toLowerCase().includes(wanted)) : stations;
  }, [stations, text]);

  if (isLoading) {
    return (
      <Screen contentContainerStyle={styles.centered}>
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
  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      <FlatList
        data={found}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => (
          <Pressable
            accessibilityRole="button"
            onPress={() => {
              Keyboard.dismiss();
              returnToCalendar({ returnLocation: item });
            }}
            style={({ pressed }) => [styles.row, pressed && styles.pressed]}
          >
            <Text size={4} style={styles.name}>
              {item.name}
            </Text>
            <Icon name="right-arrow" size="sm" />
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
          <Text textAlign="center" style={styles.nothing}>
            {strings(
              text
                ? 'Booking.returnStationSelectionScreen.noSearchMatches'
                : 'Booking.returnStationSelectionScreen.noReturnStations',
            )}
          </Text>
        }
        keyboardShouldPersistTaps="handled"
        refreshing={false}
        onRefresh={load}
      />
    </SafeAreaView>
  );
}

const stylesFn = createWithTheme(({ colors, metrics: { spacing } }) => {
  const ground = colors.contextual.background[0];
  return {
    screen: { flex: 1, backgroundColor: ground },
    centered: { justifyContent: 'center' },
    search: { padding: spacing.md, backgroundColor: ground },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 52,
      marginHorizontal: spacing.md,
      borderBottomWidth: 1,
      borderBottomColor: colors.contextual.background[200],
    },
    pressed: { opacity: 0.2 },
    name: { flex: 1, fontWeight: '700' },
    nothing: { padding: spacing.md },
  };
});
