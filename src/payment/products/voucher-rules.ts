import { now as currentTime } from '#/foundation/dates/clock';
import { toEpochMs } from '#/foundation/dates/time-spans';
import type { Voucher } from '#/foundation/records';

/** Whether a voucher can be used now: from its first instant to its last. Without an end it stays good. */
export function isVoucherAvailable(voucher: Partial<Voucher> | null | undefined, now = currentTime()) {
  if (voucher?.status !== 'ACTIVE') return false;
  const begin = toEpochMs(voucher.validFrom || null);
  const end = toEpochMs(voucher.validUntil || null);
  const isOver = Boolean(voucher.validUntil) && (end ?? 0) <= now;
  return !isOver && (begin === undefined || begin <= now);
}

/** The vouchers in sections. Those that run out first stand first. */
export function getVoucherSections(vouchers: Voucher[] | null | undefined, now = currentTime()) {
  const list = Array.isArray(vouchers) ? vouchers : [];
  const end = ({ validUntil }: Voucher) => toEpochMs(validUntil || null) ?? Number.MAX_SAFE_INTEGER;
  return {
    available: list.filter((one) => isVoucherAvailable(one, now)).sort((a, b) => end(a) - end(b)),
    others: list.filter((one) => !isVoucherAvailable(one, now)),
  };
}

export const countAvailableVouchers = (vouchers: Voucher[] | null | undefined, now?: number) =>
  getVoucherSections(vouchers, now).available.length;
