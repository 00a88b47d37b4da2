import { NavigationContainer } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { ToastProvider } from '#/design';
import { logoutUser } from '#/foundation/actions/auth';
import { checkLocationPermissionMap } from '#/foundation/actions/map';
import { analytics } from '#/foundation/analytics';
import { AppStack, navigationRef } from '#/foundation/navigation';
import type { Vehicle } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { groupRideStarted } from '#/group-ride/state';
import { useRentalActiveRoute } from '#/map/layers/rental-route';
import { leadsSomewhere } from '#/map/layers/routes';
import { useOpenVehicle } from '#/map/screen/open-vehicle';
import {
  MapActionsProvider,
  SheetStackNavigator,
  useSheetNavigation,
  useSheetStackContext,
} from '#/map/sheets';
import { useRentalsSync } from '#/map/sheets/rentals-sync';
import { useSearchChoice } from '#/map/station-search/choice';
import { handles } from '#/platform/browser/handles';
import { startDispatchEveryMinutes } from '#/rental/actions';
import { center, openApp, pass, uninstallApp } from '#tests/app';
import { busyVehicles, vehiclesOf } from '../../../sandbox/fleet/vehicles';
import { cancel, end, park, reserve, start } from '../../../sandbox/rides/rides';
import { kilometersBetween } from '../../../sandbox/town/ground';
import { MapWatchers } from '.';

// Motion would look through all that it can reach, native modules included.
jest.mock('react-native-reanimated/lib/module/mappers', () => ({ startMapper() {}, stopMapper() {} }));

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

/** What the rider's finger reaches on the map, and what lies open over it. */
let map: ReturnType<typeof useTown>;
function useTown() {
  useRentalsSync();
  const isWayShown = [useRentalActiveRoute(), useAppSelector(leadsSomewhere)].includes(true);
  return {
    isWayShown,
    open: useSheetNavigation().navigate,
    openVehicle: useOpenVehicle({ current: null }, async () => {}),
    chooseStation: useSearchChoice().chooseStation,
    sheets: useSheetStackContext().state?.routes.map(({ name }) => name) ?? [],
  };
}

function Town() {
  map = useTown();
  return (
    <>
      <MapWatchers openVehicle={map.openVehicle} />
      <SheetStackNavigator />
    </>
  );
}

const POLL = 7000;

async function openTown() {
  const app = await openApp();
  const { control } = app.operator;
  control.fail({ path: '/tutorials', body: [], times: 99 });
  control.setSetting('additions.insurance', { insurancePrompt: false });
  control.setSetting('rental', { cancelReservationFeedback: false, cancelReservationConfirmation: false });
  app.intercept(async ({ url }) =>
    url.includes('/route?') ? Response.json({ paths: [{ time: 120_000, points: 'abc' }] }) : undefined,
  );
  Object.assign(handles, {
    permissions: { location: 'granted' },
    position: { latitude: center[1], longitude: center[0], timestamp: 0 },
  });
  await app.start();
  await app.signIn();
  app.dispatch(checkLocationPermissionMap(true));
  app.dispatch(startDispatchEveryMinutes());
  await render(
    <Provider store={app.store}>
      <BottomSheetStack>
        <ToastProvider>
          <MapActionsProvider>
            <NavigationContainer ref={navigationRef}>
              <AppStack.Navigator>
                <AppStack.Screen name="Map" component={Town} />
              </AppStack.Navigator>
            </NavigationContainer>
          </MapActionsProvider>
        </ToastProvider>
      </BottomSheetStack>
    </Provider>,
  );
  const wait = async (milliseconds = POLL) => {
    await act(() => pass(milliseconds));
    // What has come then is drawn within the next pictures, a sheet after its first one.
    for (let picture = 0; picture < 3; picture++) await act(() => pass(20));
  };
  await wait();

  const rider = control.rider('demo@fernwick.example')!;
  const tenant = control.tenant();
  const away = ({ position }: Vehicle) => kilometersBetween(position.coordinates, center);
  const [mine, other] = vehiclesOf(tenant)
    .filter(({ id, categoryId }) => categoryId === 1 && !busyVehicles(tenant).has(id))
    .sort((one, next) => away(one) - away(next)) as [Vehicle, Vehicle];
  const nameOf = (test: (vehicle: Vehicle) => boolean) => (test(mine) ? 'mine' : test(other) ? 'other' : '?');

  return {
    ...app,
    control,
    wait,
    /** Makes the hold on a second phone. */
    holds: (vehicle: 'mine' | 'other' = 'mine') => reserve(rider, { mine, other }[vehicle]),
    async looksAt(vehicle: 'mine' | 'other') {
      await act(async () => void map.openVehicle({ mine, other }[vehicle]));
      await wait(1000);
    },
    async beginsGroup() {
      const { id: vehicleId, code, categoryId, branchId } = mine;
      await act(async () => {
        app.dispatch(groupRideStarted({ seed: { vehicleId, code, categoryId, branchId } }));
        map.open('ActiveRental', { view: 'all' });
      });
      await wait(1000);
    },
    async looksAtStation() {
      const { dockingStations } = app.state().docking.getDockingStations;
      const station = dockingStations.find(({ info }) => info?.position);
      await act(async () => map.chooseStation(station!));
      await wait(1000);
    },
    async goesBack() {
      await act(async () => void handles.goBack());
      await wait(1000);
    },
    async presses(button: string) {
      const { onClick } = screen.getByTestId(new RegExp(`${button}-button$`)).props;
      // The press is over long before its answer comes.
      await act(async () => void onClick({}));
    },
    /** The open sheets, the vehicle in front, the buttons that can be pressed, and where the way leads. */
    sees() {
      const plate = screen.queryByTestId(/vehicle-identifier$/)?.props.children;
      const buttons = ['reserve', 'rent', 'cancel', 'end'].filter((name) =>
        screen
          .queryAllByTestId(new RegExp(`${name}-button$`))
          .some(({ props }) => !props.accessibilityState?.disabled),
      );
      const { lastRequestParams: way } = app.state().map.getDirection;
      return [
        map.sheets.join(' '),
        plate && nameOf(({ licensePlate }) => licensePlate === plate),
        buttons.join(' '),
        map.isWayShown && way
          ? nameOf(({ position }) => position.coordinates[0] === way.startLng)
          : undefined,
      ];
    },
  };
}
type Rider = Awaited<ReturnType<typeof openTown>>;

const hold = ['ActiveReservation', 'mine', 'rent cancel', 'mine'];
const ride = ['ActiveRental', 'mine', 'end', undefined];
const nothing = ['', undefined, '', undefined];

test.each<[what: string, happens: (rider: Rider) => unknown, sees: unknown[]]>([
  [
    'a hold made elsewhere, while the rider looks at another vehicle',
    async ({ looksAt, holds }) => {
      await looksAt('other');
      holds();
    },
    hold,
  ],
  [
    'a hold made elsewhere, while the rider looks at a station',
    async ({ looksAtStation, holds }) => {
      await looksAtStation();
      holds();
    },
    hold,
  ],
  [
    'a hold whose answer comes when the rider looks at the next vehicle',
    async ({ looksAt, presses, goesBack, control, wait }) => {
      await looksAt('mine');
      control.fail({ path: '/rentals', method: 'POST', delay: 3000 });
      await presses('reserve');
      await wait(500);
      await goesBack();
      await looksAt('other');
    },
    hold,
  ],
  [
    'a hold that is given back',
    async ({ looksAt, presses, wait }) => {
      await looksAt('mine');
      await presses('reserve');
      await wait();
      await presses('cancel');
    },
    nothing,
  ],
  [
    'a hold that has run out',
    async ({ control, looksAt, presses, wait }) => {
      control.setRules({ holdSeconds: 10 });
      await looksAt('mine');
      await presses('reserve');
      await wait(10_000);
    },
    nothing,
  ],
  [
    'a look at another vehicle during a hold',
    async ({ holds, wait, looksAt }) => {
      holds();
      await wait();
      await looksAt('other');
    },
    ['ActiveReservation VehiclePreview', 'other', '', 'other'],
  ],
  [
    'a hold after a look at another vehicle',
    async ({ holds, wait, looksAt, goesBack }) => {
      holds();
      await wait();
      await looksAt('other');
      await goesBack();
    },
    hold,
  ],
  [
    'a hold after a look at a station',
    async ({ holds, wait, looksAtStation, goesBack }) => {
      holds();
      await wait();
      await looksAtStation();
      await goesBack();
    },
    hold,
  ],
  [
    'a hold that ends elsewhere, while the rider looks at another vehicle',
    async ({ holds, wait, looksAt }) => {
      const mine = holds();
      await wait();
      await looksAt('other');
      cancel(mine);
    },
    ['VehiclePreview', 'other', 'reserve rent', 'other'],
  ],
  [
    'a hold that runs out, while the rider looks at another vehicle',
    async ({ control, holds, wait, looksAt }) => {
      control.setRules({ holdSeconds: 12 });
      holds();
      await wait();
      await looksAt('other');
    },
    ['VehiclePreview', 'other', 'reserve rent', 'other'],
  ],
  [
    'a hold that is given up for another one elsewhere',
    async ({ holds, wait }) => {
      const mine = holds();
      await wait();
      cancel(mine);
      holds('other');
    },
    ['ActiveReservation', 'other', 'rent cancel', 'other'],
  ],
  [
    'a hold that becomes a ride elsewhere, while the rider looks at another vehicle',
    async ({ holds, wait, looksAt }) => {
      const mine = holds();
      await wait();
      await looksAt('other');
      start(mine, null);
    },
    ride,
  ],
  [
    'a ride that begins here',
    async ({ looksAt, presses }) => {
      await looksAt('mine');
      await presses('rent');
    },
    ride,
  ],
  [
    'a parked ride after a look at a station',
    async ({ holds, wait, looksAtStation, goesBack }) => {
      const mine = holds();
      start(mine, null);
      park(mine);
      await wait();
      await looksAtStation();
      await goesBack();
    },
    ['ActiveRental', 'mine', 'end', 'mine'],
  ],
  [
    'a group that was begun with one vehicle, while the rider looks at the next',
    async ({ looksAt, beginsGroup }) => {
      await looksAt('mine');
      await beginsGroup();
      await looksAt('other');
    },
    ['ActiveRental VehiclePreview', 'other', 'rent', 'other'],
  ],
  [
    'a ride that the operator ends',
    async ({ holds, wait }) => {
      const mine = holds();
      start(mine, null);
      await wait();
      end(mine);
    },
    nothing,
  ],
  [
    'a ride whose rider signs out',
    async ({ holds, wait, dispatch }) => {
      start(holds(), null);
      await wait();
      await act(async () => void dispatch(logoutUser()));
    },
    nothing,
  ],
])('%s', async (_, happens, seen) => {
  const rider = await openTown();
  await happens(rider);
  await rider.wait();
  expect(rider.sees()).toEqual(seen);
});

test('a held vehicle whose start is answered late opens the ride once', async () => {
  const { holds, presses, control, wait, sees } = await openTown();
  const track = jest.spyOn(analytics, 'track');
  holds();
  await wait();
  control.fail({ path: '/rentals/*/operation', method: 'POST', delay: 3000 });
  await presses('rent');
  await wait();
  expect(sees()).toEqual(ride);
  expect(track.mock.calls.filter(([event]) => event === 'active_rental_opened')).toHaveLength(1);
});
