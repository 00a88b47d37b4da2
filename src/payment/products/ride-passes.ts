import { RIDE_PASS } from '#/foundation/constants';
import { hasTimePassed, toEpochMs } from '#/foundation/dates/time-spans';
import type { ProductPackage, Voucher } from '#/foundation/records';
import type { RidePass } from './packages';

const isUsable = ({ status, validUntil }: Voucher) => status === 'ACTIVE' && !hasTimePassed(validUntil);

/** Sorts vouchers of the same pass: a pass bought again stands beside the one that ran out. */
const preferUsable = (a: Voucher, b: Voucher) =>
  Number(isUsable(b)) - Number(isUsable(a)) ||
  (toEpochMs(b.validUntil) ?? 0) - (toEpochMs(a.validUntil) ?? 0);

/** The passes on offer with what the rider holds of them, those first. */
export function withVouchers(passes: ProductPackage[], vouchers: Voucher[]): RidePass[] {
  const joined = passes.map((pass) => {
    const held = vouchers
      .filter(
        ({ voucherType, voucherableCode }) => voucherType === RIDE_PASS && voucherableCode === pass.code,
      )
      .sort(preferUsable)[0];
    return {
      ...pass,
      isActive: !hasTimePassed(held?.validUntil),
      validUntil: held?.validUntil,
      status: held?.status,
      remainingNumberOfRentals: held?.remainingNumberOfRentals,
    };
  });
  return joined.sort((a, b) => Number(b.isActive) - Number(a.isActive));
}
