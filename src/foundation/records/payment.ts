export interface PaymentSource {
  id: string;
  type: string;
  brand?: string;
  brandNormalized?: string;
  last4?: string;
  owner?: string;
  status?: string;
  [member: string]: unknown;
}

/** Credit of the rider that is not money: a promotion, a package or a ride pass. */
export interface Voucher {
  id: number;
  name: string;
  status?: string;
  voucherType?: 'PROMOTION' | 'PACKAGE' | 'RIDE_PASS';
  voucherableCode?: string;
  [member: string]: unknown;
}

/** What the operator sells: credit packages and ride passes. */
export interface ProductPackage {
  code: string;
  name: string;
  price: number;
  currency?: string;
  discounted?: boolean;
  discountedPrice?: number;
  signup?: boolean;
  mostPopular?: boolean;
  [member: string]: unknown;
}

/** A business account that the rider belongs to or manages. */
export interface BusinessGroup {
  id: number;
  code: string;
  name?: string;
  [member: string]: unknown;
}
