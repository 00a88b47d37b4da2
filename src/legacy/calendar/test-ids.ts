import { createTestIDFactory } from '#/foundation/test-ids';

export const BookingCalendarTestID = createTestIDFactory('booking-calendar', {
  screen: 'screen',
  closeButton: 'close-button',
  timeSheet: 'time-sheet',
  startTimePicker: 'start-time-picker',
  endTimePicker: 'end-time-picker',
  startTimeWheel: 'start-time-wheel',
  endTimeWheel: 'end-time-wheel',
  confirmButton: 'confirm-button',
});

export const bookingCalendarDayTestID = (day: string) => `booking-calendar-day-${day}`;
