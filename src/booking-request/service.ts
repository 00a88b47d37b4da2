/*
 * Describes the requests of the booking flow as endpoints added to the shared baseApi and hands
 * out their hooks. Questions about availability turn the UTC times of their arguments into the
 * station's wall clock before they are sent, except those for bookable categories, which go out in
 * UTC, as the price's do. Availability queries carry one common tag and leave the cache as soon as
 * no screen uses them. Creating, requesting or changing a booking invalidates that tag, as does
 * refreshAvailability, so mounted screens ask again. Creation and change both go through bookOnce,
 * not straight to the booking API.
 */
import { bookingVehicleApi, editBookingApi } from '#/backend/endpoints';
import { path, type RequestOptions } from '#/backend/network';
import { baseApi, type QueryRequest, resultOf } from '#/backend/queries';
import { BookingCacheTags } from '#/bookings/booking-enums';
import { bookOnce } from '#/bookings/lost-answer';
import { BRANCH_STATES, BRANCH_TYPES } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import type { Booking, Branch, RentalType } from '#/foundation/records';
import { formatWallTimeForApi, type Zone } from './station-time';
import { MINUTES_PER_DAY, type TimeSlot } from './time-slots';

/**
 * What the booking flow asks and tells the operator. Times in arguments are UTC texts (`toISOString`), so that
 * equal questions have equal arguments and share one request.
 */

export interface DistancePrice {
  rate?: { rate?: number; included?: number };
  /** "KILOMETERS" or "MILES". */
  unit?: string;
}

export interface CategoryAvailability {
  id: number;
  name?: string;
  appProperties?: { name?: string; image?: string; [member: string]: unknown } | null;
  description?: string;
  grossPrice?: number;
  netPrice?: number;
  currency?: string;
  pricing?: { currency?: string; distancePrice?: DistancePrice; [member: string]: unknown } | null;
  /** When the vehicle is free within the time that was asked for. */
  availableTimeSlots?: TimeSlot[];
}

/**
 * Without availableCategories, a station counts as having nothing free: requestVehicleAvailability
 * then answers with an empty list.
 */
export interface StationAvailability {
  branch: Branch;
  availableCategories?: CategoryAvailability[];
}

/** "SPECIFIC" for exactly the rider's window, "FLEXIBLE" for whatever is free within a longer time. */
export type DateFilterType = 'SPECIFIC' | 'FLEXIBLE';

/**
 * startTime and endTime only count as a pair. With just one of them, the question goes out with no
 * time slots at all.
 */
export interface AvailabilityArgs {
  branchId?: number;
  startTime?: string;
  endTime?: string;
  /** The time zone of the pick-up station. */
  timeZoneId?: Zone;
  dateFilterType: DateFilterType;
  endStationId?: number;
  /** The booking that is being changed: its own time counts as free. */
  excludeBookingId?: number;
  latMin?: number;
  latMax?: number;
  lngMin?: number;
  lngMax?: number;
  forAlternatives?: boolean;
}

export interface VehicleAvailabilityArgs {
  branchId: number;
  startTime: string;
  endTime: string;
  vehicleCategoryId: number;
  timeZoneId?: Zone;
  endStationId?: number;
}

/**
 * Holds two different times: bookingStartTime is when the trip begins, while startTime and endTime
 * bound the search for a return.
 */
export interface DropoffSlotsArgs {
  startStationId: number;
  endStationId: number;
  /** The chosen pick-up. */
  bookingStartTime: string;
  startTime?: string;
  endTime?: string;
  /**
   * Counts as "FLEXIBLE" when left out.
   */
  dateFilterType?: DateFilterType;
  excludeBookingId?: number;
  /** The time zone of the pick-up station, also for the times of the return. */
  timeZoneId?: Zone;
}

export interface CompatibleBranch extends Branch {
  /** False when the station is full. */
  availableForDropoff: boolean;
}

export interface BookableCategory {
  categoryId: number;
  [member: string]: unknown;
}

export interface BookingPriceArgs {
  branchId?: number;
  startTime: string;
  endTime: string;
  vehicleCategoryId?: number;
  /** Codes, such as "INSURANCE". */
  additions?: string[];
  userGroupCode?: string;
  /** The booking that is being changed. */
  bookingId?: string;
}

export interface BookingPrice {
  grossPrice?: number;
  netPrice?: number;
  currency?: string;
  additions?: { code: string; name?: string; price?: number }[];
  pricing?: { distancePrice?: DistancePrice; [member: string]: unknown };
}

/**
 * The station is a text here, while the availability questions above take it as a number.
 */
export interface BookingCreationArgs {
  startTime: string;
  endTime: string;
  branchId: string;
  endBranchId?: number;
  vehicleCategoryId?: number;
  additions: string[];
  userGroupCode: string | null;
  rentalType?: RentalType;
  reason?: string;
}

export interface Extendability {
  extendable: boolean;
  extendableUpToTime?: string;
}

const { AVAILABLE_STATIONS, COMPATIBLE_STATIONS, BOOKING_AVAILABILITY, MY_TRIPS } = BookingCacheTags;
/**
 * Has to be the very text that the bookings' own service uses as its tag type, since RTK Query
 * matches tags by type. Otherwise an update here would leave that service's cached booking as it
 * was.
 */
const BOOKING = 'Booking';

/**
 * Gives one slot, or none unless both ends are known, so half a window is never sent. For a
 * station in Europe/Berlin, a start of 08:00Z on 1 June goes out as 10:00, and without a zone the
 * phone's own decides.
 */
const slotsOf = (startTime?: string, endTime?: string, zone?: Zone) =>
  startTime && endTime
    ? [{ startTime: formatWallTimeForApi(startTime, zone), endTime: formatWallTimeForApi(endTime, zone) }]
    : [];

const postForList = (url: string, body: object): QueryRequest => ({
  url,
  requestParams: { method: 'post', body },
  isList: true,
});

/**
 * Both ways of creating a booking end here. bookOnce supplies the request options and decides
 * about the sending, so bookingVehicleApi must be called with the options it hands over. `more` is
 * added to what is sent, but isn't part of the args that bookOnce sees. resultOf gives the data or
 * error that a queryFn has to return.
 */
const book = (args: BookingCreationArgs, more?: { bookingRequest: true }) =>
  resultOf(bookOnce(args, (options) => bookingVehicleApi({ ...args, ...more }, options)));

function askAvailability({
  branchId,
  startTime,
  endTime,
  timeZoneId,
  dateFilterType,
  endStationId,
  excludeBookingId,
  forAlternatives,
  latMin,
  latMax,
  lngMin,
  lngMax,
}: AvailabilityArgs) {
  // An id of 0 and a false forAlternatives become undefined, which JSON leaves out. The bounds of
  // the map are passed on untouched, because 0 is a real latitude and longitude: a box from -1 to
  // 0 must keep its upper edge.
  return postForList('/bookings/available-stations', {
    stationId: branchId,
    timeSlots: slotsOf(startTime, endTime, timeZoneId),
    dateFilterType,
    endStationId: endStationId || undefined,
    excludeBookingId: excludeBookingId || undefined,
    ...{ latMin, latMax, lngMin, lngMax },
    forAlternatives: forAlternatives || undefined,
  });
}

/**
 * Both conditions must hold: a state in which the station takes bookings, and at least one of the
 * two bookable types. A branch that comes without types is treated as having none and is left out.
 */
const isBookable = ({ state, types = [] }: Branch) =>
  (state === BRANCH_STATES.OPERATIONAL || state === BRANCH_STATES.HIBERNATION) &&
  (types.includes(BRANCH_TYPES.STATION_BASED) || types.includes(BRANCH_TYPES.BOOKING_TIMESLOT));

/**
 * Shared by requestCompatibleBranches, which joins it with another answer, and
 * requestBookableStations, which filters it.
 */
const ALL_BRANCHES: QueryRequest = { url: '/branches', isList: true };
/**
 * In milliseconds, to be added to now(): 14 × 1440 minutes × 60,000 = 1,209,600,000.
 */
const FORTNIGHT = 14 * MINUTES_PER_DAY * 60_000;

/** What is free changes from minute to minute: nothing of it is kept for the next screen. */
const fresh = { keepUnusedDataFor: 0 };
/**
 * The tag is what links these queries to the mutations below. An availability query without it
 * would go on showing a vehicle as free after it has been booked on the same screen.
 */
const freshAvailability = { ...fresh, providesTags: [BOOKING_AVAILABILITY] };

export const BookingService = baseApi
  .enhanceEndpoints({
    addTagTypes: [AVAILABLE_STATIONS, COMPATIBLE_STATIONS, BOOKING_AVAILABILITY, MY_TRIPS, BOOKING],
  })
  .injectEndpoints({
    endpoints: (build) => ({
      /** What one station has, or null where it offers nothing. */
      requestAvailableStation: build.query<StationAvailability | null, AvailabilityArgs>({
        query: askAvailability,
        // The service answers with a list even when asked about one station, so the first entry is
        // taken. An empty or missing list becomes null.
        transformResponse: (stations?: StationAvailability[]) => stations?.[0] ?? null,
        ...freshAvailability,
      }),
      requestNearbyStations: build.query<StationAvailability[], AvailabilityArgs>({
        query: askAvailability,
        transformResponse: (stations?: StationAvailability[]) => stations || [],
        ...freshAvailability,
      }),
      requestAvailableDropoffTimeSlots: build.query<TimeSlot[], DropoffSlotsArgs>({
        // The pick-up is always converted and sent, while the searched window is only sent when
        // both its ends are given. All of them use the same zone, so the service can compare them
        // by one clock.
        query: ({ timeZoneId, startTime, endTime, dateFilterType = 'FLEXIBLE', ...asked }) =>
          postForList('/bookings/available-dropoff-time-slots', {
            startStationId: asked.startStationId,
            endStationId: asked.endStationId,
            bookingStartTime: formatWallTimeForApi(asked.bookingStartTime, timeZoneId),
            timeSlots: slotsOf(startTime, endTime, timeZoneId),
            dateFilterType,
            excludeBookingId: asked.excludeBookingId || undefined,
          }),
        ...freshAvailability,
      }),
      /** The stations where a vehicle of this one can be returned, the full ones included. */
      requestCompatibleBranches: build.query<
        CompatibleBranch[],
        { branchId: number; excludeBookingId?: number }
      >({
        // A queryFn rather than a query, because the result is joined from two requests. They run
        // side by side, and a failed one comes back as a value with `error` instead of rejecting,
        // so both have to be looked at afterwards.
        async queryFn({ branchId, excludeBookingId }, _api, _options, ask) {
          const params = { startStationId: branchId, excludeBookingId: excludeBookingId || undefined };
          const [dropoff, branches] = await Promise.all([
            ask({ url: '/bookings/dropoff-stations', requestParams: { params }, isList: true }),
            ask(ALL_BRANCHES),
          ]);
          // Either failure fails the whole query, since half of the join would wrongly look like a
          // short list of stations. If both fail, the drop-off error is the one reported.
          const error = dropoff.error ?? branches.error;
          if (error) return { error };
          const stations = (dropoff.data || []) as {
            station: { id: number };
            availableForDropoff?: boolean;
          }[];
          // Maps a station's id to whether it has room. A station that is listed without the flag
          // counts as having room.
          const hasRoom = new Map(
            stations.map(({ station, availableForDropoff = true }) => [station.id, availableForDropoff]),
          );
          // Goes through the branches, so the result keeps their order and their full records. A
          // drop-off station that isn't among the branches doesn't appear.
          return {
            data: ((branches.data || []) as Branch[]).flatMap((branch) => {
              // undefined means that the station isn't a drop-off at all, and false that it is
              // full, so a plain truth test would lose the full ones. With 7 listed without a
              // flag, 8 listed as false and 9 not listed, the result holds 7 as true and 8 as
              // false, and 9 is dropped.
              const availableForDropoff = hasRoom.get(branch.id);
              return availableForDropoff === undefined ? [] : [{ ...branch, availableForDropoff }];
            }),
          };
        },
        ...freshAvailability,
      }),
      requestBookableStations: build.query<Branch[], void>({
        // Neither `fresh` nor tagged, unlike its neighbours: which stations exist doesn't depend
        // on bookings, so the list may stay in the cache for the usual time.
        query: () => ALL_BRANCHES,
        transformResponse: (branches?: Branch[]) => (branches || []).filter(isBookable),
      }),
      /** The kinds of vehicles that can be booked or requested. */
      requestBookableCategories: build.query<
        BookableCategory[],
        { branchId: number; startTime?: string; endTime?: string; excludeBookingId?: number }
      >({
        // Missing times are filled in here and not in the arguments. The arguments are the cache
        // key, so a moving clock would otherwise make a new question at each render. At 08:00Z on
        // 1 June, the window runs to 08:00Z on 15 June.
        query: ({ branchId, startTime, endTime, excludeBookingId }) => ({
          url: '/bookings/bookable-categories',
          requestParams: {
            params: {
              startTime: startTime ?? new Date(now()).toISOString(),
              endTime: endTime ?? new Date(now() + FORTNIGHT).toISOString(),
              branchId,
              excludeBookingId: excludeBookingId || undefined,
            },
          },
          isList: true,
        }),
        ...freshAvailability,
      }),
      /** When one kind of vehicle is free. It isn't cached: callers keep the answer. */
      requestVehicleAvailability: build.mutation<TimeSlot[], VehicleAvailabilityArgs>({
        query: ({ branchId, startTime, endTime, vehicleCategoryId, timeZoneId, endStationId }) =>
          postForList('/bookings/available-stations', {
            stationId: branchId,
            timeSlots: slotsOf(startTime, endTime, timeZoneId),
            vehicleCategoryId,
            dateFilterType: 'FLEXIBLE',
            endStationId: endStationId || undefined,
          }),
        // Picks the asked category by its id out of the first station. A missing station, category
        // or list of slots all give an empty list, so callers can't tell these cases apart.
        transformResponse: (stations: StationAvailability[] | undefined, _meta, { vehicleCategoryId }) =>
          stations?.[0]?.availableCategories?.find(({ id }) => id === vehicleCategoryId)
            ?.availableTimeSlots ?? [],
      }),
      requestBookingEstimatedPricing: build.query<BookingPrice, BookingPriceArgs>({
        // The codes travel as one text in the query string: ["INSURANCE", "SEAT"] becomes
        // "INSURANCE,SEAT". Without additions the parameter stays undefined.
        query: ({ additions, ...asked }) => ({
          url: '/booking-price-calculator',
          requestParams: { params: { ...asked, additions: additions?.join(',') } },
        }),
        ...fresh,
      }),
      // The next three ask anew what is free even after a refusal, which says that something has changed.
      requestBookingCreate: build.mutation<Booking, BookingCreationArgs>({
        queryFn: (booking) => book(booking),
        invalidatesTags: [BOOKING_AVAILABILITY, MY_TRIPS],
      }),
      /** Asks for a booking that the operator has to approve. */
      requestBookingRequestCreate: build.mutation<Booking, BookingCreationArgs>({
        // Differs from requestBookingCreate only by the flag in what is sent.
        queryFn: (booking) => book(booking, { bookingRequest: true }),
        invalidatesTags: [BOOKING_AVAILABILITY, MY_TRIPS],
      }),
      requestBookingUpdate: build.mutation<Booking, BookingCreationArgs & { id: string }>({
        // The id arrives as text and is needed as a number: "42" becomes 42 for the API's
        // bookingId and for bookOnce, which is also told which booking the change belongs to.
        queryFn({ ...params }) {
          const bookingId = Number(params.id);
          const send = (options: RequestOptions) => editBookingApi({ bookingId, params }, options);
          return resultOf(bookOnce(params, send, bookingId));
        },
        // A function, because the last tag depends on which booking was changed. It reads only the
        // arguments, so it gives the same tags whether the change succeeded or was refused.
        invalidatesTags: (_booking, _failure, { id }) => [
          BOOKING_AVAILABILITY,
          MY_TRIPS,
          // The bookings' own service tags them by number, not by text.
          { type: BOOKING, id: Number(id) },
        ],
      }),
      requestCanExtendBooking: build.query<Extendability, number>({
        query: (bookingId) => ({ url: path`/bookings/${bookingId}/extendable` }),
        ...fresh,
      }),
      requestBookingGet: build.query<Booking, number>({
        query: (bookingId) => ({ url: path`/bookings/${bookingId}` }),
        ...fresh,
      }),
    }),
  });

/**
 * RTK Query derives these names from the endpoints, so renaming an endpoint renames its hook.
 * Query hooks ask when a component mounts, while mutation hooks wait until their trigger is
 * called.
 */
export const {
  useRequestAvailableStationQuery,
  useRequestNearbyStationsQuery,
  useRequestAvailableDropoffTimeSlotsQuery,
  useRequestCompatibleBranchesQuery,
  useRequestBookableStationsQuery,
  useRequestBookableCategoriesQuery,
  useRequestVehicleAvailabilityMutation,
  useRequestBookingEstimatedPricingQuery,
  useRequestBookingCreateMutation,
  useRequestBookingRequestCreateMutation,
  useRequestBookingUpdateMutation,
  useRequestCanExtendBookingQuery,
  useRequestBookingGetQuery,
} = BookingService;

/** Has all who show what is free ask again. */
export const refreshAvailability = () => BookingService.util.invalidateTags([BOOKING_AVAILABILITY]);
