import { RentalService } from '#/backend/queries';
import { useToast } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { captureException } from '#/foundation/crash-reports';
import { addAppListener } from '#/foundation/listeners';
import type { RentalType } from '#/foundation/records';
import { type AppDispatch, getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/translations';
import { useDeepLinkRef, useSheetNavigation } from '#/map/sheets';
import { createReservationFail, getActiveRentalFail, getActiveRentalSuccess } from '#/rental/actions';
import { filterInsuranceAdditions } from '#/rental-start/additions';
import { useInsuranceOptionPrompt, usePaymentTypePrompt } from '#/rental-start/prompts';
import { useRentalRequestPayloadBuilder } from '#/rental-start/request-payload';
import { useRentalStartFlow } from '#/rental-start/start-flow';
import type { useRentalTutorials } from '#/rental-start/tutorials';
import { classifyGroupStartError } from './start-failure';
import {
  runGroupAction,
  selectWaitingGroupVehicles,
  vehicleStarted,
  type WaitingGroupVehicle,
} from './state';

const LISTING_LIMIT = 30_000;

/** Until the ride is in the rider's list, or there is no use in waiting longer. */
export const waitForListedRental = (dispatch: AppDispatch, rentalId: number, limit = LISTING_LIMIT) =>
  new Promise<void>((resolve) => {
    const finish = () => {
      clearTimeout(timer);
      stopListening();
      resolve();
    };
    const timer = setTimeout(finish, limit);
    const stopListening = dispatch(
      addAppListener({
        predicate: (action) =>
          getActiveRentalFail.match(action) ||
          (getActiveRentalSuccess.match(action) && action.payload.some(({ id }) => id === rentalId)),
        effect: finish,
      }),
    ) as unknown as () => void;
  });

/** The protection offered with this vehicle. Without an answer none is offered, and the start goes on. */
async function loadInsuranceOption(
  dispatch: AppDispatch,
  { branchId, categoryId: vehicleCategoryId }: WaitingGroupVehicle,
) {
  if (!branchId || !vehicleCategoryId) return;
  const { getRentalAdditions } = RentalService.endpoints;
  const options = { forceRefetch: true, subscribe: false };
  const { data } = await dispatch(getRentalAdditions.initiate({ branchId, vehicleCategoryId }, options));
  return filterInsuranceAdditions(data)[0];
}

/** Without an ear of its own, the start would tell of a failure twice. */
const tellOnce = { onErrorHandle: () => {} };

const findWaiting = (waitingNumber: number) =>
  selectWaitingGroupVehicles(getState()).find(
    ({ number, rentalId }) => number === waitingNumber && !rentalId,
  );

/** Turns a vehicle that waits in the group into a ride. */
export function useStartGroupVehicle(tutorials: ReturnType<typeof useRentalTutorials>) {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const { showError } = useToast();
  const sheets = useSheetNavigation();
  const waiting = useAppSelector(selectWaitingGroupVehicles);
  const askWhoPays = usePaymentTypePrompt();
  const offerInsurance = useInsuranceOptionPrompt();
  const buildRequest = useRentalRequestPayloadBuilder();
  const { clearDeepLinkRef } = useDeepLinkRef();
  const flow = useRentalStartFlow(tutorials);

  const reportFailure = (error: unknown) => {
    if (classifyGroupStartError(error).kind === 'shownElsewhere') return;
    captureException(
      new Error('Group vehicle start failed with no alert shown'),
      '[useStartGroupVehicle] group vehicle start failed with no alert shown',
      { title: 'GroupRideStartError', fingerprint: ['group-ride-start', 'not-shown'] },
    );
    showError(strings('GroupRide.startFailed'));
  };

  const createRental = async (
    { vehicleId, number }: WaitingGroupVehicle,
    accountType: RentalType,
    withInsurance: boolean,
  ) => {
    clearDeepLinkRef();
    const request = buildRequest({ vehicleId, startRentalState: 'ACTIVE', withInsurance, accountType });
    try {
      const rental = await flow.createRentalRequest({
        ...request,
        ...tellOnce,
        insurancePromptViaAlert: true,
      });
      if (rental?.id) {
        dispatch(vehicleStarted({ number, rentalId: rental.id }));
        await waitForListedRental(dispatch, rental.id);
      }
      return rental;
    } catch (error) {
      const hasTimedOut = error instanceof Error && error.message === 'timed out';
      // Else the group would stay busy for good.
      if (hasTimedOut && getState().map.createReservation.inProgress) dispatch(createReservationFail());
      throw error;
    }
  };

  const start = (waitingNumber: number) => {
    const vehicle = waiting.find(({ number }) => number === waitingNumber);
    if (!vehicle || vehicle.rentalId) return;
    track(AnalyticsEvent.RentalStartTapped, {
      vehicleId: vehicle.vehicleId,
      withInsurance: false,
      source: 'group',
    });
    const runInTurn = (task: () => Promise<unknown>) =>
      dispatch(runGroupAction({ kind: 'start', waitingNumber, task }));

    return runInTurn(async () => {
      if (flow.requestLocationIfMissing()) return;
      const accountType = await askWhoPays();
      const insurance = await loadInsuranceOption(dispatch, vehicle);
      const withInsurance = Boolean(await offerInsurance(insurance, false));
      await flow
        .run({
          categoryId: vehicle.categoryId,
          createRental: () => createRental(vehicle, accountType, withInsurance),
          openActiveRentalSheet: () => sheets.navigate('ActiveRental', { view: 'all' }),
          // While the rider read a tutorial, other vehicles had their turn, and this one may have left the group.
          resume: (proceed) => async () => {
            if (findWaiting(waitingNumber)) await runInTurn(() => proceed().catch(reportFailure));
          },
        })
        .catch(reportFailure);
    });
  };
  return { start };
}
