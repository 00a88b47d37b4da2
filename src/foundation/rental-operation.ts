export enum RentalOperation {
  END = 'END',
  PARK = 'PARK',
  DRIVE = 'DRIVE',
  DRIVING = 'DRIVING',
  OPEN_TAILBOX = 'OPEN_TAILBOX',
}
