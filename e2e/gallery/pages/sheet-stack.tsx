import { NavigationContainer } from '@react-navigation/native';
import { useState } from 'react';
import { View } from 'react-native';
import { BottomSheetHeader, BottomSheetView } from '#/components/bottom-sheet';
import { Button, Text } from '#/design';
import { AppStack, useAppNavigation } from '#/foundation/navigation';
import {
  BottomSheetScreen,
  type SheetNavigation,
  SheetStackNavigator,
  useSheetNavigation,
  useSheetRoute,
  useSheetStackContext,
} from '#/map/sheets';
import { SheetStackProvider } from '#/map/sheets/provider';
import { sheetRules } from '#/map/sheets/rules';
import { Phone } from './sheets';

/** What watchers, the map and other screens do to the sheets. */
const happenings: Record<string, (sheets: SheetNavigation) => void> = {
  'Vehicle 1': (sheets) => sheets.navigate('VehiclePreview', { vehicleId: 1 }),
  'Vehicle 2': (sheets) => sheets.navigate('VehiclePreview', { vehicleId: 2 }),
  Station: (sheets) => sheets.navigate('DockingStation', { id: '42' }),
  'Its vehicle': (sheets) => sheets.push('VehiclePreview', { vehicleId: 3, keepPreviousSheetAttached: true }),
  Hold: (sheets) => sheets.replace('ActiveReservation', { vehicleId: 1 }),
  Cancel: (sheets) => sheets.navigate('CancelReservation', { rentalId: 5, vehicleTooFar: false }),
  Ride: (sheets) => sheets.replace('ActiveRental'),
  'Sign out': (sheets) => sheets.dismissAll(),
};

function Controls() {
  const sheets = useSheetNavigation();
  const { state } = useSheetStackContext();
  return (
    <>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
        {Object.entries(happenings).map(([title, happen]) => (
          <Button
            key={title}
            title={title}
            size="xSmall"
            variant="outline"
            fullWidth={false}
            onPress={() => happen(sheets)}
          />
        ))}
      </View>
      <Text testID="open-sheets">{state?.routes.map(({ name }) => name).join(', ') ?? 'None'}</Text>
    </>
  );
}

function Sheet() {
  const { name, params } = useSheetRoute() ?? {};
  const [taps, setTaps] = useState(0);
  const isSticky = sheetRules.find((rule) => rule.name === name)?.presentation === 'sticky';
  return (
    <BottomSheetScreen
      enablePanDownToClose={!isSticky}
      withBackdrop={false}
      header={<BottomSheetHeader title={name} />}
    >
      <BottomSheetView containerProps={{ spacing: '3', style: { padding: 16 } }}>
        <Text>{JSON.stringify(params)}</Text>
        <Button title={`${name} ${taps}`} size="small" onPress={() => setTaps(taps + 1)} />
      </BottomSheetView>
    </BottomSheetScreen>
  );
}
const screens = sheetRules.map((rule) => ({ ...rule, component: Sheet }));

function Town() {
  const { navigate } = useAppNavigation();
  return (
    <View style={{ flex: 1, backgroundColor: '#B9D3C2' }}>
      <View style={{ padding: 16 }}>
        <Button title="Search" size="small" fullWidth={false} onPress={() => navigate('StationSearch')} />
      </View>
      <SheetStackNavigator />
    </View>
  );
}

function Search() {
  const { goBack } = useAppNavigation();
  return <Button title="Back to the map" onPress={goBack} />;
}

export default () => (
  <SheetStackProvider screens={screens}>
    <Controls />
    <Phone height={560}>
      <NavigationContainer documentTitle={{ enabled: false }}>
        <AppStack.Navigator screenOptions={{ headerShown: false }}>
          <AppStack.Screen name="Map" component={Town} />
          <AppStack.Screen name="StationSearch" component={Search} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Phone>
  </SheetStackProvider>
);
