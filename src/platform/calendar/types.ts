export interface CalendarEvent {
  title: string;
  start: Date;
  end: Date;
}
/** Opens the device's own form for a new event, filled in. Needs the permission "calendar". */
export type AddCalendarEvent = (event: CalendarEvent) => Promise<void>;
