import type { Vehicle } from '#/foundation/records';
import { settle } from '#tests/app';
import { startRider } from '#tests/backend';
import { getAllVehicles, setBatteryRange, setRegionInfo } from '../actions';
import { buildVehiclesQuery, quantizeRegion } from './vehicles';

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

const town = { latitude: 48.2, longitude: 16.37, rad: 1 };
const milesNorth = (miles: number) => ({ ...town, latitude: town.latitude + miles / 69.09 });

async function start() {
  const answers = {
    body: [{ id: 7 }] as Partial<Vehicle>[] | string,
    status: 200,
    hold: null as Promise<void> | null,
  };
  const rider = await startRider(async ({ path }) => {
    if (!path.startsWith('/vehicles')) return undefined;
    const { hold, ...answer } = answers;
    await hold;
    return answer;
  });
  const searches = () => rider.called().length;
  return {
    ...rider,
    answers,
    /** How many searches a look at this region costs. */
    async look(region: typeof town, forceFetch = false) {
      const before = searches();
      rider.dispatch(setRegionInfo(region));
      rider.dispatch(getAllVehicles({ forceFetch }));
      await settle();
      return searches() - before;
    },
  };
}

test('vehicles are searched where none were searched yet', async () => {
  const { look, map } = await start();
  expect(await look({ ...town, rad: 0 })).toBe(0);
  expect(await look(town)).toBe(1);
  expect(map().getAllVehicles.vehicles).toEqual([{ id: 7 }]);

  const looks: [string, typeof town, number, boolean?][] = [
    ['the same again', town, 0],
    ['the same, for sure', town, 1, true],
    ['closer', { ...town, rad: 0.2 }, 0],
    ['a little north', milesNorth(0.9), 0],
    ['over the edge', milesNorth(1.1), 1],
    ['back inside the new circle', milesNorth(0.5), 0],
    ['far out', { ...town, rad: 5 }, 1],
  ];
  const seen = [];
  for (const [name, region, , forced] of looks) seen.push([name, await look(region, forced)]);
  expect(seen).toEqual(looks.map(([name, , searches]) => [name, searches]));
});

test('a search that failed or was cut short is made again', async () => {
  const { look, answers, map, dispatch } = await start();
  answers.status = 500;
  expect(await look(town)).toBe(1);
  answers.status = 200;
  expect(await look(town)).toBe(1);

  let answer = () => {};
  answers.hold = new Promise((resolve) => {
    answer = resolve;
  });
  dispatch(setBatteryRange({ min: 50, max: 100 }));
  expect(await look(town, true)).toBe(1);
  // The map settles a little further on while the filtered search still runs.
  answers.body = [{ id: 8 }];
  answers.hold = null;
  expect(await look(milesNorth(0.01))).toBe(1);
  answer();
  await settle();
  expect(map().getAllVehicles).toMatchObject({ vehicles: [{ id: 8 }], inProgress: false });
});

test.each([
  ['no filter', {}, {}],
  ['a full range', { batteryRange: { min: 0, max: 100 } }, {}],
  ['at least 20 percent', { batteryRange: { min: 20, max: 100 } }, { minStateOfCharge: 20 }],
  ['at most 80 percent', { batteryRange: { min: 0, max: 80 } }, { maxStateOfCharge: 80 }],
  ['two categories', { categoryIds: [3, 7] }, { categoryId: [3, 7] }],
  ['no category left', { categoryIds: [] }, { categoryId: [] }],
])('the search asks for %s', (_, filters, fields) => {
  expect(buildVehiclesQuery(town, { ...filters, excludeStationedVehicles: true })).toEqual({
    lat: 48.2,
    lng: 16.37,
    rad: 1,
    excludeStationedVehicles: true,
    ...fields,
  });
});

test('regions that look the same become the same', () => {
  const region = { latitude: 48.20671, longitude: 16.37016, rad: 1.234 };
  expect(quantizeRegion(region)).toEqual({ latitude: 48.207, longitude: 16.37, rad: 1.23 });
  expect(buildVehiclesQuery(null, { excludeStationedVehicles: false })).toBeNull();
});
