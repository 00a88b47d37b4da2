import { createTestIDFactory } from '#/foundation/test-ids';

export const BookingRequestTestID = createTestIDFactory('booking-request', {
  screen: 'screen',
  privateTripPill: 'private-trip-pill',
  businessTripPill: 'business-trip-pill',
  startStationRow: 'start-station-row',
  selectStationRow: 'select-station-row',
  selectStationInfoButton: 'select-station-info-button',
  dateTimeRow: 'date-time-row',
  dateTimeSheet: 'date-time-sheet',
  calendar: 'calendar',
  timePicker: 'time-picker',
  confirmButton: 'confirm-button',
  timeHourWheel: 'time-hour-wheel',
  timeMinuteWheel: 'time-minute-wheel',
  backButton: 'back-button',
  summaryScreen: 'summary-screen',
  summaryConfirmButton: 'summary-confirm-button',
  summaryVehicleName: 'summary-vehicle-name-text',
  summaryStartTime: 'summary-start-time-text',
  summaryEndTime: 'summary-end-time-text',
  summaryPrice: 'summary-price-text',
  summaryPriceLoading: 'summary-price-loading-indicator',
  summaryVatLabel: 'summary-vat-label',
  summaryLocationSection: 'summary-location-section',
  summaryPickupStationRow: 'summary-pickup-station-row',
  summaryDropoffStationRow: 'summary-dropoff-station-row',
  summaryAdditionsSection: 'summary-additions-section',
  reasonInput: 'summary-reason-input',
  reasonCounterLabel: 'summary-reason-counter-label',
  priceDetailsButton: 'summary-price-details-button',
  totalLabel: 'summary-total-label',
  totalPrice: 'summary-total-price-text',
  totalPriceLoading: 'summary-total-price-loading-indicator',
  addOnsCountLabel: 'summary-add-ons-count-label',
  totalVatLabel: 'summary-total-vat-label',
  priceDetailsScreen: 'price-details-screen',
  priceDetailsVehicleSection: 'price-details-vehicle-section',
  priceDetailsAdditionsSection: 'price-details-additions-section',
  priceDetailsSubscribedAdditionsSection: 'price-details-subscribed-additions-section',
  priceDetailsDistanceSection: 'price-details-distance-section',
  closeButton: 'close-button',
});

// These ids end with the place in the list, from 0.
export const bookingRequestVehicleCategoryTestID = (index: number) => `booking-request-vehicle-${index}-card`;
export const bookingRequestAdditionTestID = (index: number) => `booking-request-addition-${index}-option`;

/** This id ends with the day, such as "2025-03-05". */
export const bookingRequestDayTestID = (dayISO = '') => `booking-request-day-${dayISO}`;
/** @public */
export const bookingRequestCalendarHeaderTestID = `${BookingRequestTestID.calendar}.header`;
