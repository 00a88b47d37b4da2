import { startFakeBackend } from '#tests/backend';
import { BookingService } from './service';
import { VehicleService } from './vehicle-service';

const HARBOUR = { id: 7, types: ['STATION_BASED'], state: 'OPERATIONAL' };
const QUAY = { id: 8, types: ['BOOKING_TIMESLOT'], state: 'HIBERNATION' };
const branches = [
  HARBOUR,
  QUAY,
  { id: 9, types: ['FREE_FLOATING'], state: 'OPERATIONAL' },
  { id: 10, types: ['STATION_BASED'], state: 'MAINTENANCE' },
];

async function start(answers: Record<string, unknown> = {}) {
  const { store, requests } = await startFakeBackend(({ path }) => {
    const [place = ''] = path.split('?');
    const answer = answers[place];
    return answer === 500 ? { status: 500, body: {} } : { body: answer ?? [] };
  });
  return {
    store,
    // Each start is a new app with services of its own.
    endpoints: { ...BookingService.endpoints, ...VehicleService.endpoints },
    sent: () =>
      requests().map(({ method, path, body }) => [
        `${method} ${decodeURIComponent(path)}`,
        ...(body ? [JSON.parse(body)] : []),
      ]),
  };
}

const window = {
  startTime: '2026-06-03T08:00:00.000Z',
  endTime: '2026-06-03T10:00:00.000Z',
  timeZoneId: 'Europe/Vienna',
};
const wall = { startTime: '2026-06-03T10:00:00', endTime: '2026-06-03T12:00:00' };

test("the operator is asked in the station's time, and only for what the rider wants", async () => {
  const { store, sent, endpoints } = await start({ '/bookings/available-stations': [] });
  const specific = { ...window, branchId: 7, dateFilterType: 'SPECIFIC', endStationId: 0 } as const;
  const one = await store.dispatch(endpoints.requestAvailableStation.initiate(specific));
  const { endTime, ...openEnd } = specific;
  await store.dispatch(endpoints.requestAvailableStation.initiate(openEnd));
  const box = { latMin: 0, latMax: 1, lngMin: -1, lngMax: 0 };
  const search = { ...window, ...box, dateFilterType: 'SPECIFIC', forAlternatives: true } as const;
  const many = await store.dispatch(endpoints.requestNearbyStations.initiate(search));
  const asked = { startStationId: 7, endStationId: 8, bookingStartTime: window.startTime };
  await store.dispatch(endpoints.requestAvailableDropoffTimeSlots.initiate({ ...window, ...asked }));

  expect([one.data, many.data]).toEqual([null, []]);
  const url = 'POST /bookings/available-stations';
  expect(sent()).toEqual([
    [url, { stationId: 7, timeSlots: [wall], dateFilterType: 'SPECIFIC' }],
    [url, { stationId: 7, timeSlots: [], dateFilterType: 'SPECIFIC' }],
    [url, { timeSlots: [wall], dateFilterType: 'SPECIFIC', ...box, forAlternatives: true }],
    [
      'POST /bookings/available-dropoff-time-slots',
      { ...asked, bookingStartTime: wall.startTime, timeSlots: [wall], dateFilterType: 'FLEXIBLE' },
    ],
  ]);
});

test('vehicles go back to stations that both lists know, also to full ones', async () => {
  const dropoff = [
    { station: { id: 8 }, availableForDropoff: false },
    { station: { id: 7 } },
    { station: { id: 99 }, availableForDropoff: true },
  ];
  const { store, endpoints } = await start({ '/bookings/dropoff-stations': dropoff, '/branches': branches });
  const ask = { branchId: 7 };
  const answer = await store.dispatch(endpoints.requestCompatibleBranches.initiate(ask));
  expect(answer.data).toEqual([
    { ...HARBOUR, availableForDropoff: true },
    { ...QUAY, availableForDropoff: false },
  ]);
  const bookable = await store.dispatch(endpoints.requestBookableStations.initiate());
  expect(bookable.data).toEqual([HARBOUR, QUAY]);

  const half = await start({ '/bookings/dropoff-stations': dropoff, '/branches': 500 });
  const { requestCompatibleBranches } = half.endpoints;
  expect((await half.store.dispatch(requestCompatibleBranches.initiate(ask))).data).toBeUndefined();
});

test('a changed booking is asked for anew, and so is what is free', async () => {
  const { store, sent, endpoints } = await start({ '/bookings/42': { id: 42 } });
  await store.dispatch(
    endpoints.requestAvailableStation.initiate({ ...window, branchId: 7, dateFilterType: 'SPECIFIC' }),
  );
  const booking = { id: '42', ...window, branchId: '7', additions: [], userGroupCode: null };
  await store.dispatch(endpoints.requestBookingUpdate.initiate(booking));
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(sent().map(([call]) => call)).toEqual([
    'POST /bookings/available-stations',
    'PATCH /bookings/42',
    'POST /bookings/available-stations',
  ]);
});

test('a price without extras says so', async () => {
  const { store, sent, endpoints } = await start();
  const price = { branchId: 7, startTime: 'a', endTime: 'b', vehicleCategoryId: 5 };
  for (const additions of [[], ['SEAT', 'INSURANCE']]) {
    await store.dispatch(endpoints.requestBookingEstimatedPricing.initiate({ ...price, additions }));
  }
  const url = 'GET /booking-price-calculator?branchId=7&startTime=a&endTime=b&vehicleCategoryId=5&additions=';
  expect(sent()).toEqual([[url], [`${url}SEAT,INSURANCE`]]);
});

test('what is still to do is known for each kind of vehicle, or for none', async () => {
  const requirements = [{ rentalRequirement: 'LICENSE', fulfilled: false }];
  const asked = { branchId: 7, bookingStartTime: 'a', bookingEndTime: 'b' };
  const { store, sent, endpoints } = await start({ '/rentals/requirements': requirements });
  const answerFor = async (vehicleCategoryIds: number[]) =>
    (
      await store.dispatch(
        endpoints.requestVehicleCategoryRequirements.initiate({ ...asked, vehicleCategoryIds }),
      )
    ).data;
  expect(await answerFor([])).toEqual({});
  expect(sent()).toEqual([]);
  expect(await answerFor([3, 5])).toEqual({ 3: requirements, 5: requirements });
  expect(sent().map(([call]) => /vehicleCategoryId=\d/.exec(`${call}`)?.[0])).toEqual([
    'vehicleCategoryId=3',
    'vehicleCategoryId=5',
  ]);
  jest.spyOn(console, 'warn').mockImplementation();
  const broken = await start({ '/rentals/requirements': 500 });
  const { requestVehicleCategoryRequirements } = broken.endpoints;
  const failing = requestVehicleCategoryRequirements.initiate({ ...asked, vehicleCategoryIds: [3] });
  expect((await broken.store.dispatch(failing)).isError).toBe(true);
});
