import type { BookingProperties } from '#/backend/settings/tenant-settings';
import { stationMoment } from '#/bookings/booking-station';
import { isCalendarFilterExpired } from '#/bookings/calendar-filter';
import { isShown } from '#/bookings/filters/period';
import type { BookingDraft, BookingFilters } from '#/foundation/actions/map';
import { isEmpty } from '#/foundation/values';
import {
  buildMarkedDates,
  type ChosenDays,
  clockOn,
  type DayMap,
  findMaxPossibleEndDay,
  markOutOfBoundsDisabledDates,
} from './days';
import { filterTimeSlots, generateTimeSlots } from './time-slots';

export type CalendarSettings = Partial<
  Pick<BookingProperties, 'timeGap' | 'preselectedStartingTime' | 'preselectedEndingTime' | 'maxDateRange'>
>;

/** Where the rider stands in choosing a period. Days are "2024-06-05", times "HH:mm" by the station's clock. */
export interface CalendarState extends ChosenDays {
  startingTimeSlots: string[];
  endingTimeSlots: string[];
  startingTime?: string;
  endingTime?: string;
  /** Both days are chosen, and the times are asked for. */
  showTimeSlots: boolean;
  /** The booking as it was when the calendar opened. */
  bookingData: BookingDraft;
  settings: CalendarSettings;
  maxDays: number;
}

/** The days that can't be chosen, whatever is free. They move on at midnight, also under an open calendar. */
const boundsOf = ({ maxDays, prolongationData, timeZoneId, endTimeZoneId }: Bounds) =>
  markOutOfBoundsDisabledDates(maxDays, prolongationData?.maxProlongationDate, timeZoneId, endTimeZoneId);
type Bounds = Pick<CalendarState, 'maxDays' | 'prolongationData' | 'timeZoneId' | 'endTimeZoneId'>;

export function createInitialState(
  availabilityDates: DayMap,
  maxDays: number,
  settings: CalendarSettings,
  bookingData: BookingDraft,
  timeZoneId?: string,
  endTimeZoneId = timeZoneId,
): CalendarState {
  const edited = bookingData.editedBooking;
  const days: ChosenDays = {
    availabilityDates,
    disabledDates: boundsOf({ maxDays, prolongationData: edited?.prolong, timeZoneId, endTimeZoneId }),
    markedDates: {},
    startingDay: edited?.startingDay,
    endingDay: edited?.prolong ? undefined : edited?.endingDay,
    prolongationData: edited?.prolong,
    maxPossibleEndDay: null,
    showsEditData: Boolean(edited && !edited.prolong),
    timeZoneId,
    endTimeZoneId,
  };
  return {
    ...days,
    markedDates: buildMarkedDates(days, settings.timeGap),
    startingTimeSlots: [],
    endingTimeSlots: [],
    showTimeSlots: false,
    bookingData,
    settings,
    maxDays,
  };
}

/** The state with nothing chosen any more; what is known of the station stays. */
export const restart = ({
  availabilityDates,
  maxDays,
  settings,
  bookingData,
  timeZoneId,
  endTimeZoneId,
}: CalendarState): CalendarState =>
  createInitialState(availabilityDates, maxDays, settings, bookingData, timeZoneId, endTimeZoneId);

interface Period extends ChosenDays {
  startingDay: string;
  endingDay: string;
}

/** The times on offer for the two days. Nothing where one of them has no time left. */
function timesFor(period: Period, timeGap?: number) {
  const { startingDay, endingDay, prolongationData, timeZoneId, endTimeZoneId } = period;
  const isSameDay = startingDay === endingDay;
  const slotsOn = (day: string, free: DayMap, isPickup: boolean, zone?: string) => {
    const { isToday, from } = clockOn(day, zone);
    const slots = generateTimeSlots(timeGap, from, free[day]?.availableSlots, isSameDay, isToday, isPickup);
    return slots.filter((slot) => isShown(day, slot, zone));
  };
  const startingTimeSlots = slotsOn(startingDay, period.availabilityDates, true, timeZoneId);
  const returns = slotsOn(endingDay, period.markedDates, false, endTimeZoneId);
  const endingTimeSlots = filterTimeSlots(returns, endingDay, prolongationData, endTimeZoneId);
  // An extended booking keeps its pick-up, whatever is left of that day.
  const hasStart = startingTimeSlots.length > 0 || Boolean(prolongationData);
  return hasStart && endingTimeSlots.length > 0 ? { startingTimeSlots, endingTimeSlots } : undefined;
}

const wished = (slots: string[], wish: string | undefined, usual: string | undefined) =>
  wish && slots.includes(wish) ? wish : usual;

function askForTimes(
  state: CalendarState & Period,
  times: NonNullable<ReturnType<typeof timesFor>>,
  start = state.settings.preselectedStartingTime,
  end = state.settings.preselectedEndingTime,
): CalendarState {
  const { startingTimeSlots, endingTimeSlots } = times;
  return {
    ...state,
    ...times,
    startingTime: wished(startingTimeSlots, start, startingTimeSlots[0]),
    endingTime: wished(endingTimeSlots, end, endingTimeSlots.at(-1)),
    showTimeSlots: true,
  };
}

function choosePickUpDay(state: CalendarState, startingDay: string): CalendarState {
  const chosen = { ...state, startingDay, endingDay: undefined, showsEditData: false };
  const returns = { ...chosen, markedDates: buildMarkedDates(chosen) };
  const next = { ...chosen, maxPossibleEndDay: findMaxPossibleEndDay(returns) };
  const markedDates = buildMarkedDates(next);
  const { isToday, from } = clockOn(startingDay, state.timeZoneId);
  const windows = state.availabilityDates[startingDay]?.availableSlots;
  if (windows && !generateTimeSlots(state.settings.timeGap, from, windows, true, isToday, true).length) {
    markedDates[startingDay] = { ...markedDates[startingDay], disableDay: true };
  }
  return { ...next, markedDates };
}

/** The state after a tap on a day. Nothing where the two days leave no time to choose. */
export function selectDay(state: CalendarState, day: string): CalendarState | undefined {
  const { startingDay, endingDay, prolongationData, showTimeSlots, settings } = state;
  if (showTimeSlots) return state;
  if (!startingDay || (endingDay && !prolongationData)) return choosePickUpDay(state, day);
  if (day < startingDay) return state;
  const chosen = { ...state, startingDay, endingDay: day };
  const next = { ...chosen, markedDates: buildMarkedDates(chosen) };
  const times = timesFor(next, settings.timeGap);
  return times && askForTimes(next, times);
}

export type Zones = Pick<CalendarState, 'timeZoneId' | 'endTimeZoneId'>;

/**
 * The trip begins or ends at another station, whose clock may differ. A first day that waits for the second stays; whoever
 * had both chooses anew.
 */
export function changeZones(state: CalendarState, { timeZoneId, endTimeZoneId }: Zones): CalendarState {
  if (timeZoneId === state.timeZoneId && endTimeZoneId === state.endTimeZoneId) return state;
  const next = restart({ ...state, timeZoneId, endTimeZoneId });
  const { startingDay, endingDay, bookingData } = state;
  const isChosen = startingDay && !endingDay && !bookingData.editedBooking?.prolong;
  return isChosen ? choosePickUpDay(next, startingDay) : next;
}

function momentOf(instant?: string, zone?: string) {
  if (!instant) return undefined;
  const moment = stationMoment(instant, zone);
  return moment.isValid() ? { day: moment.format('YYYY-MM-DD'), time: moment.format('HH:mm') } : undefined;
}

interface Preselection {
  calendarFilters: BookingFilters['calendar'];
  state: CalendarState;
  timeGap?: number;
}

/** The period for which the rider has searched, as far as the station offers it. */
export function preselectCalendarValues({ calendarFilters, state, timeGap }: Preselection): CalendarState {
  const start = momentOf(calendarFilters.startTime, state.timeZoneId);
  const end = momentOf(calendarFilters.endTime, state.endTimeZoneId);
  if (!start || !end) return state;
  const chosen = { ...state, startingDay: start.day, endingDay: end.day };
  const next = { ...chosen, markedDates: buildMarkedDates(chosen) };
  const times = timesFor(next, timeGap);
  return times ? askForTimes(next, times, start.time, end.time) : state;
}

export interface Availability {
  availabilityDates: DayMap;
  calendarFilters: BookingFilters['calendar'];
  filterComponent: boolean;
  bookingData: BookingDraft;
}

export function showAvailability(state: CalendarState, loaded: Availability): CalendarState {
  const { availabilityDates, calendarFilters, filterComponent, bookingData } = loaded;
  const { timeGap } = state.settings;
  // An answer that comes later leaves alone what the rider has chosen meanwhile, and has closed.
  const isFirst = isEmpty(state.availabilityDates) && !state.startingDay;
  const isSearchedFor = !isEmpty(calendarFilters) && !isCalendarFilterExpired(calendarFilters);
  const next = { ...state, availabilityDates, disabledDates: boundsOf(state) };
  const shown =
    isFirst && isSearchedFor && !filterComponent && !bookingData.editedBooking
      ? preselectCalendarValues({ calendarFilters, state: next, timeGap })
      : next;
  return { ...shown, markedDates: buildMarkedDates(shown, timeGap) };
}
