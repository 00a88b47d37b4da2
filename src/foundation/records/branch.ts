import type { GeoMultiPolygon, GeoPoint } from './geo';

export type BranchType = 'BOOKING_TIMESLOT' | 'STATION_BASED' | 'FREE_FLOATING' | 'RENTAL';

export interface Address {
  street?: string | null;
  city?: string | null;
  postcode?: string | null;
  country?: string | null;
}

/** How riders know, find and reach a station. */
export interface ContactInfo {
  publicName?: string | null;
  address?: Address | null;
  email?: string | null;
  phone?: string | null;
  /** How to get into the station, in the operator's words. */
  locationGuidelines?: string | null;
}

/** One end of a shift, as the backend tells it. An opening without a time is open the whole day. */
export interface OpeningTimeEntry {
  /** "MONDAY" … "SUNDAY". */
  day: string;
  /** The time by the place's own clock: "08:00:00". */
  time?: string | null;
  state: string;
  /** The number of the shift, since a day can have several. */
  slotNumber?: number;
}
export interface OpeningInformation {
  openingTimeEntries?: OpeningTimeEntry[];
}

/** A business area or a station; the first of its types decides which. */
export interface Branch {
  id: number;
  name: string;
  types?: BranchType[];
  state?: 'OPERATIONAL' | 'HIBERNATION' | 'MAINTENANCE';
  position?: GeoPoint | null;
  timeZoneId?: string;
  contactInfo?: ContactInfo | null;
  currency?: string;
  appProperties?: Record<string, unknown> | null;
  openingInformation?: OpeningInformation | null;
  businessArea?: GeoMultiPolygon | null;
  mapOverlayProhibited?: GeoMultiPolygon | null;
  mapOverlayWarning?: GeoMultiPolygon | null;
  /** Overlay name ("businessArea", "prohibitedArea" …) to its area. */
  areas?: Record<string, GeoMultiPolygon> | null;
}

export interface DockingStation {
  id: number;
  name: string;
  /** The state of a station: anything but "OPEN" counts as closed. */
  state?: string;
  branchId?: number;
  description?: string;
  /** Metres; only where a place was searched for. */
  distanceFromLocation?: number;
  info?: { position?: GeoPoint; address?: string; openingInformation?: OpeningInformation };
  availability?: {
    totalAvailableVehiclesCount?: number;
    /** Free places for parking; absent or null when there is no limit. */
    totalAvailableParkingCount?: number | null;
    slotsAvailability?: { free?: number };
    parkingAreaAvailability?: {
      capacity?: number;
      reservedParkingCount?: number;
      availableParkingCount?: number;
    };
  };
  appIcons?: { vehicle?: string; parking?: string };
  connectedVehicleExternalIds?: string[];
}

/** A station where ending the ride earns the rider something. */
export interface RewardStation {
  id: number;
  branchId?: number;
  position?: GeoPoint;
  reward?: { rentalRebate?: number; numberOfRentals?: number };
}

/** An area in which a ride costs less or more. */
export interface PromotionArea {
  id?: number;
  /** "GeoFencePromotion" lowers the price, anything else raises it. */
  type?: string;
  geoFence?: GeoMultiPolygon | null;
  /** The discount as a fraction: 0.07 is 7 percent. */
  discount?: number;
  value?: number;
  description?: string | null;
  applicableRentalType?: string;
}

/** The rider's wish to hear of vehicles near a place. */
export interface Radar {
  id: number;
  startTime: string;
  endTime?: string;
  position: GeoPoint;
  /** Metres, from 1 to 1,000. */
  radius: number;
  address?: string;
  status?: string;
}

export interface PointOfInterest {
  id: number | string;
  name?: string;
  position?: GeoPoint;
  category?: PointCategory;
  /** Named pictures as the backend sends them, and the detail pictures' addresses gathered by the app. */
  address?: string;
  images?: Record<string, unknown> & { detailImages?: string[] };
}

export interface PointCategory {
  id?: number | string;
  /** Whether its places show only during a ride. */
  displayOnRental?: boolean;
}

/** A charging station. */
export interface OCPIStation {
  id: number | string;
  name?: string;
  position?: GeoPoint;
  availablePortCount?: number;
  ports?: unknown[];
}
