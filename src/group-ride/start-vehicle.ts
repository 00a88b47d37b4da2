import { bindToSession, endWithSession } from '#/backend/credentials';
import { askingOnce, RentalService } from '#/backend/queries';
import { useToast } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { captureException } from '#/foundation/crash-reports';
import type { RentalType } from '#/foundation/records';
import { type AppDispatch, getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { inTime } from '#/foundation/values';
import { PATIENCE } from '#/foundation/workflow/guide';
import { useDeepLinkRef, useSheetNavigation } from '#/map/sheets';
import { filterInsuranceAdditions } from '#/rental-start/additions';
import { useInsuranceOptionPrompt, usePaymentTypePrompt } from '#/rental-start/prompts';
import { useRentalRequestPayloadBuilder } from '#/rental-start/request-payload';
import { useRentalStartFlow } from '#/rental-start/start-flow';
import type { useRentalTutorials } from '#/rental-start/tutorials';
import { classifyGroupStartError } from './start-failure';
import { requestGroupRental } from './start-request';
import { runGroupAction, selectWaitingGroupVehicles, type WaitingGroupVehicle } from './state';

/** The protection offered with this vehicle. Without an answer none is offered, and the start goes on. */
async function loadInsuranceOption(
  dispatch: AppDispatch,
  { branchId, categoryId: vehicleCategoryId }: WaitingGroupVehicle,
) {
  if (!branchId || !vehicleCategoryId) return;
  const { getRentalAdditions } = RentalService.endpoints;
  const options = { ...askingOnce, forceRefetch: true };
  const question = dispatch(getRentalAdditions.initiate({ branchId, vehicleCategoryId }, options));
  const late = () => new Error('No answer in time');
  const answer = await inTime(question, PATIENCE.look, late).catch(() => undefined);
  return filterInsuranceAdditions(answer?.data)[0];
}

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

  const createRental = (
    { vehicleId, number }: WaitingGroupVehicle,
    accountType: RentalType,
    withInsurance: boolean,
  ) => {
    clearDeepLinkRef();
    const request = buildRequest({ vehicleId, startRentalState: 'ACTIVE', withInsurance, accountType });
    return requestGroupRental(dispatch, number, request);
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
      const isOver = bindToSession();
      const accountType = (await askWhoPays()) ?? 'PERSONAL';
      const withInsurance = Boolean(await offerInsurance(() => loadInsuranceOption(dispatch, vehicle)));
      endWithSession(isOver);
      await flow
        .run({
          categoryId: vehicle.categoryId,
          createRental: () => createRental(vehicle, accountType, withInsurance),
          openActiveRentalSheet: () => sheets.navigate('ActiveRental', { view: 'all' }),
          // This waits for its turn again: while the rider read a tutorial, other vehicles had theirs, and this
          // one may have left the group.
          resume: (proceed) => async () => {
            if (findWaiting(waitingNumber)) await runInTurn(() => proceed().catch(reportFailure));
          },
        })
        .catch(reportFailure);
    });
  };
  return { start };
}
