import { estimateRegion } from '../view/region';
import { findClosestBranch } from '../view/station-mode';
import { readPosition } from './finding';
import { findLinkedVehicle, selectLinkable } from './links';

const fleet = [
  { id: 12, code: 'FW12' },
  { id: 13, code: '12' },
] as Parameters<typeof findLinkedVehicle>[0];

test.each([
  [{ vehicleId: '12' }, 12],
  [{ vehicleCode: '12' }, 13],
  [{ vehicleId: 'twelve' }, undefined],
  [{}, undefined],
])('a link with %j opens vehicle %s', (link, id) => {
  expect(findLinkedVehicle(fleet, link)?.id).toBe(id);
});

test('a link opens the vehicle that the rider holds, which nobody else can take', () => {
  const allRentals = [
    { state: 'ACTIVE', vehicle: { id: 1 } },
    { state: 'RESERVATION', vehicle: { id: 2 } },
  ];
  const map = { getAllVehicles: { vehicles: fleet }, allRentals } as never;
  expect(selectLinkable({ map }).map(({ id }) => id)).toEqual([12, 13, 2]);
});

test('a rider who was never found has no position', () => {
  expect(['48.2;16.4', '', ';', '48.2'].map(readPosition)).toEqual([
    { latitude: 48.2, longitude: 16.4 },
    null,
    null,
    null,
  ]);
});

const station = (id: number, longitude: number, types = ['STATION_BASED']) =>
  ({ id, types, position: { type: 'Point', coordinates: [longitude, 48] } }) as never;

test('the nearest station counts only where it can be booked and isn’t too far', () => {
  const bounds = { ne: [16.1, 48.1], sw: [15.9, 47.9] } as never;
  const branches = [station(1, 16.01, ['FREE_FLOATING']), station(2, 16.1), station(3, 16.05)];
  expect(findClosestBranch(bounds, branches, 20)).toEqual([16.05, 48]);
  expect(findClosestBranch(bounds, branches, 1)).toBeNull();
  expect(findClosestBranch(null, branches, 20)).toBeNull();
});

test('the first region is as large as the screen', () => {
  const { ne, sw } = estimateRegion([16, 0], 1, { width: 1024, height: 512 }).bounds;
  expect([ne[0] - sw[0], ne[1] - sw[1]]).toEqual([360, 180]);
});
