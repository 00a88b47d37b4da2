/*
 * Test ids for the search field, its buttons, the station rows and the empty state.
 */
import { createTestIDFactory } from '#/foundation/test-ids';

export const StationSearchTestID = createTestIDFactory('station-search', {
  backButton: 'back-button',
  queryInput: 'query-input',
  clearButton: 'clear-button',
  stationRow: 'station-row',
  emptyStateView: 'empty-state-view',
});
