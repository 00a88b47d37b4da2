import { useRef } from 'react';
import { useAppNavigation, useRoute } from '#/foundation/navigation';

/**
 * The parameters of the steps between the rider and a booked vehicle. Its category says which steps there are, and
 * in what order.
 */
export interface PickUpStepParams {
  /** The routes of the steps still to come. One without a name ends them. */
  nextScreens?: (string | null | undefined)[];
  /** Has the operator hand the vehicle over. */
  pickUpVehicle?(): void;
  /** An earlier step has had the vehicle handed over. */
  vehiclePickedUp?: boolean;
}

type StepRoute = 'BookingDeposit' | 'BookingUnplugCharger' | 'FaceTouchId';

declare module '#/foundation/navigation' {
  interface RouteParams extends Record<StepRoute, PickUpStepParams | undefined> {}
}

/**
 * What the steps have in common. The vehicle is handed over once, whichever step does it, and however often the
 * rider comes back to it.
 */
export function usePickUpStep(route: StepRoute | 'Camera') {
  const { nextScreens = [], pickUpVehicle, vehiclePickedUp = false } = useRoute(route).params ?? {};
  const navigation = useAppNavigation();
  const hasPickedUp = useRef(false);

  return {
    pickUp() {
      if (!pickUpVehicle || vehiclePickedUp || hasPickedUp.current) return;
      hasPickedUp.current = true;
      pickUpVehicle();
    },
    /** Opens the next step, and says whether there is one. */
    goOn() {
      const [next, ...later] = nextScreens;
      if (!next) return false;
      navigation.navigate(next as StepRoute, {
        nextScreens: later,
        pickUpVehicle,
        vehiclePickedUp: vehiclePickedUp || hasPickedUp.current,
      });
      return true;
    },
    openMap: () => navigation.navigate('Map'),
  };
}
