import { act, fireEvent, screen } from '@testing-library/react-native';
import { delay } from '#/foundation/values';
import { type Control, pass } from '#tests/app';
import { chooseDay, openStation, press, textOf } from '#tests/booking-flow';
import { book } from '../../sandbox/bookings/bookings';

const NO_REQUESTS = 13;
/** Books all vehicles of the station until the end of May. */
function takeMay(control: Control, startTime: string) {
  const rider = control.rider('riding@fernwick.example')!;
  for (const vehicleCategoryId of [2, 2, 4, 4, 4, 4]) {
    book(rider, { branchId: NO_REQUESTS, vehicleCategoryId, startTime, endTime: '2026-05-31T22:00:00Z' });
  }
}
const cards = () => screen.queryAllByTestId(/^booking-request-vehicle-\d+-card$/).length;

const tap = async (text: string) => {
  await act(async () => fireEvent.press(screen.getAllByText(text)[0]!));
  await act(() => pass(2000));
};

/** At Market Square, everything is taken from ten to two on the day after tomorrow. */
async function wantTakenTime(times?: [string, string]) {
  const app = await openStation({ stationId: 14, at: '2026-05-04T10:00:00Z', times });
  await press('date-time-row');
  await chooseDay('2026-05-06');
  await press('confirm-button');
  await chooseDay('2026-05-06');
  await press('confirm-button');
  return app;
}

test('a trip that is asked for begins in free time and ends in taken time', async () => {
  await wantTakenTime();
  expect(screen.getByText('Request booking instead')).toBeTruthy();
});

test('who wanted to ask one station sees at the next what is free elsewhere', async () => {
  const { operator } = await wantTakenTime(['10:00', '13:00']);
  await tap('Request booking instead');
  operator.control.pull('Bookable stations', 'University North', 'Others book everything');
  await press('start-station-row');
  await tap('University North');
  expect(screen.queryAllByText('On request')).toEqual([]);
  expect(screen.getAllByText('Different start station').length).toBeGreaterThan(0);
});

test('a request stays one when asking again whether the station takes any fails', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { operator } = await wantTakenTime(['10:00', '13:00']);
  await tap('Request booking instead');
  await act(() => pass(70_000));
  operator.control.fail({ method: 'GET', path: '/settings', lost: 'before' });
  await press('vehicle-0-card');
  await act(() => pass(5000));
  expect(textOf('summary-confirm-button')).toBe('Request');
});

test('a vehicle that others have booked meanwhile gives way to what is free', async () => {
  const { operator } = await openStation({ stationId: NO_REQUESTS, at: '2026-05-04T10:00:00Z' });
  takeMay(operator.control, '2026-05-04T10:00:00Z');
  await press('vehicle-0-card');
  await chooseDay('2026-05-06');
  await press('confirm-button');
  await chooseDay('2026-05-07');
  await press('confirm-button');
  expect(screen.getByText('No vehicles available at University North for this time.')).toBeTruthy();
  expect(screen.getAllByText('Different start station').length).toBeGreaterThan(0);
});

test('on the last of a month, what is free tomorrow counts', async () => {
  await openStation({
    stationId: NO_REQUESTS,
    at: '2026-05-31T14:00:00Z',
    prepare: (control) => takeMay(control, '2026-05-31T14:00:00Z'),
  });
  expect(cards()).toBe(2);
});

test.each([
  ['takes requests', 12, 'vehicle-1-card'],
  ['takes none', NO_REQUESTS, 'vehicle-0-card'],
])(
  'at a station that %s, a vehicle is free from the minute that has begun',
  async (_, stationId, vehicle) => {
    const { intercept, operator } = await openStation({
      stationId,
      at: '2026-05-04T08:15:05Z',
      times: ['10:15', '18:00'],
    });
    // This operator tells the second from which on a vehicle is free.
    intercept(async (request) => {
      if (!request.url.endsWith('/available-stations')) return undefined;
      const answer = await (await operator.app.fetch(request)).text();
      return new Response(answer.replaceAll('T08:16:00', 'T08:15:07'));
    });
    await press(vehicle);
    await chooseDay('2026-05-04');
    expect(textOf('confirm-button')).toBe('Continue');
    await press('confirm-button');
    await chooseDay('2026-05-04');
    await press('confirm-button');
    expect(textOf('summary-start-time-text')).toBe('04 May - 10:15');
  },
);

test('a vehicle that the rider has turned away from is not booked because its times come late', async () => {
  const { intercept } = await openStation({ stationId: 12, at: '2026-05-04T08:00:00Z' });
  let isFirst = true;
  intercept(async (request) => {
    if (!request.url.endsWith('/available-stations')) return undefined;
    const isOfVehicle = (await request.clone().text()).includes('vehicleCategoryId');
    if (isOfVehicle && isFirst) {
      isFirst = false;
      await delay(12_000);
    }
    return undefined;
  });
  await press('vehicle-0-card');
  await press('close-button');
  await press('vehicle-1-card');
  await act(() => pass(12_000));
  await chooseDay('2026-05-06');
  await press('confirm-button');
  await chooseDay('2026-05-06');
  await press('confirm-button');
  expect(textOf('summary-screen')).toMatch(/^Compact car/);
});
