import { getActiveRental$ } from '#/rental/active-rental';
import { getPromotionBranch$ } from '#/rental/surroundings/branches';
import { getCustomer$ } from '../customer/customer';
import { getAppSettingsByKey$ } from './settings';
import { waitAtMost } from './time-limit';

/** Milliseconds after which the rider's data no longer holds up the start. */
const LIMIT = 15_000;

/** Fetches what the screens of a signed-in rider show first. */
export function* getRequiredDataForUser$(wait$ = waitAtMost(LIMIT)) {
  yield* wait$({
    customer: getCustomer$,
    activeRental: getActiveRental$,
    // The settings come a second time, now as this rider's: an operator may set things apart for some.
    settings: getAppSettingsByKey$,
    promotions: getPromotionBranch$,
  });
}
