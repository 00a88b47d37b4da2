import type { Voucher } from '#/foundation/records';
import { countAvailableVouchers, getVoucherSections, isVoucherAvailable } from './voucher-rules';

const now = Date.parse('2026-06-15T10:00:00Z');
const at = (milliseconds: number) => new Date(now + milliseconds).toISOString();
const DAY = 24 * 60 * 60 * 1000;

test.each([
  ['has begun', { validFrom: at(-1) }, true],
  ['begins now', { validFrom: at(0) }, true],
  ['is still to come', { validFrom: at(1) }, false],
  ['ends now', { validUntil: at(0) }, false],
  ['ends soon', { validUntil: at(1) }, true],
  ['is used up', { status: 'USED_UP' }, false],
])('a voucher that %s', (_, fields, isAvailable) => {
  expect(isVoucherAvailable({ status: 'ACTIVE', ...fields }, now)).toBe(isAvailable);
});

test('vouchers that run out first stand first, and the others keep their order', () => {
  const voucher = (name: string, validUntil?: string, status = 'ACTIVE') =>
    ({ id: 1, name, status, validUntil }) as Voucher;
  const { available, others } = getVoucherSections(
    [
      voucher('A', at(3 * DAY)),
      voucher('used', undefined, 'USED_UP'),
      voucher('B'),
      voucher('over', at(-DAY)),
      voucher('C', at(DAY)),
    ],
    now,
  );
  const names = (list: Voucher[]) => list.map(({ name }) => name);
  expect([names(available), names(others)]).toEqual([
    ['C', 'A', 'B'],
    ['used', 'over'],
  ]);
  expect(countAvailableVouchers(undefined)).toBe(0);
});
