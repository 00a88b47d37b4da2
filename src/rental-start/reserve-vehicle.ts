import { useState } from 'react';
import { useSelectedVehicle } from '#/backend/queries';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppDispatch } from '#/foundation/store';
import { useAuthorizedAction, useDeepLinkRef, useSheetNavigation, useVehicleSheetParams } from '#/map/sheets';
import { selectSharingVehicle } from '#/rental/actions';
import { useOneAtATime } from './one-at-a-time';
import { useRentalRequestPayload } from './request-payload';
import { useRentalStartFlow } from './start-flow';
import { useRentalTutorials } from './tutorials';

interface Options {
  withInsurance: boolean;
  displayRequirements: boolean;
  navigateToRequirements(): void;
}

/** Holds the vehicle of the sheet for the rider. */
export function useReserveVehicle({ withInsurance, displayRequirements, navigateToRequirements }: Options) {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const sheets = useSheetNavigation();
  const authorized = useAuthorizedAction();
  const once = useOneAtATime();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const [isLoading, setIsLoading] = useState(false);
  const { vehicleId } = useVehicleSheetParams();
  const { currentData: vehicle } = useSelectedVehicle(vehicleId);
  const { clearDeepLinkRef } = useDeepLinkRef();
  const buildRequest = useRentalRequestPayload({ vehicleId });
  const tutorials = useRentalTutorials();
  const { requestLocationIfMissing, createRentalRequest } = useRentalStartFlow(tutorials);

  const reserve = async () => {
    const request = buildRequest({ startRentalState: 'RESERVATION', withInsurance });
    // The older sheet goes on to show the vehicle, as the one on hold.
    if (hasSheets) dispatch(selectSharingVehicle({}));
    await createRentalRequest(request);
    if (vehicleId) sheets.replace('ActiveReservation', { vehicleId });
  };

  const run = async () => {
    setIsLoading(true);
    try {
      if (await tutorials.presentFirstRentalTutorial(() => reserve().catch(() => {}))) return;
      const tutorial = await tutorials.findTriggeredTutorial('START_RESERVATION', vehicle?.categoryId);
      if (tutorial) {
        const callbackFunction = () => void reserve().catch(() => {});
        sheets.replace('RentalTutorial', { tutorial, callbackFunction });
      } else await reserve();
    } finally {
      setIsLoading(false);
    }
  };

  const reserveVehicle = () =>
    once(() => {
      track(AnalyticsEvent.VehicleReserveTapped, { vehicleId });
      let running: Promise<void> | undefined;
      authorized(() => {
        if (requestLocationIfMissing()) {
        } else if (displayRequirements) navigateToRequirements();
        else running = run();
        clearDeepLinkRef();
      });
      return running;
    });
  return { isLoading, reserveVehicle };
}
