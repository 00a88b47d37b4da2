/*
 * Holds the ids by which tests find the controls of the map and of the radar. Each group comes
 * from the same factory with its own name, and one function builds the id of a vehicle type tab
 * from its key: 'all' gives map-nearby-vehicle-all-type-tab, and 2 gives
 * map-nearby-vehicle-2-type-tab.
 */
import { createTestIDFactory } from '#/foundation/test-ids';

/**
 * Components and tests share these keys, so a string can change here without touching either,
 * unless a test spells it out.
 */
export const MapTestID = createTestIDFactory('map', {
  menuButton: 'menu-button',
  switchToOnDemandButton: 'switch-to-on-demand-button',
  searchButton: 'search-button',
  locateMeButton: 'locate-me-button',
  onDemandFiltersButton: 'on-demand-filters-button',
  bookingFiltersButton: 'booking-filters-button',
  bookingFiltersAppliedDot: 'booking-filters-applied-dot',
  radarButton: 'radar-button',
  scanButton: 'scan-button',
  completeProfileButton: 'complete-profile-button',
  modeInfoDialogButton: 'mode-info-dialog-button',
  nearbyVehiclesSheet: 'nearby-vehicles-sheet',
  nearbyVehiclesSheetHandle: 'nearby-vehicles-sheet-handle',
  nearbyVehicleRow: 'nearby-vehicle-row',
  nearbyVehiclesSummary: 'nearby-vehicles-summary',
  nearbyVehicleTypeTabs: 'nearby-vehicle-type-tabs',
  bookAheadButton: 'book-ahead-button',
  bookAheadPickUpDot: 'book-ahead-pick-up-dot',
  nearbyVehiclesEmpty: 'nearby-vehicles-empty',
  nearbyVehiclesNoResults: 'nearby-vehicles-no-results',
  nearbyVehiclesNoLocation: 'nearby-vehicles-no-location',
  nearbyVehiclesError: 'nearby-vehicles-error',
  nearbyVehiclesSkeleton: 'nearby-vehicles-skeleton',
});

/** The tab of all types, or of one by its place among the types. */
export const nearbyVehicleTypeTabTestID = (key: 'all' | number) => `map-nearby-vehicle-${key}-type-tab`;

/**
 * A group apart from the map's, so short keys such as startTime or saveButton need to be unique
 * only among the radar's own.
 */
export const RadarTestID = createTestIDFactory('radar', {
  startTime: 'start-time',
  editStartTimeButton: 'edit-start-time-button',
  dateTimePicker: 'date-time-picker',
  submitButton: 'submit-button',
  deleteButton: 'delete-button',
  saveButton: 'save-button',
  statusButton: 'status-button',
  startTimeView: 'start-time-view',
  sheetHandle: 'sheet-handle',
  modalHandle: 'modal-handle',
});
