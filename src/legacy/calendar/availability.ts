import { useEffect, useRef, useState } from 'react';
import { getBookingAvailabilityApi } from '#/backend/endpoints';
import { addDaysToDayISO } from '#/booking-request/station-time';
import { convertAvailabilityDatesListToMap, type DayMap } from './days';

/** Every day that the period touches, open all day. */
export function getAllDates(start: string, end: string): DayMap {
  const days: DayMap = {};
  const clock = start.slice(10);
  for (let day = start.slice(0, 10); `${day}${clock}` < end; day = addDaysToDayISO(day, 1)) {
    days[day] = { disableDay: false };
  }
  return days;
}

interface AvailabilityQuery {
  /** Without a station every day is open. */
  branchId?: number;
  /** The start, with the station's offset. */
  startDate: string;
  endDate: string;
  /** The booking that is being changed: its own days count as free. */
  excludeBookingId?: number;
  onLoaded?(days: DayMap): void;
  onError?(failure: unknown): void;
}

/**
 * The station's free days. `isLoading` holds only until the first answer, and an answer to an earlier question is
 * dropped.
 */
export function useAvailabilityDates({ onLoaded, onError, ...query }: AvailabilityQuery) {
  const { branchId, startDate, endDate, excludeBookingId } = query;
  const [isLoading, setIsLoading] = useState(true);
  const [availabilityDates, setAvailabilityDates] = useState<DayMap>({});
  const told = useRef({ onLoaded, onError });
  told.current = { onLoaded, onError };

  useEffect(() => {
    let isWanted = true;
    const show = (days: DayMap) => {
      setAvailabilityDates(days);
      told.current.onLoaded?.(days);
    };
    const load = async () => {
      try {
        const { data } = await getBookingAvailabilityApi({
          branchId,
          startDate,
          endDate,
          excludeBookingId: excludeBookingId || undefined,
        });
        if (isWanted) show(convertAvailabilityDatesListToMap(data || []));
      } catch (failure) {
        if (isWanted) told.current.onError?.(failure);
      }
      if (isWanted) setIsLoading(false);
    };
    if (branchId) void load();
    else {
      show(getAllDates(startDate, endDate));
      setIsLoading(false);
    }
    return () => {
      isWanted = false;
    };
  }, [branchId, startDate, endDate, excludeBookingId]);
  return { isLoading, availabilityDates };
}
