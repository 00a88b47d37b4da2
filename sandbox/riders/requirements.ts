import type { Customer, RentalRequirement } from '../../src/foundation/records';
import { refuse } from '../engine/http';
import { hasUnpaidInvoices } from '../money/invoices';
import type { Rider } from './riders';
import { checkTerms, termsRefusal } from './terms';

const ofCars = new Set([5, 6]);

const payable = ({ paymentState }: Customer) =>
  paymentState === 'SOURCE_ADDED' || paymentState === 'PUSH_COMPLETED';

/** What a ride in a vehicle of this category asks of this rider, met or not. */
export function requirementsOf(rider: Rider, categoryId: number | null): RentalRequirement[] {
  const { customer } = rider;
  const refusal = termsRefusal(rider);
  const checks: [code: string, fulfilled: boolean, message: string][] = [
    ['TERMS_ACCEPTED', refusal !== 'U601', 'Please accept the terms and conditions.'],
    ['TERMS_ACCEPTED_LATEST', refusal !== 'U602', 'Please accept the new terms and conditions.'],
    ['FIRST_NAME', !!customer.firstName, 'Please tell us your first name.'],
    ['LAST_NAME', !!customer.lastName, 'Please tell us your last name.'],
    ['PAYMENT_ANY', payable(customer), 'Please add a payment method.'],
    ['USER_HAS_NO_UNPAID_INVOICES', !hasUnpaidInvoices(rider), 'Please pay your open invoices.'],
  ];
  if (ofCars.has(categoryId ?? 0)) {
    const checked = customer.licenseVerificationState === 'VERIFIED';
    checks.push(['LICENSE', checked, 'Please have your driving licence checked.']);
  }
  return checks.map(([rentalRequirement, fulfilled, message]) => ({
    rentalRequirement,
    fulfilled,
    notFulfilled: !fulfilled,
    message,
  }));
}

/** Codes of refusals with which the app leads the rider to the screen that helps. */
const refusalCodes: Record<string, string> = { PAYMENT_ANY: 'U143', USER_HAS_NO_UNPAID_INVOICES: 'U134' };

/** Refuses a ride or booking while a requirement isn't met. */
export function checkRequirements(rider: Rider, categoryId: number) {
  checkTerms(rider);
  const missing = requirementsOf(rider, categoryId).find(({ fulfilled }) => !fulfilled);
  if (missing) refuse(403, refusalCodes[missing.rentalRequirement] ?? 'R220', missing.message ?? '');
}
