import { createTestIDFactory } from '#/foundation/test-ids';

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
});

export const RadarTestID = createTestIDFactory('radar', { statusButton: 'status-button' });
