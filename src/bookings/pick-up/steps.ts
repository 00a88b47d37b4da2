import { useRef } from 'react';
import { useAppNavigation, useRoute } from '#/foundation/navigation';

/** What stands between the rider and a booked vehicle; its category says which of these, and in what order. */
export interface PickUpStepParams {
  /** The routes of the steps still to come. One without a name ends them. */
  nextScreens?: (string | null | undefined)[];
  /** Has the vehicle handed over. */
  pickUpVehicle?(): void;
  /** An earlier step has done so. */
  vehiclePickedUp?: boolean;
}

type StepRoute = 'BookingDeposit' | 'BookingUnplugCharger' | 'FaceTouchId';

declare module '#/foundation/navigation' {
  interface RouteParams extends Record<StepRoute, PickUpStepParams | undefined> {}
}

/** Whichever step hands the vehicle over, and however often the rider comes back to it: it happens once. */
export function usePickUpStep(route: StepRoute) {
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
