export interface PaymentSource {
  id: string;
  type: string;
  brand?: string;
  brandNormalized?: string;
  last4?: string;
  owner?: string;
  expMonth?: number;
  expYear?: number;
  state?: string;
  status?: string;
}

export interface Invoice {
  invoiceId: number | string;
  title?: string;
  createdAt?: string;
  price?: { grossPrice?: number };
  /** Whether the rider can pay the invoice in the app. */
  retryable?: boolean;
}

/** One movement of a balance. */
export interface BalanceHistoryEntry {
  id?: number | string;
  type?: string;
  value: number;
  createdAt?: string;
  rentalId?: number;
  rental?: { driveStartTime?: string | null; endTime?: string | null } | null;
  vehicleCategoryId?: number;
}

/** Credit of the rider that is not money: a promotion, a package or a ride pass. */
export interface Voucher {
  id: number;
  name: string;
  /** "ACTIVE", "PENDING", "EXPIRED", "USED_UP" or "CANCELED". */
  status?: string;
  voucherType?: 'PROMOTION' | 'PACKAGE' | 'RIDE_PASS';
  /** Code of the promotion, package or ride pass that it came from. */
  voucherableCode?: string;
  validFrom?: string;
  /** End of the voucher; absent when it has none. */
  validUntil?: string;
  canceledAt?: string;
  currency?: string;
  numberOfRentals?: number;
  remainingNumberOfRentals?: number;
  rentalRebate?: number;
  rentalRebateNet?: number;
  valueGross?: number;
  valueNet?: number;
  remainingValueGross?: number;
  remainingValueNet?: number;
  /** The discount as a fraction: 0.2 is 20 percent. */
  discount?: number;
  freeMinutes?: number;
  remainingFreeMinutes?: number;
}

/** What the operator sells: credit packages and ride passes. */
export interface ProductPackage {
  code: string;
  name: string;
  /** The branch to which a ride pass belongs. */
  branchId?: number;
  description?: string;
  invoiceDescription?: string;
  price: number;
  currency?: string;
  discounted?: boolean;
  discountedPrice?: number;
  /** The discount as a fraction. */
  discount?: number;
  /** Marks the most popular offer. */
  highlight?: boolean;
  /** The credit: money, or minutes when `monetary` is false. */
  value?: number;
  monetary?: boolean;
  /** Whether the package pays the sign-up fee. */
  signup?: boolean;
  /** Whether it is a ride pass. */
  timePass?: boolean;
  redeemLimitByUser?: number;
  validityPeriod?: number;
  validityTimeUnit?: string;
  priceDetails?: { gross?: number; net?: number; tax?: number; taxPercentage?: number };
  numberOfRentals?: number;
  customProperties?: Record<string, unknown> | null;
}

/** A business account that the rider belongs to or manages. */
export interface BusinessGroup {
  id: number;
  code: string;
  name?: string;
  email?: string;
  /** State of the rider's membership: "APPROVED" once the owner let them in. */
  approvalState?: string;
  /** Whether riders must meet the usual requirements also when the company pays. */
  checkRentalRequirements?: boolean;
}

/** Somebody's wish to join a business account. */
export interface BusinessJoinRequest {
  id: number;
  state: 'REQUESTED' | 'APPROVED' | 'REJECTED';
  guser?: { email?: string };
}

/** A membership that the operator offers. */
export interface SubscriptionPlan {
  code: string;
  name?: string;
  description?: string;
  price?: number | string;
  currency?: string;
  /** Credit that comes with the membership: money, or minutes when `monetary` is false. */
  value?: number;
  monetary?: boolean;
  interval?: 'YEARLY' | 'MONTHLY' | 'WEEKLY' | 'DAILY';
  rentalRebate?: number;
  /** The discount as a fraction. */
  discount?: number;
  numberOfRentals?: number;
  highlight?: boolean;
  details?: { freeUnlocks?: unknown; discountOnPackages?: number | string } | null;
}

/** The rider's membership. "CANCELLED" still runs until its end. */
export interface UserSubscriptionRecord {
  id: number;
  state: 'RENEWING' | 'CANCELLED' | 'SWITCHING' | 'SWITCHED' | 'EXPIRED';
  /** End of the period that is paid. */
  validUntil?: string;
  subscription: SubscriptionPlan;
  /** The plan that follows while the status is "SWITCHING". */
  switchingTarget?: SubscriptionPlan;
}
