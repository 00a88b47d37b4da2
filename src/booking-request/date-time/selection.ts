import { useCallback, useState } from 'react';
import { addDaysToDayISO, instantToStationTime, type Zone } from '../station-time';
import { parseHHmmToMinutes } from '../time-slots';

export type Step = 'pickup' | 'return';

/** Days and minutes by the clocks of the two stations. */
export interface Selection {
  step: Step;
  startDate?: string;
  endDate?: string;
  pickupTime?: number | null;
  returnTime?: number | null;
}

interface Start {
  /** The times of the draft. */
  stateStartTime?: Date | null;
  stateEndTime?: Date | null;
  /** The times that the operator proposes, such as "08:00". */
  preselectedStartingTime?: string;
  preselectedEndingTime?: string;
  maxDateRange: number;
  /** An extension keeps its pick-up. */
  lockStart?: boolean;
  timeZoneId?: Zone;
  endTimeZoneId?: Zone;
}

const read = (instant: Date | null | undefined, zone: Zone) =>
  instant && !Number.isNaN(+instant) ? instantToStationTime(instant, zone) : undefined;

export function beginSelection(start: Start): Selection {
  const pickup = read(start.stateStartTime, start.timeZoneId);
  const back = read(start.stateEndTime, start.endTimeZoneId ?? start.timeZoneId);
  return {
    step: start.lockStart ? 'return' : 'pickup',
    startDate: pickup?.dayISO,
    endDate: back?.dayISO,
    pickupTime: pickup?.minutes ?? parseHHmmToMinutes(start.preselectedStartingTime),
    returnTime: back?.minutes ?? parseHHmmToMinutes(start.preselectedEndingTime),
  };
}

/** The selection after a tap on a day. A day too far from the pick-up begins the choice anew. */
export function pressDay(
  selection: Selection,
  day: string,
  { maxDateRange, lockStart }: { maxDateRange: number; lockStart?: boolean },
): Selection {
  const { step, startDate } = selection;
  const anew: Selection = { ...selection, step: 'pickup', startDate: day, endDate: undefined };
  if (step === 'pickup') return anew;
  if (!startDate || day > addDaysToDayISO(startDate, maxDateRange)) return lockStart ? selection : anew;
  return day < startDate ? selection : { ...selection, endDate: day };
}

/**
 * The selection of the open sheet. It begins with what the draft holds, and the draft gets only what is confirmed.
 */
export function useDateTimeSelection(start: Start) {
  const [selection, setSelection] = useState(() => beginSelection(start));
  const { maxDateRange, lockStart } = start;
  const change = useCallback(
    (fields: Partial<Selection>) => setSelection((latest) => ({ ...latest, ...fields })),
    [],
  );
  return {
    ...selection,
    setStep: useCallback((step: Step) => change({ step }), [change]),
    clearEndDate: useCallback(() => change({ endDate: undefined }), [change]),
    setPickupTime: useCallback((pickupTime: number) => change({ pickupTime }), [change]),
    setReturnTime: useCallback((returnTime: number) => change({ returnTime }), [change]),
    onDayPress: useCallback(
      ({ dateString }: { dateString: string }) =>
        setSelection((latest) => pressDay(latest, dateString, { maxDateRange, lockStart })),
      [maxDateRange, lockStart],
    ),
  };
}
