import type { GeoPoint } from './geo';

export type VehicleType = 'CAR' | 'BIKE' | 'BICYCLE' | 'KICKSCOOTER' | 'SCOOTER';
/** How far a category's locks are opened over Bluetooth. */
export type BluetoothMode = 'MANDATORY' | 'SUPPORTED' | 'OFFLINE';

/** A price: a plain amount, or one with and without VAT in the names of either generation of the backend. */
export type PriceAmount = number | { gross?: number; net?: number; priceGross?: number; priceNet?: number };

export interface PricingTimeslot {
  basePrice?: PriceAmount | null;
  pricePerUnitDriving?: PriceAmount | null;
  pricePerUnitParking?: PriceAmount | null;
  pricePerKilometer?: PriceAmount | null;
  includedUnitCount?: number | null;
  includedKilometerCount?: number | null;
  maxPrice?: PriceAmount | null;
}

export interface PricingDetails {
  name?: string;
  currency?: string;
  onDemandRentalPricingDetails?: {
    /** The time for which the price holds, such as "MINUTES". */
    timeUnit?: string;
    unlockFee?: PriceAmount | null;
    /** Prices by the time unit from which on they hold; 0 is the first. */
    timeslots?: Record<string, PricingTimeslot>;
  } | null;
  /** What so many more minutes cost; only where a hold can be made longer. */
  onDemandExtendedReservationPricingDetails?: { intervalPrice?: Record<string, PriceAmount> } | null;
}

export interface PricingOption {
  priceSettingId?: number | null;
  name?: string;
  defaultForCategoryAndBranch?: boolean;
  pricingDetails?: PricingDetails | null;
}

export interface Vehicle {
  id: number;
  code: string;
  name?: string;
  licensePlate?: string;
  categoryId: number;
  branchId: number;
  position: GeoPoint;
  /** Charge of the battery in percent. */
  stateOfCharge?: number;
  remainingKilometers?: number;
  benefits?: string[];
  rewardStationIds?: number[];
  currency?: string;
  pricing?: Record<string, unknown> | null;
  /** The tariff that the rider chose, or the category's usual one. */
  pricingOption?: PricingOption | null;
  /** In a rental: its benefits. On the map: the one under which the vehicle was tapped. */
  benefit?: string | string[];
  /** Docking station to which the vehicle belongs. */
  endStation?: number;
  dockingStationId?: number | null;
  address?: string;
  /** The phase of the ride, which some answers tell only here. */
  rentalState?: string | null;
  /** What the last rider wrote on where the vehicle stands. */
  parkingReport?: { note?: string } | null;
  /** Whether the rider scanned it, and didn't choose it on the map. */
  codeScanned?: boolean;
}

export interface CategoryAppProperties {
  type?: VehicleType | string;
  name?: string;
  image?: string;
  bluetooth?: BluetoothMode;
  commands?: string[];
  tailbox?: string;
  charging?: unknown;
  requestCleanlinessRatingAtRentalStart?: boolean;
  requireDamageReportAtRentalStart?: boolean;
  requireConditionCaptureAtRentalEnd?: boolean;
  startRentalRequirements?: string[];
  damageReportingImage?: string;
  vehicleCircleColor?: string;
  vehicleCircleStrokeColor?: string;
  'icon.map.size'?: number;
  /** The operator's own pins, by what is to be seen of the vehicle: "icon.map.reward". */
  [pin: `icon.map.${string}`]: string | number | undefined;
}

/** A part of the vehicle on which riders report damages. */
export interface VehiclePart {
  code: string;
  /** A text key, or the name itself. */
  name: string;
  /** Place of the part on the category's picture, in the operators' own measure. */
  posX?: number | null;
  posY?: number | null;
}

export interface VehicleCategory {
  id: number;
  parentId?: number | null;
  name: string;
  description?: string | null;
  appProperties?: CategoryAppProperties | null;
  sharedProperties?: {
    features?: unknown[];
    imageUrl?: string;
    /** How many of them one rider may rent or book at once. */
    concurrentRentalCount?: number;
    concurrentBookingCount?: number;
    vehicleCategoryFeatures?: { icon?: string; title?: string }[];
    cancellationTags?: string[];
    disallowedRentalOperations?: string[];
    parts?: VehiclePart[];
  } | null;
  pricing?: Record<string, unknown> | null;
}

/** Attributes of vehicles that bookings can be filtered by, such as a child seat. */
export interface AttributeFilter {
  /** "ANY", "ONE" or "ALL". */
  filterType: string;
  attributes: { id: string | number; name?: string; selected?: boolean }[];
}

/** A card that lies in a rented vehicle: the rider fuels, charges or parks with it. */
export interface VehicleCard {
  id: number | string;
  type?: 'FUEL' | 'CHARGING' | 'PARKING' | 'ROADSIDE_ASSISTANCE' | 'OTHER';
  provider?: string;
  cardNumber?: string;
  pin?: string;
  instructions?: string;
}

/** A damage that a rider reported. */
export interface Damage {
  id: number;
  part?: string;
  state?: string;
  files?: { id: number | string; downloadLink?: string; mediaType?: string }[];
}
