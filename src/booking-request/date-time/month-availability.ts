import { skipToken } from '@reduxjs/toolkit/query';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { captureException } from '#/foundation/crash-reports';
import { now } from '#/foundation/dates/clock';
import { toMillis } from '#/foundation/dates/zones';
import { useExplained } from '#/foundation/failure/use-explained';
import {
  useRequestAvailableDropoffTimeSlotsQuery,
  useRequestAvailableStationQuery,
  useRequestVehicleAvailabilityMutation,
} from '../service';
import { useBookingRequest } from '../state';
import {
  addDaysToDayISO,
  formatWallTimeForApi,
  instantToStationTime,
  monthWindowInZone,
  stationTimeToInstant,
  type Zone,
} from '../station-time';
import { mergeContiguousTimeSlots, type TimeSlot } from '../time-slots';
import { monthOf } from './minutes';

// The calendar shows one month at a time, and only that one is asked for. Months are texts such as "2025-12", in
// the calendar of the pick-up station.

type Months = Record<string, TimeSlot[]>;
const NONE: Months = {};

const isStation = (id?: number): id is number => typeof id === 'number' && !Number.isNaN(id);

const windowOf = (month: string, zone: Zone) => {
  const { startTime, endTime } = monthWindowInZone(month, zone);
  return { startTime: startTime.toISOString(), endTime: endTime.toISOString() };
};

/** Keeps what is known of each month until something of `question` changes. */
function useMonths(question: string, month: string, slots?: TimeSlot[]): Months {
  const [kept, setKept] = useState({ question, months: NONE });
  const months = kept.question === question ? kept.months : NONE;
  if (slots && months[month] !== slots) {
    setKept({ question, months: { ...months, [month]: slots } });
  }
  return months;
}

interface Asked {
  visibleMonth: string;
  enabled?: boolean;
}

/** When any vehicle at all is free at the station. */
export function useAggregatedAvailableTimeSlots({ visibleMonth, enabled = true }: Asked) {
  const { branchId, endBranchId, bookingId, startStation } = useBookingRequest().state;
  const timeZoneId = startStation?.timeZoneId;
  const { currentData, isFetching, isError, error } = useRequestAvailableStationQuery(
    enabled && isStation(branchId)
      ? {
          branchId,
          endStationId: endBranchId,
          ...windowOf(visibleMonth, timeZoneId),
          dateFilterType: 'FLEXIBLE',
          excludeBookingId: bookingId,
          timeZoneId,
        }
      : skipToken,
  );
  useExplained(error);
  const slots = useMemo(
    () =>
      currentData === undefined
        ? undefined
        : (currentData?.availableCategories ?? []).flatMap((category) => category.availableTimeSlots ?? []),
    [currentData],
  );
  const months = useMonths(JSON.stringify([branchId, endBranchId, timeZoneId]), visibleMonth, slots);
  const known = useMemo(
    () => ({
      aggregatedAvailableTimeSlots: mergeContiguousTimeSlots(Object.values(months).flat()),
      fetchedMonths: Object.keys(months),
    }),
    [months],
  );
  return { ...known, isLoading: isFetching && !currentData, isError };
}

/** When a vehicle that is picked up then can be returned. */
export function useAvailableDropoffTimeSlots({
  visibleMonth,
  bookingStartTime,
  enabled = true,
}: Asked & { bookingStartTime?: Date }) {
  const { branchId, endStation, endBranchId, bookingId, editMode, startStation } = useBookingRequest().state;
  const timeZoneId = startStation?.timeZoneId;
  const endStationId = endStation?.id ?? endBranchId ?? branchId;
  const excludeBookingId = editMode && bookingId;
  const { currentData, isFetching, isError, error } = useRequestAvailableDropoffTimeSlotsQuery(
    enabled && isStation(branchId) && isStation(endStationId) && bookingStartTime
      ? {
          startStationId: branchId,
          endStationId,
          bookingStartTime: bookingStartTime.toISOString(),
          ...windowOf(visibleMonth, timeZoneId),
          dateFilterType: 'FLEXIBLE',
          excludeBookingId,
          timeZoneId,
        }
      : skipToken,
  );
  useExplained(error);
  useEffect(() => {
    if (!error) return;
    captureException(error, '[useAvailableDropoffTimeSlots] available-dropoff-time-slots query failed', {
      title: 'DropoffTimeSlotsQueryError',
      fingerprint: ['dropoff-time-slots-query'],
    });
  }, [error]);

  const pickup = bookingStartTime && formatWallTimeForApi(bookingStartTime, timeZoneId);
  const months = useMonths(
    JSON.stringify([branchId, endStationId, excludeBookingId, pickup, timeZoneId]),
    visibleMonth,
    currentData,
  );
  return useMemo(() => {
    const dropoffFetchedMonths = Object.keys(months).sort();
    return {
      dropoffTimeSlots: dropoffFetchedMonths.length
        ? mergeContiguousTimeSlots(dropoffFetchedMonths.flatMap((month) => months[month] ?? []))
        : undefined,
      dropoffFetchedMonths,
      isLoading: isFetching && !currentData,
      isError,
    };
  }, [months, isFetching, currentData, isError]);
}

/** What is free, once a newer answer is known for a part of the time. */
function renew(slots: TimeSlot[], start: Date, end: Date, answer: TimeSlot[]) {
  const cut = (from: number, to: number) =>
    from < to ? [{ startTime: new Date(from).toISOString(), endTime: new Date(to).toISOString() }] : [];
  const others = slots.flatMap((slot) => {
    const [from, to] = [toMillis(slot.startTime), toMillis(slot.endTime)];
    return [...cut(from, Math.min(to, +start)), ...cut(Math.max(from, +end), to)];
  });
  return mergeContiguousTimeSlots([...others, ...answer]);
}

function monthsOf(slots: TimeSlot[], zone: Zone) {
  const months = new Set<string>();
  for (const { startTime, endTime } of slots) {
    const last = monthOf(instantToStationTime(endTime, zone).dayISO);
    let month = monthOf(instantToStationTime(startTime, zone).dayISO);
    for (; month <= last; month = monthOf(addDaysToDayISO(`${month}-01`, 32))) months.add(month);
  }
  return months;
}

/**
 * Keeps on the draft when its kind of vehicle is free, for each month that the rider looks at. `startDate` is the chosen
 * pick-up day.
 */
export function useMonthAvailabilityFetch(startDate?: string) {
  const { state, renewTimeSlots } = useBookingRequest();
  const [request, { isLoading }] = useRequestVehicleAvailabilityMutation();
  const { branchId, vehicleCategory, startStation } = state;
  const timeZoneId = startStation?.timeZoneId;
  const latest = useRef({ ...state, startDate, timeZoneId });
  useEffect(() => {
    latest.current = { ...state, startDate, timeZoneId };
  });
  const loaded = useRef(new Set<string>());
  const slots = vehicleCategory?.availableTimeSlots;
  useEffect(() => {
    loaded.current = monthsOf(slots ?? [], timeZoneId);
  }, [branchId, vehicleCategory?.id, slots, timeZoneId]);

  /** Loads a period. True when an answer came. */
  const load = useCallback(
    async (start: Date, end: Date) => {
      const asked = latest.current;
      const { branchId, vehicleCategory, timeZoneId } = asked;
      const from = new Date(Math.max(+start, now()));
      if (!isStation(branchId) || vehicleCategory?.id === undefined || from >= end) return false;
      const { data } = await request({
        branchId,
        startTime: from.toISOString(),
        endTime: end.toISOString(),
        vehicleCategoryId: vehicleCategory.id,
        endStationId: asked.endBranchId,
        timeZoneId,
      });
      if (!data) return false;
      renewTimeSlots(asked, (slots) => renew(slots, start, end, data));
      return true;
    },
    [request, renewTimeSlots],
  );

  const onMonthChange = useCallback(
    async ({ dateString }: { dateString: string }) => {
      const month = monthOf(dateString);
      const { vehicleCategory, startDate, timeZoneId } = latest.current;
      if (!vehicleCategory || loaded.current.has(month)) return;
      // The month counts as loaded at once: a second turn to the same page doesn't ask again.
      loaded.current.add(month);
      const { startTime, endTime } = monthWindowInZone(month, timeZoneId);
      const start = startDate ? stationTimeToInstant(startDate, 0, timeZoneId) : startTime;
      if (!(await load(start, endTime))) loaded.current.delete(month);
    },
    [load],
  );

  const refreshVisibleMonth = useCallback(
    async (month: string) => {
      const { startTime, endTime } = monthWindowInZone(month, latest.current.timeZoneId);
      await load(startTime, endTime);
    },
    [load],
  );
  return { onMonthChange, refreshVisibleMonth, isFetchingAvailability: isLoading };
}
