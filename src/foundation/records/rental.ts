import type { GeoPoint } from './geo';
import type { PricingOption, Vehicle } from './vehicle';

export type RentalState =
  'RESERVATION' | 'ACTIVE' | 'START' | 'ENDED' | 'ENDED_NO_MOVEMENT' | 'CANCELLED' | 'EXPIRED';
export type RentalOperation = 'START' | 'END' | 'PARK' | 'DRIVE' | 'OPEN_TAILBOX';
export type RentalType = 'PERSONAL' | 'BUSINESS';

/** A hold on a vehicle, or a ride. */
export interface Rental {
  id: number;
  state: RentalState;
  phaseState?: 'DRIVING' | 'PARKING' | null;
  /** "STATION" for a ride that began as a station booking. */
  type?: string;
  vehicle: Vehicle;
  startTime?: string;
  endTime?: string | null;
  startPosition?: GeoPoint | null;
  branchId?: number;
  endBranchId?: number | null;
  bookingId?: number | null;
  additions?: string[];
  rentalType?: RentalType;
  station?: Record<string, unknown> | null;
  currency?: string;
  pricingOption?: PricingOption | null;
  [member: string]: unknown;
}

export type BookingState =
  | 'BOOKED'
  | 'PENDING'
  | 'APPROVED'
  | 'DELIVERED'
  | 'SUCCESSFUL'
  | 'CANCELED'
  | 'ABORTED'
  | 'EXPIRED'
  | 'DECLINED';

/** A station booking for a time to come. */
export interface Booking {
  id: number;
  state: BookingState;
  startTime: string;
  endTime: string;
  branchId?: number;
  endBranchId?: number | null;
  vehicleCategoryId?: number;
  vehicle?: Vehicle | null;
  additions?: string[];
  reason?: string | null;
  rentalType?: RentalType;
  userGroupCode?: string | null;
  editableUntil?: string | null;
  extendableUntil?: string | null;
  rental?: Rental | null;
  [member: string]: unknown;
}

/** What stands where there is nothing: every member reads as undefined. */
export type Empty = Record<string, undefined>;
/** What the rider has now: a hold or a ride, else a booking whose time has come, else nothing. */
export type CurrentRental = Rental | Booking | Empty;

/** An extra that can be taken with a ride, such as insurance. */
export interface RentalAddition {
  code: string;
  [member: string]: unknown;
}

export interface RentalRequirement {
  /** A code such as "TERMS_ACCEPTED" or "PAYMENT_SOURCE". */
  rentalRequirement: string;
  fulfilled?: boolean;
  message?: string;
  [member: string]: unknown;
}

/** Lock keys of one rental, kept in secure storage only. */
export interface BluetoothLockData {
  deviceType: 'ILOCKIT' | 'SEGWAY_QUECLINK' | 'INVERS';
  deviceName: string;
  validFrom?: string;
  validTo?: string;
  parkDriveToken?: { bluetoothKeyId?: number; parameters?: Record<string, unknown> };
  startEndToken?: { bluetoothKeyId?: number; parameters?: Record<string, unknown> };
}
