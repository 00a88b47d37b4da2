import type { OnboardingStep } from '../../src/foundation/records';
import type { Clock } from '../engine/clock';
import type { Outbox } from '../riders/outbox';

/** How strict this operator is. Everything here can be changed on the control page. */
export interface Rules {
  accessTokenSeconds: number;
  refreshTokenSeconds: number;
  /**
   * Seconds in which a refresh token that was just used is taken once more: its answer may have been lost.
   */
  refreshGraceSeconds: number;
  codeSeconds: number;
  /** Seconds in which a second code is refused: the first is still on its way. */
  codePauseSeconds: number;
  /** Whether signing in with a password waits until the link in the mail was followed. */
  verifyEmail: boolean;
  /** Seconds for which a vehicle is held free of charge. */
  holdSeconds: number;
  bankSeconds: number;
  /** Whether purchases wait until the rider has approved them on the bank's page. */
  bankConfirms: boolean;
  /** Seconds that each open invoice takes to charge. */
  invoiceSeconds: number;
  /** Whether banks refuse every charge to a stored card. */
  declinesCards: boolean;
  /** Whether riders are outside the country whose branches bill them. */
  roaming: boolean;
  /**
   * Whether a ride can't end without its parking photo. Otherwise it does, for riders whose photo doesn't get
   * through.
   */
  parkingPhotoOrNoEnd: boolean;
  /** Whether driving licences go to Veriff; otherwise they go to Onfido, as identities do. */
  licencesByVeriff: boolean;
  /** Whether a tutorial opens over the map at the first start. */
  welcomeTutorial: boolean;
  /** What a rider has to give before the first ride, in this order. Terms come first and alone. */
  onboarding: OnboardingStep[];
}

export const usualRules: Rules = {
  accessTokenSeconds: 15 * 60,
  refreshTokenSeconds: 30 * 24 * 60 * 60,
  refreshGraceSeconds: 0,
  codeSeconds: 10 * 60,
  codePauseSeconds: 60,
  verifyEmail: true,
  holdSeconds: 15 * 60,
  bankSeconds: 20,
  bankConfirms: false,
  invoiceSeconds: 0,
  declinesCards: false,
  roaming: false,
  parkingPhotoOrNoEnd: false,
  licencesByVeriff: false,
  welcomeTutorial: false,
  onboarding: [
    { type: 'terms_and_conditions', skippable: false },
    { type: 'profile_name', skippable: false },
  ],
};

export type SettingValue = Record<string, unknown>;

/** What makes one operator differ from another; the rest of its data grows from here. */
export interface TenantPlan {
  uuid: string;
  /** The operator's code of four digits. Those of operators still being set up begin with "11". */
  code: string;
  name: string;
  /** Where the operator's mails, and those of its demo riders, have their addresses. */
  domain: string;
  production: boolean;
  currency: string;
  /** The demo town's prices are in euros; this is what one of them is worth in the operator's currency. */
  worthOfEuro: number;
  /** Beginning of the links that open the app on a phone. */
  appLink: string;
  features: string[];
  /** The operator's own settings: only what differs from the app's built-in values. */
  settings: Record<string, SettingValue>;
  /**
   * The operator's own words by language, such as `ja`, under the names of assets/texts/en.json. What is missing in a
   * language reads English.
   */
  texts?: Record<string, Record<string, string>>;
  rules: Partial<Rules>;
  /** Leaves the core service's address out of the directory entry, to see how the app does without. */
  withoutCoreUrl?: boolean;
}

export interface Tenant extends Omit<TenantPlan, 'rules'> {
  rules: Rules;
  vehicleCount: number;
  clock: Clock;
  outbox: Outbox;
}
