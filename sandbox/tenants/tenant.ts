import type { OnboardingStep } from '../../src/foundation/records';
import type { Clock } from '../engine/clock';
import type { Outbox } from '../riders/outbox';

/** How strict this operator is. Everything here can be changed on the control page. */
export interface Rules {
  accessTokenSeconds: number;
  refreshTokenSeconds: number;
  /** A refresh token that was just used is taken once more for so long: its answer may have been lost. */
  refreshGraceSeconds: number;
  codeSeconds: number;
  /** A second code within this time is refused: the first is still on its way. */
  codePauseSeconds: number;
  /** Sign-in by password waits until the link in the mail was followed. */
  verifyEmail: boolean;
  /** How long a vehicle is held for nothing. */
  holdSeconds: number;
  bankSeconds: number;
  /** Purchases wait until the rider has approved them on the bank's page. */
  bankConfirms: boolean;
  /** Banks refuse every charge to a stored card. */
  declinesCards: boolean;
  /** Riders are outside the country whose branches bill them. */
  roaming: boolean;
  /** Otherwise a ride also ends without its parking photo, for riders whose photo doesn't get through. */
  parkingPhotoOrNoEnd: boolean;
  /** Driving licences go to Veriff; otherwise to Onfido, as identities do. */
  licencesByVeriff: boolean;
  /** A tutorial opens over the map at the first start. */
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
  /** Four digits. Codes of operators still being set up begin with "11". */
  code: string;
  name: string;
  production: boolean;
  currency: string;
  /** Links that begin like this open the app on a phone. */
  appLink: string;
  features: string[];
  /** Only what differs from the app's built-in values. */
  settings: Record<string, SettingValue>;
  rules: Partial<Rules>;
  /** Left out of the directory entry to see how the app does without. */
  withoutCoreUrl?: boolean;
}

export interface Tenant extends Omit<TenantPlan, 'rules'> {
  rules: Rules;
  vehicleCount: number;
  clock: Clock;
  outbox: Outbox;
}
