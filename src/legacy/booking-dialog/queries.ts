import { skipToken } from '@reduxjs/toolkit/query';
import { baseApi } from '#/backend/queries';
import type { DistancePrice } from './vehicle-category-card';

export interface AdditionPrice {
  gross?: number;
  net?: number;
  /** Such as "DAYS". */
  timeUnit?: string;
}

export interface Addition {
  code: string;
  name?: string;
  description?: string;
  /** An internal addition is never shown; a booking may have it all the same. */
  isInternal?: boolean;
  pricingInformation?: Record<string, AdditionPrice | null | undefined> | null;
}

interface AdditionsQuery {
  branchId: number;
  vehicleCategoryId: number;
  /** The times as the rider chose them, with the station's offset. */
  bookingStartTime: string;
  bookingEndTime: string;
  userGroupCode?: string;
}

interface PriceQuery {
  branchId: number;
  startTime: string;
  endTime: string;
  /** The codes of the chosen additions. */
  additions: string[];
  vehicleCategoryId: number;
  /** The booking that is changed, if there is one. */
  bookingId?: number;
  userGroupCode?: string;
}

/** Some operators write numbers as texts. */
type Amount = number | string;
export interface BookingPrice {
  grossPrice?: Amount;
  netPrice?: Amount;
  currency?: string;
  pricing?: { currency?: string; distancePrice?: DistancePrice | null } | null;
  additions?: { code: string; name?: string; price?: Amount }[];
}

const fresh = { keepUnusedDataFor: 0 };

const { useBookingDialogAdditionsQuery, useBookingDialogPriceQuery } = baseApi.injectEndpoints({
  endpoints: (build) => ({
    bookingDialogAdditions: build.query<Addition[], AdditionsQuery>({
      query: (params) => ({
        url: '/rentals/additions',
        requestParams: { params: { ...params } },
        isList: true,
      }),
      ...fresh,
    }),
    bookingDialogPrice: build.query<BookingPrice, PriceQuery>({
      query: (params) => ({ url: '/booking-price-calculator', requestParams: { params: { ...params } } }),
      ...fresh,
    }),
  }),
});

type Wish<Query> = { [Member in keyof Query]?: Query[Member] | null };

/** The additions on offer. Nothing is asked before the whole wish is known. */
export function useRentalAdditions(wish: Wish<AdditionsQuery>) {
  const { branchId, vehicleCategoryId, bookingStartTime, bookingEndTime, userGroupCode } = wish;
  const isReady = branchId && vehicleCategoryId && bookingStartTime && bookingEndTime;
  const { currentData, isFetching, error } = useBookingDialogAdditionsQuery(
    isReady
      ? {
          ...{ branchId, vehicleCategoryId, bookingStartTime, bookingEndTime },
          userGroupCode: userGroupCode || undefined,
        }
      : skipToken,
  );
  return { additions: currentData, loading: isFetching, error };
}

export function useBookingPriceCalculator(wish: Wish<PriceQuery>) {
  const { branchId, startTime, endTime, additions, vehicleCategoryId, bookingId, userGroupCode } = wish;
  const isReady = branchId && startTime && endTime && additions && vehicleCategoryId;
  const { currentData, isFetching, error } = useBookingDialogPriceQuery(
    isReady
      ? {
          ...{ branchId, startTime, endTime, additions, vehicleCategoryId },
          bookingId: bookingId || undefined,
          userGroupCode: userGroupCode || undefined,
        }
      : skipToken,
  );
  return { data: currentData, loading: isFetching, error };
}
