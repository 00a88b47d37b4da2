import type { Rental } from '#/foundation/records';
import { describeReservation, findReservation } from './rentals';

const rental = (state: string, vehicleId = 12) => ({ id: 1, state, vehicle: { id: vehicleId } }) as Rental;

test('a hold is found beside a ride, whichever comes first', () => {
  const hold = rental('RESERVATION');
  const ride = rental('ACTIVE');
  expect([findReservation([ride, hold]), findReservation([ride]), findReservation()]).toEqual([
    hold,
    ride,
    undefined,
  ]);
});

test.each<[what: string, first: Rental | undefined, vehicleId: number | undefined, is: [boolean, boolean]]>([
  ['a hold on the vehicle in sight', rental('RESERVATION'), 12, [true, false]],
  ['a hold on another vehicle', rental('RESERVATION', 9), 12, [true, true]],
  ['a hold that ran out', rental('EXPIRED'), 12, [false, true]],
  ['a ride', rental('ACTIVE'), 12, [false, false]],
  ['nothing', undefined, undefined, [false, true]],
])('%s', (_, first, vehicleId, [isActiveReservation, isReservationEmptyOrCanceled]) => {
  expect(describeReservation(first, vehicleId)).toMatchObject({
    isActiveReservation,
    isReservationEmptyOrCanceled,
  });
});
