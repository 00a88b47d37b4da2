import type { IconName } from '#/design';
import { dayjs } from '#/foundation/dates';
import type { Rental, RidePrice } from '#/foundation/records';
import { type KeysUnder, strings } from '#/foundation/texts/translations';

export interface AppliedRebate {
  type: string;
  name?: string | null;
  amountGross?: number | null;
  /** The package behind the rebate, which holds money, or else rides. */
  voucherable?: { value?: unknown } | null;
}

/** A ride that is over, with what is only known then. */
export interface PastRide extends Rental {
  /** Kilometres. */
  distance?: number | null;
  imageOfRouteUrl?: string | null;
  priceV3?: RidePrice | null;
  priceV4?: RidePrice | null;
  appliedRebates?: AppliedRebate[] | null;
}

const isNumber = (value: unknown): value is number => typeof value === 'number' && !Number.isNaN(value);

export const startOf = ({ driveStartTime, startTime }: PastRide) => driveStartTime || startTime;

/** How long the ride took. Begun minutes count in full, but for the first seconds of each. */
export function getDurationString(ride: PastRide) {
  const start = startOf(ride);
  if (!start || !ride.endTime) return '';
  const minutes = Math.ceil(Math.round(dayjs(ride.endTime).diff(start) / 6000) / 10);
  return minutes >= 0 ? `${minutes} ${strings('Bookings.min')}` : '';
}

/** The distance with two decimals, the rest cut off. */
export const getDistanceString = (kilometers?: number | null) =>
  isNumber(kilometers) ? `${kilometers.toFixed(3).slice(0, -1)} ${strings('Bookings.km')}` : '';

export function getSubtotal({ price }: PastRide) {
  const parts = [
    price?.priceForDrivingGross,
    price?.priceForParkingGross,
    price?.priceForReservationGross,
    price?.surchargeGross,
  ];
  return parts.every(isNumber) ? parts.reduce((sum, part) => sum + part, 0) : undefined;
}

export function getTotal({ priceV4, priceV3, price }: PastRide) {
  const record = priceV4 ?? priceV3 ?? price ?? {};
  return { total: record.totalGross ?? record.priceGross, tax: record.totalTax ?? record.tax };
}

const kinds: Record<string, [icon: IconName, label: KeysUnder<'Bookings.bookingRebatesLabels'>]> = {
  PROMOTION: ['Promotion', 'promotion'],
  VEHICLE_PROMOTION: ['Promotion', 'vehiclePromotion'],
  GEOFENCE_PROMOTION: ['Promotion', 'promotion'],
  PACKAGE: ['Voucher', 'vouchers'],
  SINGLE_USE_VOUCHER: ['Voucher', 'singleUseVoucher'],
  SUBSCRIPTION: ['Voucher', 'subscription'],
  CUSTOMER_CARE: ['Voucher', 'customerCare'],
  REWARD: ['Promotion', 'reward'],
  FREE_REWARD: ['Promotion', 'freeReward'],
  RIDE_PASS: ['RidePass', 'ridePass'],
  SIGNUP_REFERRAL: ['Promotion', 'signupReferral'],
  CASHBACK: ['Promotion', 'cashback'],
  EARLY_RETURN_DISCOUNT: ['Promotion', 'earlyReturn'],
  RIDE_REWARD: ['Promotion', 'rideReward'],
};

/**
 * A rebate in words. Nothing for surcharges, which the subtotal holds already, and for kinds that this app doesn't
 * know.
 */
export function describeRebate({ type, name, voucherable }: AppliedRebate) {
  const isPass = type === 'PACKAGE' && !isNumber(voucherable?.value);
  const kind = kinds[isPass ? 'RIDE_PASS' : type];
  if (!kind) return undefined;
  const [icon, label] = kind;
  return { icon, title: name || strings(`Bookings.bookingRebatesLabels.${label}`) };
}
