/*
 * Hands out vouchers, lists them, and lets a ride pass pay for rides. Each way of giving one, by
 * purchase, reward or code, builds it with the same helper and puts it at the front of the rider's
 * list, from which nothing is taken out: a voucher that is over only changes its status. Expiry is
 * noticed by settleVouchers when it is called, so rideOnPass calls it before it looks for a pass.
 * A redeemed code also adds its value to the rider's credit.
 */
import type { ProductPackage, Voucher } from '../../src/foundation/records';
import { DAY, iso } from '../engine/clock';
import { refuse, reply, replyPage, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Rider } from '../riders/riders';
import { credit } from './ledger';

/**
 * Counts for all riders together, so that no two vouchers share an id; the first gets 4001.
 */
let lastId = 4000;

/**
 * Days count from now and may be negative: -3 and 27 mean that it began three days ago and ends in
 * 27. An end of null leaves validUntil out, so the voucher never expires. Fields in more win over
 * the defaults, as they are spread last.
 */
const voucher = (
  rider: Rider,
  days: [from: number, until: number | null],
  more: Partial<Voucher>,
): Voucher => {
  const now = rider.tenant.clock.now();
  const [from, until] = days;
  return {
    id: ++lastId,
    name: '',
    status: until !== null && until < 0 ? 'EXPIRED' : 'ACTIVE',
    validFrom: iso(now + from * DAY),
    ...(until === null ? {} : { validUntil: iso(now + until * DAY) }),
    currency: rider.tenant.currency,
    ...more,
  };
};

/** The vouchers of a rider; those who have been here for a while hold one of each kind. */
const vouchersOf = kept((rider: Rider): Voucher[] =>
  rider.situation
    ? [
        voucher(rider, [-3, 27], {
          name: 'Spring minutes',
          voucherType: 'PROMOTION',
          voucherableCode: 'SPRING',
          freeMinutes: 30,
          remainingFreeMinutes: 18,
        }),
        voucher(rider, [4, 34], {
          name: 'From next week on',
          voucherType: 'PROMOTION',
          voucherableCode: 'SOON',
          discount: 0.2,
        }),
        voucher(rider, [-60, -30], {
          name: 'Last season',
          voucherType: 'PROMOTION',
          voucherableCode: 'WINTER',
          rentalRebate: 1.2,
          rentalRebateNet: 1,
        }),
        voucher(rider, [-10, null], {
          name: 'Credit without an end',
          voucherType: 'PACKAGE',
          voucherableCode: 'CREDIT20',
          valueGross: 20,
          valueNet: 16.67,
          remainingValueGross: 8,
          remainingValueNet: 6.67,
        }),
      ]
    : [],
);

function settleVouchers(rider: Rider) {
  const now = rider.tenant.clock.now();
  for (const one of vouchersOf(rider)) {
    if (one.validUntil && Date.parse(one.validUntil) <= now) one.status = 'EXPIRED';
  }
}

const passDays: Record<string, number> = { HOURS: 1 / 24, DAYS: 1, WEEKS: 7, MONTHS: 30 };

/** Gives a rider the voucher that comes with a pass or a package; passes are found again by their code. */
export function giveVoucher(
  rider: Rider,
  product: ProductPackage,
  isPass: boolean,
  ridesLeft = Number(product.numberOfRentals ?? 0),
) {
  // Twelve HOURS give 12 / 24 = 0.5 days, and two WEEKS give 14. An unknown unit counts as days,
  // and a missing period as 30.
  const days = Number(product.validityPeriod ?? 30) * (passDays[String(product.validityTimeUnit)] ?? 1);
  const rides = Number(product.numberOfRentals ?? 0);
  vouchersOf(rider).unshift(
    voucher(rider, [0, days], {
      name: product.name,
      voucherType: isPass ? 'RIDE_PASS' : 'PACKAGE',
      voucherableCode: product.code,
      ...(isPass
        ? { numberOfRentals: rides, remainingNumberOfRentals: ridesLeft }
        : {
            valueGross: product.value,
            remainingValueGross: product.value,
            remainingValueNet: product.value,
          }),
    }),
  );
}

/** Pays a ride by a ride pass, until no ride is left on it. Gives the pass that has paid this one. */
export function rideOnPass(rider: Rider): Voucher | undefined {
  settleVouchers(rider);
  const pass = vouchersOf(rider).find(
    ({ voucherType, status }) => voucherType === 'RIDE_PASS' && status === 'ACTIVE',
  );
  // A count of 1 goes to 0 and the pass is used up. A pass that starts with 0, as giveVoucher
  // writes for a product without numberOfRentals, skips this and pays each ride while it is
  // active.
  if (pass?.remainingNumberOfRentals) {
    pass.remainingNumberOfRentals--;
    if (!pass.remainingNumberOfRentals) pass.status = 'USED_UP';
  }
  return pass;
}

/** Gives a reward to a rider who brought a vehicle to where it was wanted. */
export function giveReward(
  rider: Rider,
  name: string,
  { rentalRebate, numberOfRentals }: { rentalRebate: number; numberOfRentals: number },
) {
  const rides = { numberOfRentals, remainingNumberOfRentals: numberOfRentals };
  vouchersOf(rider).unshift(
    voucher(rider, [0, 30], {
      name,
      voucherType: 'PROMOTION',
      voucherableCode: 'REWARD',
      rentalRebate,
      ...rides,
    }),
  );
}

interface Code {
  name: string;
  value: number;
  ended?: boolean;
}

/** Voucher codes to try. Each works once for each rider. */
const codes: Record<string, Code> = {
  WELCOME: { name: 'Welcome credit', value: 5 },
  FRIEND: { name: 'A friend brought you', value: 10 },
  OLDTIMES: { name: 'Opening week', value: 5, ended: true },
};

export const vouchers: Subsystem = {
  settleRider: settleVouchers,
  front(routes) {
    routes.get('/vouchers', (c) => {
      const held = vouchersOf(riderOf(c));
      // The parameter counts by being there, even without a value; then vouchers of each kind and
      // status are listed.
      if (c.req.query('constraint') !== undefined) return reply(c, held);
      const isPromotion = ({ voucherType, status }: Voucher) =>
        voucherType === 'PROMOTION' && status === 'ACTIVE';
      return replyPage(c, held.filter(isPromotion), 30);
    });

    routes.post('/vouchers/redeem', (c) => {
      const rider = riderOf(c);
      // Outer spaces and case do not matter: "welcome " finds WELCOME.
      const name = c.req.query('code')?.trim().toUpperCase() ?? '';
      const code = codes[name] ?? refuse(404, 'V101', "We don't know this code. Please check it.");
      if (code.ended) refuse(410, 'V102', 'This code has expired.');
      // Looks at expired vouchers too, so a code stays used after its 90 days. It relies on the
      // code being stored as voucherableCode below.
      if (vouchersOf(rider).some(({ voucherableCode }) => voucherableCode === name)) {
        refuse(409, 'V103', 'You have already used this code.');
      }
      const worth = {
        valueGross: code.value,
        remainingValueGross: code.value,
        remainingValueNet: code.value,
      };
      const given = { name: code.name, voucherType: 'PROMOTION' as const, voucherableCode: name, ...worth };
      vouchersOf(rider).unshift(voucher(rider, [0, 90], given));
      credit(rider, 'PROMOTION', code.value);
      rider.customer.signupFeeSettled = true;
      return reply(c, given);
    });
  },
};
