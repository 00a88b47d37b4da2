import { useState } from 'react';
import { useSelectedVehicle } from '#/backend/queries';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAuthorizedAction, useDeepLinkRef, useSheetNavigation, useVehicleSheetParams } from '#/map/sheets';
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
  const { track } = useAnalytics();
  const sheets = useSheetNavigation();
  const authorized = useAuthorizedAction();
  const once = useOneAtATime();
  const [isLoading, setIsLoading] = useState(false);
  const { vehicleId } = useVehicleSheetParams();
  const { currentData: vehicle } = useSelectedVehicle(vehicleId);
  const { clearDeepLinkRef } = useDeepLinkRef();
  const buildRequest = useRentalRequestPayload({ vehicleId });
  const tutorials = useRentalTutorials();
  const { requestLocationIfMissing, createRentalRequest } = useRentalStartFlow(tutorials);

  const reserve = async () => {
    await createRentalRequest(buildRequest({ startRentalState: 'RESERVATION', withInsurance }));
    if (vehicleId) sheets.navigate('ActiveReservation', { vehicleId });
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
