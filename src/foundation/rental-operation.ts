/** What riders can have done to their running ride. */
export const RentalOperation = Object.freeze({
  END: 'END',
  PARK: 'PARK',
  DRIVE: 'DRIVE',
  DRIVING: 'DRIVING',
  OPEN_TAILBOX: 'OPEN_TAILBOX',
} as const);
