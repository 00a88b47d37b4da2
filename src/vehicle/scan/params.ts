import type { PickUpStepParams } from '#/bookings/pick-up/steps';

/** In the pick-up of a booking, the scan is one of its steps. */
export interface CameraParams extends PickUpStepParams {
  /** What the scan is for. "groupAdd": the vehicle joins the rider's group. */
  purpose?: string;
  /** The rider has chosen protection already. */
  withInsurance?: boolean;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    Camera: CameraParams | undefined;
  }
}
