import type { ComponentType } from 'react';
import type { SheetRoute } from './routes';

/**
 * How a sheet stands to the others. "sticky" belongs to a running hold, ride or pick-up, and the rider can't leave
 * it. "exclusive" is about one thing on the map: a tap on the map leaves only one such sheet open. "stacked" comes
 * before whatever is open.
 */
export type SheetPresentation = 'sticky' | 'exclusive' | 'stacked';

type Params = Record<string, unknown>;

interface SheetRule {
  name: SheetRoute;
  /** "stacked" unless said. */
  presentation?: SheetPresentation;
  /** Leaves the sheet below in sight. */
  keepActiveScreenAttached?: boolean | ((params: Params) => boolean);
  /** The sheet of a hold or ride that opens meanwhile comes below it. */
  staysInFront?: boolean;
  parseParams?(params?: Params): Params | undefined;
}

export interface SheetScreen extends SheetRule {
  component: ComponentType;
}

const ifAsked = ({ keepPreviousSheetAttached }: Params) => keepPreviousSheetAttached === true;

export const sheetRules: SheetRule[] = [
  { name: 'RewardInfo' },
  { name: 'CancelReservation', keepActiveScreenAttached: true },
  { name: 'ActiveReservation', presentation: 'sticky' },
  { name: 'ExtendReservation', keepActiveScreenAttached: true },
  { name: 'VehiclePreview', presentation: 'exclusive', keepActiveScreenAttached: ifAsked },
  { name: 'ActiveRental', presentation: 'sticky' },
  { name: 'PickUpBookedVehicle', presentation: 'sticky' },
  { name: 'CleanlinessRating', keepActiveScreenAttached: true, staysInFront: true },
  { name: 'RentalTutorial', keepActiveScreenAttached: ifAsked },
  {
    name: 'DockingStation',
    presentation: 'exclusive',
    // Links and searches know the station's number as a text.
    parseParams: (params) => params && { ...params, id: Number(params.id) },
  },
  { name: 'PointOfInterest', presentation: 'exclusive' },
  { name: 'OCPIStation', presentation: 'exclusive' },
  { name: 'ExtendBooking', keepActiveScreenAttached: true },
  { name: 'Radar', keepActiveScreenAttached: true },
  { name: 'VehicleTypeFilter', keepActiveScreenAttached: true },
  { name: 'VehicleCardDetails', keepActiveScreenAttached: true },
];
