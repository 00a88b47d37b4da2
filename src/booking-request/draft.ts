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
  /** Additions that are wanted: they become `additions` once those on offer are known. */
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
  /** What is wanted with each kind of vehicle that the rider has looked at, by its id. */
  additionCodesByVehicle?: Record<number, string[]>;
}

export const requiredKeys = ['branchId', 'vehicleCategory', 'rentalType', 'startTime', 'endTime'] as const;

export const isBookingRequestReady = (draft: BookingRequestDraft) =>
  requiredKeys.every((key) => Boolean(draft[key]));

/** The codes of the draft's additions. Those that are wanted count until the additions on offer are known. */
export const additionCodesOf = ({ additions = [], pendingAdditionCodes = [] }: BookingRequestDraft) => [
  ...new Set([...pendingAdditionCodes, ...additions.map(({ code }) => code)]),
];

/** The additions that the rider wants wherever they are on offer. What came along for free may cost elsewhere. */
export function wantedAdditionCodesOf({ additions = [], ...draft }: BookingRequestDraft) {
  const booked = draft.originalPricingArgs?.additions ?? [];
  const wanted = additions.filter(({ code, entitled }) => !entitled || booked.includes(code));
  return additionCodesOf({ ...draft, additions: wanted });
}

/**
 * Turns to another kind of vehicle. While a booking is changed, each keeps its own additions: a look at another vehicle
 * takes nothing from the booked one and adds nothing to it.
 */
export function withVehicle(
  draft: BookingRequestDraft,
  vehicleCategory: CategoryOption,
): BookingRequestDraft {
  const { editMode, originalPricingArgs, additionCodesByVehicle } = draft;
  const last = draft.vehicleCategory?.id ?? originalPricingArgs?.vehicleCategoryId;
  if (!editMode || last === undefined || last === vehicleCategory.id) return { ...draft, vehicleCategory };
  const codes = wantedAdditionCodesOf(draft);
  const known = { ...additionCodesByVehicle, [last]: codes };
  return {
    ...draft,
    vehicleCategory,
    additions: [],
    pendingAdditionCodes: known[vehicleCategory.id] ?? codes,
    additionCodesByVehicle: known,
  };
}
