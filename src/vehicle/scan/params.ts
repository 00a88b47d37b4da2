export interface CameraParams {
  /** "groupAdd": the vehicle joins the rider's group. */
  purpose?: string;
  /** The rider has chosen protection already. */
  withInsurance?: boolean;
  /** Of a booking's pick-up: what is still to do after the scan. */
  nextScreens?: string[];
  pickUpVehicle?(): void;
  vehiclePickedUp?: boolean;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    Camera: CameraParams | undefined;
  }
}
