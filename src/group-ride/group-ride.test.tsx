import { BottomSheetModalProvider } from '@gorhom/bottom-sheet';
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, renderAsync, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { ThemeProvider, ToastProvider } from '#/design';
import { logoutUser } from '#/foundation/actions/auth';
import { AppStack, NavigationService } from '#/foundation/navigation';
import { useRentalsSync } from '#/map/sheets/rentals-sync';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { openApp, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../sandbox/fleet/vehicles';
import { currentRides } from '../../sandbox/rides/rides';
import { GroupAllContent } from './all-view';
import { groupRideStarted, vehicleQueued } from './state';
import { useGroupRideWatcher } from './watcher';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  jest.spyOn(NavigationService, 'push').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

type App = Awaited<ReturnType<typeof openApp>>;

function Group() {
  useRentalsSync();
  useGroupRideWatcher();
  return <GroupAllContent />;
}

/** The group's sheet, as the rider has it in hand. */
async function show(app: App) {
  await renderAsync(
    <Provider store={app.store}>
      <BottomSheetStack>
        <ThemeProvider>
          <ToastProvider>
            <NavigationContainer>
              <BottomSheetModalProvider>
                <AppStack.Navigator>
                  <AppStack.Screen name="Map" component={Group} />
                </AppStack.Navigator>
              </BottomSheetModalProvider>
            </NavigationContainer>
          </ToastProvider>
        </ThemeProvider>
      </BottomSheetStack>
    </Provider>,
  );
  await act(() => pass(1000));
}

const SCOOTER = 1;
const id = (name: string, number: number) => `group-ride-${name}-${number}`;

/** What each vehicle of the group has written beside it, by its number. */
const statuses = () =>
  [1, 2, 3].map((number) => {
    if (screen.queryByTestId(id('start-button', number))) return 'waiting';
    const shown = ['riding', 'parked', 'ended'].find((state) =>
      screen.queryByTestId(id(`${state}-status-chip`, number)),
    );
    return shown ?? 'gone';
  });

/** Presses a button as a rider does who answers questions with "no" and "yes, end it". */
async function press(name: string, number: number) {
  await act(async () => void fireEvent.press(screen.getByTestId(id(name, number))));
  const told: string[] = [];
  for (let seconds = 0; seconds < 12; seconds++) {
    await act(() => pass(1000));
    const alert = openAlert();
    if (!alert) continue;
    const answer =
      alert.buttons.find(({ text }) => text === 'NO' || text?.startsWith('End ')) ?? alert.buttons[0];
    if (alert.buttons.length === 1) told.push(alert.message ?? alert.title);
    await act(async () => pressAlertButton(answer!.text));
  }
  return told;
}

async function openGroup() {
  const app = await openApp();
  app.operator.control.setSetting('rental', { takePhotoAfterRental: false });
  // The operator has no tutorials in these tests.
  app.intercept(async ({ url }) => (url.includes('/tutorials') ? Response.json([]) : undefined));
  await app.start();
  await app.signIn();
  await pass(5000);
  const tenant = app.operator.control.tenant();
  const scooters = vehiclesOf(tenant).filter(({ categoryId }) => categoryId === SCOOTER);
  app.dispatch(groupRideStarted());
  for (const { id: vehicleId, code, categoryId, branchId } of scooters.slice(-3))
    app.dispatch(vehicleQueued({ vehicleId, code, categoryId, branchId }));
  await show(app);
  const rider = app.operator.control.rider('demo@fernwick.example')!;
  return { ...app, rider };
}

const steps = [
  { button: 'start-button', call: '/rentals', from: 'waiting', to: 'riding' },
  { button: 'park-button', call: '/rentals/*/operation', from: 'riding', to: 'parked' },
  { button: 'end-button', call: '/rentals/*/operation', from: 'parked', to: 'ended' },
];

test('when one of three vehicles fails to start, park or end, the others do, and the rider sees which one is left', async () => {
  const { operator, rider } = await openGroup();
  const refusal = { status: 409, body: { errorCode: 'X1', userMessage: 'This vehicle has no signal.' } };
  for (const { button, call, from, to } of steps) {
    expect(statuses()).toEqual([from, from, from]);
    const told: string[][] = [];
    for (const number of [1, 2, 3]) {
      if (number === 2) operator.control.fail({ method: 'POST', path: call, ...refusal });
      told.push(await press(button, number));
    }
    expect(told).toEqual([[], [expect.stringContaining('no signal')], []]);
    expect(statuses()).toEqual([to, from, to]);
    // The tap wasn't lost: the same button works again.
    if (to !== 'ended') await press(button, 2);
  }
  expect(currentRides(rider)).toHaveLength(1);
  await press('end-button', 2);
  expect([statuses(), currentRides(rider)]).toEqual([['gone', 'gone', 'gone'], []]);
}, 120_000);

test('after a restart running vehicles have new numbers, and waiting ones are gone and cost nothing', async () => {
  const { operator, rider, sent } = await openGroup();
  await press('start-button', 2);
  await press('start-button', 3);
  expect(statuses()).toEqual(['waiting', 'riding', 'riding']);
  await screen.unmountAsync();
  sent();
  const app = await openApp(operator);
  await app.start();
  await pass(5000);
  await show(app);
  expect(statuses()).toEqual(['riding', 'riding', 'gone']);
  expect(currentRides(rider)).toHaveLength(2);
  expect(app.sent().filter((call) => call.startsWith('POST /rentals'))).toEqual([]);
}, 120_000);

test('a vehicle whose start is still prepared when its rider signs out is taken for nobody', async () => {
  const { dispatch, intercept, operator } = await openGroup();
  let arrive = () => {};
  const line = new Promise<undefined>((resolve) => (arrive = () => resolve(undefined)));
  intercept(async ({ url }) => (url.includes('/additions') ? line : undefined));
  await act(async () => void fireEvent.press(screen.getByTestId(id('start-button', 1))));
  await act(async () => {
    await pass(1000);
    dispatch(logoutUser());
    await pass(1000);
    arrive();
    await pass(5000);
  });
  expect(operator.control.received('POST /rentals')).toEqual([]);
}, 120_000);

test('a vehicle starts although nobody says what protection is offered with it', async () => {
  const { intercept } = await openGroup();
  intercept(async ({ url }) => (url.includes('/additions') ? new Promise(() => {}) : undefined));
  await press('start-button', 2);
  expect(statuses()).toEqual(['waiting', 'riding', 'waiting']);
}, 120_000);
