import { handles } from '../browser/handles';
import { keepFile, saveFile } from '../browser/object-files';
import { hasPage } from '../browser/page';
import type { AddCalendarEvent } from './types';

export type * from './types';

/** Saves the event as a file that every calendar opens. */
export const addCalendarEvent: AddCalendarEvent = async (event) => {
  handles.calendarEvents.push(event);
  if (!hasPage) return;
  const time = (date: Date) => date.toISOString().replace(/[-:]|\.\d+/g, '');
  const lines = [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//Rider app//EN',
    'BEGIN:VEVENT',
    `UID:${time(event.start)}-${time(event.end)}@rider`,
    `DTSTAMP:${time(new Date())}`,
    `DTSTART:${time(event.start)}`,
    `DTEND:${time(event.end)}`,
    `SUMMARY:${event.title.replace(/[\\;,]/g, '\\$&').replace(/\r?\n/g, '\\n')}`,
    'END:VEVENT',
    'END:VCALENDAR',
    '',
  ];
  saveFile(keepFile(new Blob([lines.join('\r\n')], { type: 'text/calendar' }), 'booking.ics'));
};
