export const weekdays = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'];

export type Shift = [opens: string, closes: string];

export interface TimeEntry {
  day: string;
  state: 'OPEN' | 'CLOSE';
  /** When the place opens or closes; absent on days without an end. */
  time?: string;
  slotNumber: number;
}

/** Opening hours that are the same on each of the days; without any hours the place never closes. */
export const onDays = (days: string[], ...shifts: Shift[]): TimeEntry[] =>
  days.flatMap((day): TimeEntry[] =>
    shifts.length
      ? shifts.flatMap(([opens, closes], slotNumber): TimeEntry[] => [
          { day, time: opens, state: 'OPEN', slotNumber },
          { day, time: closes, state: 'CLOSE', slotNumber },
        ])
      : [{ day, state: 'OPEN', slotNumber: 0 }],
  );

export const everyDay = (...shifts: Shift[]) => onDays(weekdays, ...shifts);
