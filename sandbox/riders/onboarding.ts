import type { Customer, OnboardingStep } from '../../src/foundation/records';
import { done, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import { MAIN_AREA } from '../town/branches';
import { isInBusiness } from './groups';
import type { Rider } from './riders';
import { latestTerms } from './terms';

const filled = (customer: Customer, ...names: string[]) =>
  names.every((name) => !!customer[name as keyof Customer]);
const passed = (state?: string) =>
  !!state && !['UNVERIFIED', 'REJECTED', 'RETRY', 'EXPIRED_LICENSE'].includes(state);

/** Whether a step is closed, by what the rider has given. */
const closed: Record<string, (customer: Customer, step: OnboardingStep, rider: Rider) => boolean> = {
  profile_name: (customer) => filled(customer, 'firstName', 'lastName'),
  profile_phone: (customer) => filled(customer, 'phone'),
  profile_email: (customer) => filled(customer, 'email'),
  profile_birthdate: (customer) => filled(customer, 'birthdate'),
  profile_country: (customer) => filled(customer, 'country'),
  profile_address: (customer, { fields = [{ name: 'street', required: true }] }) =>
    filled(customer, ...fields.filter(({ required }) => required).map(({ name }) => name)),
  payment_add: ({ paymentState }) => paymentState === 'SOURCE_ADDED' || paymentState === 'PUSH_COMPLETED',
  payment_signup_fee: ({ signupFeeSettled }) => signupFeeSettled === true,
  verification_id: ({ idVerificationState }) => passed(idVerificationState),
  verification_license: ({ licenseVerificationState }) => passed(licenseVerificationState),
  business_join: (_customer, _step, rider) => isInBusiness(rider),
  external: ({ customExternalVerificationState }) => customExternalVerificationState === 'VERIFIED',
};

const isQuestion = ({ type }: OnboardingStep) => type.startsWith('profile_');

/**
 * The step that asks for the latest terms. The first ones are a duty; of a new version the rider may be
 * reminded later.
 */
function termsStep(rider: Rider): OnboardingStep | null {
  const latest = latestTerms(rider.tenant);
  if (!latest || rider.acceptedTerms === latest.id) return null;
  const skippable = rider.acceptedTerms !== null;
  return skippable && rider.skippedSteps.includes(`terms ${latest.id}`)
    ? null
    : { type: 'terms_and_conditions', skippable, branchId: MAIN_AREA };
}

function openSteps(rider: Rider): OnboardingStep[] {
  const steps = rider.onboarding ?? rider.tenant.rules.onboarding;
  const asksForTerms = steps.some(({ type }) => type === 'terms_and_conditions');
  const terms = asksForTerms ? termsStep(rider) : null;
  // Terms go out alone: the app shows nothing else until they are answered.
  if (terms) return [terms];
  const open = steps.filter((step) => {
    const isClosed = closed[step.type];
    return isClosed && !rider.skippedSteps.includes(step.type) && !isClosed(rider.customer, step, rider);
  });
  // Steps that go out together are offered as different ways to go on, which two questions about the rider
  // are not. So only one question goes out.
  const [question] = open.filter(isQuestion);
  return open.filter((step) => !isQuestion(step) || step === question);
}

export const onboarding: Subsystem = {
  front(routes) {
    routes.get('/onboarding/next-step', (c) => reply(c, openSteps(riderOf(c))));

    routes.post('/onboarding/skip', (c) => {
      const rider = riderOf(c);
      const step = openSteps(rider).find(({ type }) => type === c.req.query('step'));
      if (!step?.skippable) return refuse(409, 'ON409', "This step can't be skipped.");
      const isTerms = step.type === 'terms_and_conditions';
      rider.skippedSteps.push(isTerms ? `terms ${latestTerms(rider.tenant)?.id}` : step.type);
      return done(c);
    });
  },
};
