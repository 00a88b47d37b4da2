import type { BookingState } from '#/foundation/records';

export const BookingStates = {
  BOOKED: 'BOOKED',
  PENDING: 'PENDING',
  APPROVED: 'APPROVED',
  DELIVERED: 'DELIVERED',
  SUCCESSFUL: 'SUCCESSFUL',
  CANCELED: 'CANCELED',
  ABORTED: 'ABORTED',
  EXPIRED: 'EXPIRED',
  DECLINED: 'DECLINED',
} as const satisfies { [State in BookingState]: State };

/** The tags by which the cached booking queries of several rooms refresh each other. */
export const BookingCacheTags = {
  BOOKING_AVAILABILITY: 'BOOKING_AVAILABILITY',
  MY_TRIPS: 'MY_TRIPS',
  AVAILABLE_STATIONS: 'AVAILABLE_STATIONS',
  COMPATIBLE_STATIONS: 'COMPATIBLE_STATIONS',
} as const;
