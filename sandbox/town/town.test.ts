/*
 * Tests the town through a whole operator: levers make something happen, and the calls of a rider
 * show what came of it. Each test starts an operator of its own, so moved bikes, radars and clocks
 * don't carry over. `ask` gives only the body of an answer, which is why refusals are recognised
 * by their `errorCode`.
 */
import type { DockingStation, LngLat } from '../../src/foundation/records';
import { core, signedIn, start } from '../trial';
import { ground } from './ground';

test('a docking station counts bikes that come and go, and spots until none is left', async () => {
  const { ask, control } = await signedIn();
  const pull = (move: string) => control.pull('Docking stations', 'Market Square', move);
  const look = async () => {
    // Takes the first station of the list, which must be the one that the lever calls Market
    // Square, or the moves and the counts would concern different stations.
    const [{ id }] = await ask('GET', '/physical-stations');
    const station: DockingStation = await ask('GET', `/physical-stations/${id}`);
    const { totalAvailableVehiclesCount, parkingAreaAvailability } = station.availability!;
    return { id, bikes: totalAvailableVehiclesCount!, spots: parkingAreaAvailability };
  };
  const { id, bikes } = await look();
  pull('A bike leaves');
  expect((await look()).bikes).toBe(bikes - 1);
  pull('A bike arrives');
  expect((await look()).bikes).toBe(bikes);

  const [vehicle] = await ask('GET', '/vehicles?categoryId=1');
  // The reservation belongs to a ride, and only a current one counts at the station, so a ride has
  // to begin first.
  const ride = await ask('POST', '/rentals', { startRentalState: 'ACTIVE', vehicleId: vehicle.id });
  const reserve = (stationId: number | null) =>
    ask('PUT', `/rentals/${ride.id}/parking-reservation`, { stationId });
  expect((await reserve(id)).station.reservedReturnStationId).toBe(id);
  // Three spots less the one reserved leave two; no bike stands in the marked area, as the docks
  // are not full.
  expect((await look()).spots).toEqual({ capacity: 3, reservedParkingCount: 1, availableParkingCount: 2 });
  // Gives the spot back first, so that the strangers alone fill the station: 3 - 3 = 0.
  await reserve(null);
  pull('Others take all spots');
  expect((await reserve(id)).errorCode).toBe('PS101');
  // The spots are still all taken, so PS102 also shows that the state is tested before the number.
  pull('Close');
  expect((await reserve(id)).errorCode).toBe('PS102');
});

test('a charger loses a port when a car plugs in', async () => {
  // Uses `call` with the token, because the chargers answer outside the `/front` path that `ask`
  // puts before each address.
  const { call, control, accessToken } = await signedIn();
  const look = async () =>
    (await call('GET', `${core.replace('/front', '')}/smart-stations/stations/1`, undefined, accessToken))
      .data;
  const before = await look();
  control.pull('Chargers', before.name, 'A car plugs in');
  const after = await look();
  expect(after.availablePortCount).toBe(before.availablePortCount - 1);
  // The number and the list of ports have to agree, so a count that merely went down would not be
  // enough.
  const vacant = after.ports.filter(({ status }: { status: string }) => status === 'VACANT');
  expect(vacant).toHaveLength(after.availablePortCount);
});

test('a radar ends with a message when a vehicle appears that was not there before', async () => {
  const { ask, control, clock } = await signedIn();
  const wish = {
    startTime: new Date(clock.now()).toISOString(),
    position: { type: 'Point', coordinates: ground.center },
    radius: 1000,
  };
  // The start is now, so this call already takes the first look and notes the vehicles around the
  // center. Without that, the one moved in below would count as known.
  await ask('POST', '/radars', wish);
  expect(await ask('GET', '/radars')).toHaveLength(1);
  control.pull('Radars', 'demo@fernwick.example', 'A vehicle appears');
  expect(await ask('GET', '/radars')).toEqual([]);
  expect(control.lastMessage('demo@fernwick.example')?.kind).toBe('push');
});

test.each([
  ['at noon', '12:00', null, false],
  ['in the evening', '18:00', null, true],
  ['at noon, begun by hand', '12:00', 'Begin now', true],
  ['in the evening, ended by hand', '18:00', 'End now', false],
])('the harbour promotion %s', async (_name, time, move, applies) => {
  const { call, control, clock } = start();
  // In June the town's clock is two hours ahead of UTC, so with this offset the time in the table
  // is the hour that the promotion compares.
  clock.set(Date.parse(`2026-06-01T${time}:00+02:00`));
  if (move) control.pull('Promotion areas', 'Harbour in the evening', move);
  const { data } = await call('GET', `${core}/promotions?branchId=2`);
  // Only the harbour has a discount of 0.5, so the number is enough to recognise it.
  expect(data.some(({ discount }: { discount: number }) => discount === 0.5)).toBe(applies);
});

test('who brings a marked vehicle to a station that wants it rides cheaper next time', async () => {
  const { ask, app, accessToken, clock } = await signedIn();
  const fleet = await ask('GET', '/vehicles');
  const wanted = fleet.find(({ benefits }: { benefits: string[] }) => benefits.includes('REWARDED'));
  const at = async (place: LngLat, path: string, body: object) => {
    // The header wants the latitude first, while a place has the longitude first: [16.3, 48.2]
    // becomes `48.2;16.3`.
    const headers = { authorization: `Bearer ${accessToken}`, 'device-position': `${place[1]};${place[0]}` };
    const url = `${core}${path}`;
    return (await app.request(url, { method: 'POST', headers, body: JSON.stringify(body) })).json();
  };
  const begin = { startRentalState: 'ACTIVE', vehicleId: wanted.id };
  const { id } = await at(wanted.position.coordinates, '/rentals', begin);
  clock.advance(60_000);
  // The ride ends at the docking station itself. The reward station of the same name lies 0.001
  // degrees to the east, near enough to count.
  const station = ground.stations.find(({ name }) => name === 'University South')!;
  await at(station.position.coordinates, `/rentals/${id}/operation`, { operationType: 'END' });
  const [voucher] = await ask('GET', '/vouchers?constraint');
  // The 2 and the 1 are the rebate and the number of rentals in the row for University South.
  expect(voucher).toMatchObject({ voucherableCode: 'REWARD', rentalRebate: 2, numberOfRentals: 1 });
});
