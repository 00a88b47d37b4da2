import { act, renderHook, screen } from '@testing-library/react-native';
import { type PropsWithChildren, useState } from 'react';
import { Text } from 'react-native';
import { useOnSheetClosed, useSheetRoute, useSheetRouteParams, useSheetStackContext } from './context';
import type { SheetNavigation } from './navigation';
import { SheetStackNavigator } from './navigator';
import { SheetStackProvider } from './provider';
import type { SheetEntry } from './routes';
import { sheetRules } from './rules';

let closed: string[] = [];
let drawings = 0;

/** A sheet that says its name, what it was told, and how many were drawn before it. */
function Sheet() {
  const name = useSheetRoute()!.name;
  const [drawing] = useState(() => ++drawings);
  useOnSheetClosed(() => closed.push(name));
  return <Text>{`${name} ${JSON.stringify(useSheetRouteParams(name))} ${drawing}`}</Text>;
}
const screens = sheetRules.map((rule) => ({ ...rule, component: Sheet }));

async function openStack() {
  closed = [];
  drawings = 0;
  const { result } = await renderHook(useSheetStackContext, {
    wrapper: ({ children }: PropsWithChildren) => (
      <SheetStackProvider screens={screens}>
        {children}
        <SheetStackNavigator />
      </SheetStackProvider>
    ),
  });
  const { navigation } = result.current;
  return {
    does: (steps: (sheets: SheetNavigation) => void) => act(async () => steps(navigation)),
    open: () => result.current.state?.routes.map(({ name }) => name).join(' '),
    front: () => result.current.state?.routes.at(-1) as SheetEntry,
    visible: () => screen.queryAllByText(/./).map(({ props }) => props.children),
  };
}

const hold = { vehicleId: 9 };
const cancel = { rentalId: 1, vehicleTooFar: false };

test.each<[what: string, steps: ((sheets: SheetNavigation) => void)[], left: string | undefined]>([
  [
    'a vehicle tapped beside an open station leaves only the vehicle',
    [
      (to) => to.navigate('DockingStation', { id: 42 }),
      (to) => to.navigate('VehiclePreview', { vehicleId: 1 }),
    ],
    'VehiclePreview',
  ],
  [
    'a vehicle chosen at a station leads back there',
    [
      (to) => to.navigate('DockingStation', { id: 42 }),
      (to) => to.push('VehiclePreview', { vehicleId: 1 }),
      (to) => to.goBack(),
    ],
    'DockingStation',
  ],
  [
    'what a rider is asked at the start of a ride stays before the ride',
    [
      (to) => to.navigate('VehiclePreview', { vehicleId: 1 }),
      (to) => to.navigate('CleanlinessRating', { rentalId: 1 }),
      (to) => to.navigate('ActiveRental', { rentalId: null }),
      (to) => to.replace('ActiveRental'),
      (to) => to.navigate('CleanlinessRating', { rentalId: 1 }),
      (to) => to.navigate('ActiveRental', { rentalId: null }),
    ],
    'ActiveRental CleanlinessRating',
  ],
  [
    'the last sheet that closes leaves nothing',
    [(to) => to.navigate('Radar'), (to) => to.goBack(), (to) => to.goBack(), (to) => to.popToTop()],
    undefined,
  ],
  [
    'a hold can’t be left',
    [
      (to) => to.navigate('ActiveReservation', hold),
      (to) => to.goBack(),
      (to) => to.pop(),
      (to) => to.popToTop(),
    ],
    'ActiveReservation',
  ],
  [
    'a hold opens alone, and the way back ends there',
    [
      (to) => to.navigate('DockingStation', { id: 42 }),
      (to) => to.navigate('Radar'),
      (to) => to.navigate('ActiveReservation', hold),
      (to) => to.navigate('CancelReservation', cancel),
      (to) => to.pop(3),
    ],
    'ActiveReservation',
  ],
  [
    'a hold that ends takes the question whether to cancel it along, but not the vehicle before it',
    [
      (to) => to.navigate('ActiveReservation', hold),
      (to) => to.navigate('CancelReservation', cancel),
      (to) => to.navigate('VehiclePreview', { vehicleId: 1 }),
      (to) => to.navigate('RewardInfo'),
      (to) => to.dismiss('ActiveReservation'),
    ],
    'VehiclePreview RewardInfo',
  ],
  [
    'a ride takes the place of the hold',
    [(to) => to.navigate('ActiveReservation', hold), (to) => to.replace('ActiveRental')],
    'ActiveRental',
  ],
  [
    'a ride that began with a tutorial leaves no dead hold below it',
    [
      (to) => to.navigate('ActiveReservation', hold),
      (to) => to.navigate('Radar'),
      (to) => to.replace('ActiveRental'),
    ],
    'ActiveRental',
  ],
  [
    'without any sheet, replacing opens one',
    [(to) => to.replace('ActiveReservation', hold)],
    'ActiveReservation',
  ],
  [
    'a tap on the map that closes what isn’t open changes nothing',
    [(to) => to.navigate('Radar'), (to) => to.dismiss('PointOfInterest')],
    'Radar',
  ],
  [
    'everything closes, also a ride',
    [(to) => to.navigate('ActiveRental'), (to) => to.navigate('ExtendBooking'), (to) => to.dismissAll()],
    undefined,
  ],
])('%s', async (_, steps, left) => {
  const { does, open } = await openStack();
  await does((sheets) => {
    for (const step of steps) step(sheets);
  });
  expect(open()).toBe(left);
});

test('an open sheet is told something else in place of what it knew', async () => {
  const { does, front, visible } = await openStack();
  await does((to) => to.navigate('ActiveRental', { rentalId: 7 }));
  const { key } = front();
  await does((to) => to.navigate('VehiclePreview', { vehicleId: 1 }));
  await does((to) => to.navigate('ActiveRental', { view: 'all' }));
  expect(front()).toMatchObject({ key, params: { view: 'all' } });
  expect(visible()).toEqual(['ActiveRental {"view":"all"} 3']);
  expect(closed).toEqual(['VehiclePreview']);
  await does((to) => to.navigate('DockingStation', { id: '42' }));
  expect(front().params).toEqual({ id: 42 });
});

test('a sheet stays drawn below one that leaves it in sight, and hears when it has closed for good', async () => {
  const { does, visible } = await openStack();
  await does((to) => to.navigate('ActiveReservation', hold));
  await does((to) => to.navigate('CancelReservation', cancel));
  expect(visible()).toEqual([
    expect.stringContaining('ActiveReservation'),
    expect.stringContaining('Cancel'),
  ]);
  await does((to) => to.navigate('RewardInfo'));
  expect(visible()).toEqual(['RewardInfo {} 3']);
  expect(closed).toEqual([]);
  await does((to) => to.dismissAll());
  expect(visible()).toEqual([]);
  expect(closed).toEqual(['ActiveReservation', 'CancelReservation', 'RewardInfo']);
});
