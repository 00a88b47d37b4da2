import { useRef } from 'react';
import { pickUpVehicle } from '#/foundation/actions/map';
import { NavigationService } from '#/foundation/navigation';
import type { Booking, VehicleCategory } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { useOpenPreRentalTutorial } from '#/map/dialogs/host';
import { useRentalTutorials } from '#/rental-start/tutorials';
import { listStartScreens } from './requirements';

/** Leads through the tutorials and through what the operator asks for, and then hands the vehicle over. */
export function useStartBooking(
  { id: bookingId, vehicle, vehicleCategoryId }: Booking,
  category?: VehicleCategory,
) {
  const dispatch = useAppDispatch();
  const { presentFirstRentalTutorial, findTriggeredTutorial } = useRentalTutorials();
  const openPreRentalTutorial = useOpenPreRentalTutorial();
  /** True from the first press: the tutorials take a moment to be looked up. */
  const isStarting = useRef(false);

  const proceed = () => {
    const pickUp = () => dispatch(pickUpVehicle({ bookingId }));
    const [first, ...nextScreens] = listStartScreens(category, vehicle);
    if (first) NavigationService.navigate(first as 'Camera', { nextScreens, pickUpVehicle: pickUp });
    else pickUp();
  };
  return async () => {
    if (isStarting.current) return;
    isStarting.current = true;
    try {
      if (await presentFirstRentalTutorial(proceed)) return;
      const tutorial = await findTriggeredTutorial('START_RENTAL', vehicleCategoryId);
      if (tutorial) openPreRentalTutorial({ tutorial, callbackFunction: proceed });
      else proceed();
    } finally {
      isStarting.current = false;
    }
  };
}
