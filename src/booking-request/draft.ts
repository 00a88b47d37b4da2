import type { Branch, RentalRequirement, RentalType } from '#/foundation/records';
import type { BookingPriceArgs } from './service';
import type { TimeSlot } from './time-slots';
import type { VehicleAddition } from './vehicle-service';

/** A kind of vehicle as the rider chooses it: what it costs, when it is free and what is still to do for it. */
export interface CategoryOption {
  id: number;
  name: string;
  image?: string;
  description?: string;
  pricing: {
    currency?: string;
    grossPrice?: number;
    netPrice?: number;
    includedDistance?: number;
    /** For each unit of distance beyond. */
    rate?: number;
    distanceUnit?: string;
  };
  availableTimeSlots: TimeSlot[];
  requirements: RentalRequirement[];
  /** An extension keeps its vehicle. */
  onPress?(): void;
}

/** A new booking has none. */
export type EditMode = 'edit' | 'extend';

/** The booking in the making. It lives as long as its flow is open. */
export interface BookingRequestDraft {
  branchId?: number;
  /** Its clock counts for the pick-up. */
  startStation?: Branch;
  /** Absent or null: the vehicle comes back to where it was picked up. */
  endStation?: Branch | null;
  endBranchId?: number;
  vehicleCategory?: CategoryOption;
  /** Becomes `vehicleCategory` once the categories have loaded. */
  pendingVehicleCategoryId?: number;
  rentalType?: RentalType;
  reason?: string;
  /** Of the company that pays. */
  userGroupCode?: string | null;
  startTime?: Date | null;
  endTime?: Date | null;
  additions?: VehicleAddition[];
  /** Of a booking that is changed: they become `additions` once those on offer are known. */
  pendingAdditionCodes?: string[];

  // Only while a booking is changed:
  bookingId?: number;
  editMode?: EditMode;
  /** It still waits for the operator's approval. */
  isRequestBooking?: boolean;
  /** An extension can't go beyond it. */
  maxReturnTime?: Date;
  /** The booking as it was, as the price calculator asks for it. */
  originalPricingArgs?: BookingPriceArgs;
}

export const requiredKeys = ['branchId', 'vehicleCategory', 'rentalType', 'startTime', 'endTime'] as const;

export const isBookingRequestReady = (draft: BookingRequestDraft) =>
  requiredKeys.every((key) => Boolean(draft[key]));
