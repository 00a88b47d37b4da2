import { createEventInCalendarAsync } from 'expo-calendar/legacy';
import type { AddCalendarEvent } from './types';

export type * from './types';

export const addCalendarEvent: AddCalendarEvent = async ({ title, start, end }) => {
  await createEventInCalendarAsync({ title, startDate: start, endDate: end });
};
