import { resetClock, setClock } from '#/foundation/dates/clock';
import { NavigationService } from '#/foundation/navigation';
import { forgetAlerts } from '#/platform/alert';
import { takePhoto } from '#/rental-end/after-ride';
import { createOperator, openSignedIn, pass, settle, uninstallApp } from '#tests/app';
import { startRider } from '#tests/backend';
import { getActiveRental, parkingReportCompleted, rentalOperation } from './actions';
import { endDrive } from './end';
import { forgetGivenForEnd, givenForEnd } from './given-for-end';

const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();

test('what was given for an end that failed counts for the next one, until the rider drives on', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(NavigationService, 'isOpen').mockReturnValue(true);
  await uninstallApp();
  const operator = createOperator({ vehicles: 20 });
  operator.control.setSetting('rental', { parkingReport: true });
  const { start, state, dispatch } = await openSignedIn(operator, 'riding');
  await start();
  await pass(5000);
  const { id: rentalId } = state().map.allRentals[0]!;
  const ends = () => operator.control.received(`POST /rentals/${rentalId}/operation`).map(({ body }) => body);
  const reports = () => navigate.mock.calls.filter(([route]) => route === 'ParkingReportScreen');
  const refuseNext = () => operator.control.fail({ path: '/rentals/*/operation', status: 409 });
  const parkingReport = { note: 'Behind the kiosk' };

  refuseNext();
  dispatch(
    takePhoto({ photoName: 'parking.jpg', type: 'image/jpg', uri: 'data:image/jpeg;base64,AAAA', rentalId }),
  );
  await pass(2000);
  dispatch(parkingReportCompleted({ parkingReport }));
  await pass(5000);
  forgetAlerts();
  const given = ends().at(-1) as { fileId: number };
  expect(given).toMatchObject({ operationType: 'END', fileId: expect.anything(), parkingReport });

  dispatch(rentalOperation({ rentalId, state: 'PARK' }));
  await pass(5000);
  refuseNext();
  endDrive(rentalId, true);
  await pass(1000);
  expect(reports().at(-1)).toEqual(['ParkingReportScreen', parkingReport]);
  dispatch(parkingReportCompleted({ parkingReport }));
  await pass(5000);
  forgetAlerts();
  expect(ends().at(-1)).toEqual(given);

  dispatch(rentalOperation({ rentalId, state: 'DRIVE' }));
  await pass(5000);
  navigate.mockClear();
  endDrive(rentalId, false);
  await pass(1000);
  expect(reports()).toEqual([['ParkingReportScreen', undefined]]);
  dispatch(parkingReportCompleted({ parkingReport }));
  await pass(5000);
  expect(ends().at(-1)).toEqual({ operationType: 'END', parkingReport });
});

const HERE = [16, 48];
/** More than 50 metres away, as phones and vehicles report between houses. */
const ACROSS = [16.001, 48];
const FAR = [16.1, 48];

test.each<[what: string, seen: [second: number, place: number[]][], isKept: boolean]>([
  ['stands still', [[6, [16.0001, 48]]], true],
  ['seems to stand elsewhere for once', [[6, ACROSS]], true],
  [
    'is back from where it seemed to stand',
    [
      [6, ACROSS],
      [12, HERE],
    ],
    true,
  ],
  [
    'stands elsewhere',
    [
      [6, ACROSS],
      [12, ACROSS],
      [18, ACROSS],
    ],
    false,
  ],
  ['was driven on while the phone was in a pocket', [[600, ACROSS]], false],
  [
    'is back from a round trip',
    [
      [600, FAR],
      [1200, HERE],
    ],
    false,
  ],
])('a vehicle that %s after an end that failed', async (_, seen, isKept) => {
  let coordinates = HERE;
  const { dispatch, leave } = await startRider(({ path }) => {
    const vehicle = { id: 10, position: { type: 'Point', coordinates } };
    return { body: path.startsWith('/rentals') ? [{ id: 1, state: 'ACTIVE', vehicle }] : [] };
  });
  const start = Date.now();
  const look = async (second: number, place: number[]) => {
    coordinates = place;
    setClock(() => start + second * 1000);
    dispatch(getActiveRental());
    await settle();
  };
  await look(0, HERE);
  givenForEnd(1).isPluggedIn = true;
  for (const [second, place] of seen) await look(second, place);
  expect(Boolean(givenForEnd(1).isPluggedIn)).toBe(isKept);
  forgetGivenForEnd(1);
  resetClock();
  leave();
});
