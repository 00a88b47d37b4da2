import type { Branch } from './branch';
import type { GeoPoint } from './geo';
import type { PriceAmount, PricingOption, Vehicle, VehicleCategory } from './vehicle';

export type RentalState =
  'RESERVATION' | 'ACTIVE' | 'START' | 'ENDED' | 'ENDED_NO_MOVEMENT' | 'CANCELLED' | 'EXPIRED';
export type RentalOperation = 'START' | 'END' | 'PARK' | 'DRIVE' | 'OPEN_TAILBOX';
export type RentalType = 'PERSONAL' | 'BUSINESS';

/** A ride's price, in the members of three generations of the backend. */
export interface RidePrice {
  priceGross?: number | null;
  priceForDrivingGross?: number | null;
  priceForParkingGross?: number | null;
  priceForReservationGross?: number | null;
  surchargeGross?: number | null;
  totalGross?: number | null;
  totalTax?: number | null;
  tax?: number | null;
}

/** A hold on a vehicle, or a ride. */
export interface Rental {
  id: number;
  state: RentalState;
  phaseState?: 'DRIVING' | 'PARKING' | null;
  /** "STATION" for a ride that began as a station booking. */
  type?: string;
  vehicle?: Vehicle;
  startTime?: string;
  /** When the hold became a ride. */
  driveStartTime?: string | null;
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
  price?: RidePrice | null;
  /** What the ride has cost so far. */
  estimatedPrice?: PriceAmount | null;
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

/** A station booking for a time to come. Its additions are codes, or in the lists of the app whole records. */
export interface Booking<Addition = string> {
  id: number;
  state: BookingState;
  startTime: string;
  endTime: string;
  branchId?: number;
  branch?: Branch;
  /** The station of return, when it is another than that of the pick-up. */
  endBranchId?: number | null;
  endBranch?: Branch | null;
  vehicleCategoryId?: number;
  vehicle?: Vehicle | null;
  additions?: Addition[];
  reason?: string | null;
  rentalType?: RentalType;
  userGroupCode?: string | null;
  group?: { code?: string } | null;
  editableUntil?: string | null;
  extendableUntil?: string | null;
  rental?: Rental | null;
  invoiceId?: number | string | null;
  cancellationInformation?: { freeUntil?: string; estimatedFee?: number } | null;
  price?: { grossPrice?: number; netPrice?: number; currency?: string } | null;
  pricing?: { currency?: string } | null;
}

/** A station with what can be booked there for the wanted time. */
export interface AvailableStation {
  branch: Branch;
  availableCategories?: VehicleCategory[];
}
/** A vehicle category that can be booked for the wanted time. */
export interface AvailableCategory {
  categoryId: number;
  branchId?: number;
  /** Whether the category is offered at another station than the wanted one. */
  alternative?: boolean;
}

/** A record for "nothing there": every member reads as undefined. */
export type Empty = Record<string, undefined>;
/** What the rider has now: a hold or a ride, else a booking whose time has come, else nothing. */
export type CurrentRental = Rental | Booking | Empty;

/** An extra that can be taken with a ride, such as insurance. */
export interface RentalAddition {
  code: string;
  name?: string;
  description?: string | null;
  /** Whether it is none that riders choose. */
  isInternal?: boolean;
  /** By the phase of the ride that it is paid for. */
  pricingInformation?: Record<string, (PriceAmount & { timeUnit?: string }) | null> | null;
}

export interface RentalRequirement {
  /** A code such as "TERMS_ACCEPTED" or "PAYMENT_SOURCE". */
  rentalRequirement: string;
  fulfilled?: boolean;
  notFulfilled?: boolean;
  message?: string;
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
