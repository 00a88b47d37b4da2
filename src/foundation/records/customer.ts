/**
 * Plain data shapes around the rider's account: profile, onboarding, tutorials, terms and sign-in
 * tokens. `Customer` holds `Consent` and `Balance` records, and `Terms` wraps one `TermsDocument`.
 * Many members are optional and some may also be null, so code that reads them has to cope with
 * both.
 */
export interface Consent {
  brazeConsent?: boolean | null;
  appsflyerConsent?: boolean | null;
}

export interface Balance {
  id?: number | string;
  /**
   * The one member that must be present; `currency` may be missing beside it.
   */
  value: number;
  currency?: string;
  name?: string;
  remainingVouchersGrossValue?: number;
  remainingMinutesValue?: number;
  defaultBalance?: boolean;
}

/** The signed-in rider, as the backend tells it. */
export interface Customer {
  id: number;
  firstName?: string;
  lastName?: string;
  birthdate?: string | null;
  email?: string;
  emailIsVerified?: boolean;
  phone?: string;
  phoneIsVerified?: boolean;
  country?: string;
  street?: string;
  houseNumber?: string;
  addressAddition?: string;
  postcode?: string;
  city?: string;
  helmetSize?: string;
  consent?: Consent | null;
  paymentState?: string;
  paymentSourceIsAvailable?: boolean;
  licenseVerificationState?: string;
  manualVerificationState?: string;
  idVerificationState?: string;
  customExternalVerificationState?: string;
  signupFeeSettled?: boolean;
  appsFlyerId?: string | null;
  /**
   * Numbers and strings may mix, and 7 === "7" is false, so bring ids to one type before comparing
   * them.
   */
  fileIds?: (number | string)[];
  balances?: Balance[];
  referralCode?: string;
  co2SavedInG?: number;
  rides?: number;
  ridesKilometers?: number;
  receiveNewsletter?: boolean;
  newsletterOptions?: Record<string, boolean> | null;
  customProperties?: Record<string, unknown> | null;
}

export interface OnboardingStep {
  /**
   * An open string, not a union: the compiler can't tell when a step type is left unhandled.
   */
  type: string;
  skippable?: boolean;
  branchId?: number;
  fields?: { name: string; required?: boolean }[];
  provider?: string;
  title?: string;
  redirectUrl?: string;
}

export interface CustomTutorial {
  id: number;
  /**
   * A list, so one tutorial can name several triggers.
   */
  trigger: string[];
  slides: {
    title?: string;
    description?: string;
    image?: string;
    translationKeys?: Record<string, string>;
  }[];
  singleView?: boolean;
  /** Whether it ends with a way to call the support. */
  customerSupport?: boolean;
  doNotShowAgain?: boolean;
  vehicleCategoryIds?: number[];
}

export interface TermsDocument {
  id?: number;
  termsAndConditionsUrl?: string;
  termsAndConditionsText?: string;
  effectiveFrom?: string;
  privacyGuidelinesText?: string;
  privacyGuidelinesUrl?: string;
}
export interface Terms {
  branchId?: number;
  /**
   * Null and absent are both possible, and a document that is there may still lack texts and
   * addresses alike.
   */
  termsAndConditions?: TermsDocument | null;
}

/**
 * The two tokens that every sign-in answers with. Both are JSON Web Tokens and live in secure storage only.
 */
export interface TokenPair {
  accessToken: string;
  refreshToken: string;
}
