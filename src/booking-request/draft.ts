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
    /** The price for each unit of distance beyond what is included. */
    rate?: number;
    distanceUnit?: string;
  };
  availableTimeSlots: TimeSlot[];
  requirements: RentalRequirement[];
  /** Chooses this vehicle. Absent for an extension, which keeps its own. */
  onPress?(): void;
}

/** How an existing booking is changed; a new booking has no mode. */
export type EditMode = 'edit' | 'extend';

/** The booking in the making. It lives as long as its flow is open. */
export interface BookingRequestDraft {
  branchId?: number;
  /** The pick-up station, whose clock counts for the pick-up. */
  startStation?: Branch;
  /** The station of return. Absent or null: the vehicle comes back to where it was picked up. */
  endStation?: Branch | null;
  endBranchId?: number;
  vehicleCategory?: CategoryOption;
  /** The vehicle to choose once the categories have loaded: then it becomes `vehicleCategory`. */
  pendingVehicleCategoryId?: number;
  rentalType?: RentalType;
  reason?: string;
  /** The code of the company that pays. */
  userGroupCode?: string | null;
  startTime?: Date | null;
  endTime?: Date | null;
  additions?: VehicleAddition[];
  /** The additions of a booking that is changed: they become `additions` once those on offer are known. */
  pendingAdditionCodes?: string[];

  // These are set only while a booking is changed:
  bookingId?: number;
  editMode?: EditMode;
  /** The booking still waits for the operator's approval. */
  isRequestBooking?: boolean;
  /** The latest end of an extension. */
  maxReturnTime?: Date;
  /** The booking as it was, as the price calculator asks for it. */
  originalPricingArgs?: BookingPriceArgs;
}

export const requiredKeys = ['branchId', 'vehicleCategory', 'rentalType', 'startTime', 'endTime'] as const;

export const isBookingRequestReady = (draft: BookingRequestDraft) =>
  requiredKeys.every((key) => Boolean(draft[key]));
