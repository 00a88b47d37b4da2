import { createTestIDFactory } from '#/foundation/test-ids';

export const BookingsTestID = createTestIDFactory('bookings', {
  screen: 'screen',
  closeButton: 'close-button',
  cancelBookingButton: 'cancel-booking-button',
  filtersButton: 'filters-button',
  filterModal: 'filter-modal',
  filterActiveRideOption: 'filter-active-ride-option',
  filterPastRidesOption: 'filter-past-rides-option',
  filterUpcomingRidesOption: 'filter-upcoming-rides-option',
  filterCanceledRidesOption: 'filter-canceled-rides-option',
  emptyList: 'empty-list',
  downloadInvoiceButton: 'download-invoice-button',
  rideDetailsScreen: 'ride-details-screen',
  rideDetailsBackButton: 'ride-details-back-button',
});

/** This id holds the row's place in the list, from 0. */
export const bookingsRowTestID = (index: number) => `bookings-row-${index}-item`;
