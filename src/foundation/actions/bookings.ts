/*
 * Defines the actions that ask for bookings and for the stations that suit a booking's filters.
 */
import { createAction } from '@reduxjs/toolkit';
import type { BookingFilters } from './map';

export const getBookings = createAction('[BOOKINGS] get all bookings');
/**
 * Callers pass the bare id, and it is wrapped: getBookingById(7) carries { bookingId: 7 }.
 */
export const getBookingById = createAction('[BOOKINGS] get booking by id', (bookingId: number) => ({
  payload: { bookingId },
}));
/** The booking of the ride that has just ended is forgotten. */
export const removeActiveBooking = createAction('[BOOKINGS] get all bookings remove active booking');
export const getAvailableStations = createAction<BookingFilters>('[BOOKINGS] get available stations');
export const clearAvailableStations = createAction('[BOOKINGS] clear available stations');
