export interface CameraParams {
  /** What the scan is for. "groupAdd": the vehicle joins the rider's group. */
  purpose?: string;
  /** The rider has chosen protection already. */
  withInsurance?: boolean;
  /** The steps that are still to do after the scan, in the pick-up of a booking. */
  nextScreens?: string[];
  pickUpVehicle?(): void;
  vehiclePickedUp?: boolean;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    Camera: CameraParams | undefined;
  }
}
