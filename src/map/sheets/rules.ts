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

/** The compiler names a sheet that has no rule: it would never open. */
const rules: { [name in SheetRoute]: Omit<SheetRule, 'name'> } = {
  RewardInfo: {},
  CancelReservation: { keepActiveScreenAttached: true },
  ActiveReservation: { presentation: 'sticky' },
  ExtendReservation: { keepActiveScreenAttached: true },
  VehiclePreview: { presentation: 'exclusive', keepActiveScreenAttached: ifAsked },
  ActiveRental: { presentation: 'sticky' },
  PickUpBookedVehicle: { presentation: 'sticky' },
  CleanlinessRating: { keepActiveScreenAttached: true, staysInFront: true },
  RentalTutorial: { keepActiveScreenAttached: ifAsked },
  DockingStation: {
    presentation: 'exclusive',
    // Links and searches know the station's number as a text.
    parseParams: (params) => params && { ...params, id: Number(params.id) },
  },
  PointOfInterest: { presentation: 'exclusive' },
  OCPIStation: { presentation: 'exclusive' },
  ExtendBooking: { keepActiveScreenAttached: true },
  Radar: { keepActiveScreenAttached: true },
  VehicleTypeFilter: { keepActiveScreenAttached: true },
  VehicleCardDetails: { keepActiveScreenAttached: true },
};
export const sheetRules = Object.entries(rules).map(([name, rule]) => ({
  ...rule,
  name: name as SheetRoute,
}));
