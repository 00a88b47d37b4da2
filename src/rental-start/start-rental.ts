import { useState } from 'react';
import { bindToSession, endWithSession } from '#/backend/credentials';
import { useSelectedVehicle } from '#/backend/queries';
import { RootRoute } from '#/backend/routes';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { Settings, useSettings } from '#/components/settings';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { INSURANCE } from '#/foundation/constants';
import { NavigationService } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { usePromisifyAction } from '#/foundation/workflow/await-action';
import {
  useActiveReservation,
  useAuthorizedAction,
  useDeepLinkRef,
  useSheetNavigation,
  useVehicleSheetParams,
} from '#/map/sheets';
import { rentalOperation, rentalOperationFail, rentalOperationSuccess } from '#/rental/actions';
import { useInsuranceState } from './insurance';
import { useOneAtATime } from './one-at-a-time';
import { useInsurancePrompt } from './prompts';
import { useRentalRequestPayload } from './request-payload';
import { useRentalStartFlow } from './start-flow';
import { useRentalTutorials } from './tutorials';

/** Where the ride's start came from, for the operators' reports. */
export function getRentalStartSource({
  fromReservation,
  codeScanned,
}: {
  fromReservation: boolean;
  codeScanned?: boolean;
}) {
  if (fromReservation) return 'reservation';
  return codeScanned ? 'qr' : 'preview';
}

interface Options {
  withInsurance: boolean;
  vehicleId?: number;
}

/** Starts the rider's hold, or a new ride on the vehicle of the sheet. */
export function useStartRental({ withInsurance, vehicleId }: Options) {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const { hasSetting } = useSettings();
  const sheets = useSheetNavigation();
  const authorized = useAuthorizedAction();
  const once = useOneAtATime();
  const [isLoading, setIsLoading] = useState(false);
  const { codeScanned } = useVehicleSheetParams();
  const { currentData: vehicle } = useSelectedVehicle(vehicleId);
  const { reservation, isActiveReservation, isReservationForSelectedVehicle } = useActiveReservation();
  const { clearDeepLinkRef } = useDeepLinkRef();
  const { pendingUpdate } = useInsuranceState();
  const promptInsurance = useInsurancePrompt(vehicleId);
  const buildRequest = useRentalRequestPayload({ vehicleId });
  const flow = useRentalStartFlow(useRentalTutorials());
  const operate = usePromisifyAction({
    action: rentalOperation,
    success: rentalOperationSuccess,
    fail: rentalOperationFail,
  });
  const isHeld = isActiveReservation && isReservationForSelectedVehicle;
  /** The hold on this vehicle, never that on another one, which may stand streets away. */
  const heldId = isHeld ? reservation?.id : undefined;
  const needsScan = hasSetting(Settings.RENTAL, (setting) => setting.qrUnlock) && !codeScanned;

  const start = async () => {
    const isOver = bindToSession();
    await pendingUpdate.current?.();
    const isInsured = Boolean(await promptInsurance(withInsurance));
    endWithSession(isOver);
    await flow.run({
      categoryId: isHeld ? reservation?.vehicle?.categoryId : vehicle?.categoryId,
      activeReservationId: heldId,
      startReservation(rentalId) {
        dispatch(setSelectedDockingStation(null));
        const additions = isInsured ? { additions: [INSURANCE] } : {};
        return operate({ rentalId, state: 'START', ...additions });
      },
      createRental: () =>
        flow.createRentalRequest(buildRequest({ startRentalState: 'ACTIVE', withInsurance: isInsured })),
      openActiveRentalSheet: () => sheets.navigate('ActiveRental'),
      setIsLoading,
    });
  };

  const startRental = () =>
    once(() => {
      const source = getRentalStartSource({ fromReservation: Boolean(heldId), codeScanned });
      track(AnalyticsEvent.RentalStartTapped, { vehicleId, withInsurance, source });
      let running: Promise<void> | undefined;
      authorized(() => {
        if (flow.requestLocationIfMissing()) return;
        if (needsScan) return NavigationService.navigate(RootRoute.Camera, { withInsurance });
        clearDeepLinkRef();
        running = start();
      });
      return running;
    });
  return { startRental, isLoading };
}
