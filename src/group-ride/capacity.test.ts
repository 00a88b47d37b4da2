import type { Rental } from '#/foundation/records';
import { classifyLookupFailure } from './add-vehicle';
import { checkMember, listMembers } from './capacity';

const limits: Record<number, number> = { 1: 1, 3: 3, 5: 5 };
const limitOf = (categoryId?: number | null) => limits[categoryId ?? 0] ?? 1;
/** A group with one vehicle for each number, which is the most that its category allows. */
const group = (...kinds: number[]) =>
  kinds.map((categoryId, index) => ({ vehicleId: index + 1, code: `V${index + 1}`, categoryId }));

test.each([
  ['a third vehicle beside a stricter one', group(3, 5), { id: 9, categoryId: 5 }, undefined],
  ['a fourth', group(3, 5, 5), { id: 9, categoryId: 5 }, { reason: 'group_full', limit: 3 }],
  ['a ride that wants to be alone', group(1), { id: 9, categoryId: 5 }, { reason: 'group_full', limit: 1 }],
  ['a kind that is ridden alone', [], { id: 9, categoryId: 1 }, { reason: 'category_not_allowed' }],
  ['an unknown kind', group(3), { id: 9 }, { reason: 'category_not_allowed' }],
  ['the same vehicle', group(3, 3), { id: 2, categoryId: 3 }, { reason: 'already_in_group' }],
])('%s', (_, members, vehicle, refusal) => {
  expect(checkMember(vehicle, members, limitOf)).toEqual(refusal);
});

test('a hold is a member, and nothing counts twice', () => {
  const ride = { state: 'ACTIVE', vehicle: { id: 1 } } as Rental;
  const hold = { state: 'RESERVATION', vehicle: { id: 2 } } as Rental;
  const waiting = [{ vehicleId: 1 }, { vehicleId: 3 }] as never[];
  expect(listMembers([ride], [ride, hold], waiting).map(({ vehicleId }) => vehicleId)).toEqual([1, 2, 3]);
});

const failure = (status: number | null, data = {}) => ({ kind: 'failure', status, data });

test.each([
  [failure(404), 'not_found'],
  [failure(400, { errorCode: 'V404.2' }), 'not_found'],
  [failure(400, { errorCode: 'V1', userMessage: 'Taken.' }), 'not_available'],
  [failure(400), 'lookup_failed'],
  [failure(503), 'lookup_failed'],
  [failure(500), 'lookup_failed'],
  [failure(429, { errorCode: 'RATE_LIMITED' }), 'lookup_failed'],
  [failure(403, { errorCode: 'U601' }), 'terms_required'],
  [new Error('timed out'), 'lookup_failed'],
])('%j', (error, lookup) => {
  expect(classifyLookupFailure(error)).toBe(lookup);
});
