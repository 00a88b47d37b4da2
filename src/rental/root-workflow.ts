/*
 * Connects actions to the workflows that answer them: one generator calls `watch` for each entry
 * with a mode, a pattern and the workflow to run. Requests and follow-up actions belong to the
 * imported workflows, not to this list. The calls run one after another, so each has to hand
 * control back before the next pattern is listened for. The mode settles how a repeated action
 * relates to a run that is still going on, so changing it can change the outcome of a flow.
 * `endedByLogout` wraps the generator and ties the listeners to the session.
 */
import { TermsService } from '#/backend/queries/terms';
import { watch } from '#/foundation/workflow';
import { endedByLogout } from '#/foundation/workflow/session';
import { requestDeletion$ } from './account-deletion';
import * as map from './actions';
import { getActiveRental$ } from './active-rental';
import {
  getActiveBookingVehicle$,
  getPickUpVehicle$,
  multipleVehiclesPickUps$,
  pickUpVehicle$,
} from './booking-pick-up';
import { endRentalHistory$, getEndRentalRequirements$ } from './end';
import { navToEndRentalSummary$ } from './ended-rides';
import { bookingVehicle$, editBooking$ } from './legacy-booking';
import { getRentalAdditions$, isNewWish, locateVehicle$, rentalOperation$ } from './operation';
import {
  checkVeriff$,
  getRentalFor6sec$,
  scheduleGetOCPIStations$,
  scheduleGetPOIs$,
  scheduleGetVehicle$,
  startDispatchEveryMinutes$,
} from './polling';
import { getRentalRequirements$, refreshRentalRequirementsAfterTermsAccepted$ } from './requirements';
import {
  cancelReservation$,
  createReservation$,
  extendReservationTime$,
  isNewRentalWish,
} from './reservation';
import { compareWithSheets$, isToldToSheets, rideChanges, showRidesToSheets$ } from './rides-for-sheets';
import { getPricingInfo$, selectSharingVehicle$ } from './selected-vehicle';
import { getBranch$, getPromotionBranch$ } from './surroundings/branches';
import { getVehiclesCategories$ } from './surroundings/categories';
import { getOCPIStationById$ } from './surroundings/chargers';
import { getDirection$ } from './surroundings/directions';
import { setPosition$ } from './surroundings/position';
import { deleteRadar$, getActiveRadar$, patchRadarData$, postRadarData$ } from './surroundings/radar';
import { checkRewardStations$, getRewardStationsByBranchId$ } from './surroundings/reward-stations';
import { clearBookingFilters$, setBookingFilters$ } from './surroundings/station-filters';
import { getAllVehicles$ } from './surroundings/vehicles';

/** The workflows around the map and the rides. */
export const mapRoot$ = endedByLogout(function* () {
  yield* watch('every', rideChanges, showRidesToSheets$);
  yield* watch('every', isToldToSheets, compareWithSheets$);
  yield* watch('latest', map.getBranch, getBranch$);
  // `isNewRentalWish` stands beside its workflow in `./reservation`, so which actions start a
  // reservation is decided there and not in `./actions`. The same holds for `isNewWish` and
  // `./operation`.
  yield* watch('latest', isNewRentalWish, createReservation$);
  yield* watch('first', map.bookingVehicle, bookingVehicle$);
  yield* watch('first', map.editBooking, editBooking$);
  yield* watch('latest', map.getActivebookingVehicle, getActiveBookingVehicle$);
  yield* watch('every', map.pickUpVehicle, pickUpVehicle$);
  yield* watch('latest', map.startDispatchEveryMinutes, startDispatchEveryMinutes$);
  yield* watch('latest', isNewWish, rentalOperation$);
  yield* watch('latest', map.getAllVehicles, getAllVehicles$);
  yield* watch('latest', map.getActiveRental, getActiveRental$);
  // Listens to the result rather than to the request, so it runs for a `getActiveRentalSuccess`
  // from any source, not just after `getActiveRental$`.
  yield* watch('every', map.getActiveRentalSuccess, navToEndRentalSummary$);
  yield* watch('first', map.cancelReservation, cancelReservation$);
  yield* watch('latest', map.locateVehicle, locateVehicle$);
  yield* watch('latest', map.getDirection, getDirection$);
  yield* watch('latest', map.scheduleGetVehicle, scheduleGetVehicle$);
  yield* watch('latest', map.getRentalFor6sec, getRentalFor6sec$);
  yield* watch('latest', map.checkVeriff, checkVeriff$);
  yield* watch('latest', map.setPosition, setPosition$);
  yield* watch('latest', map.endRentalHistory, endRentalHistory$);
  yield* watch('latest', map.getPromotionBranch, getPromotionBranch$);
  // The arrow drops whatever `watch` passes on, so the workflow runs without arguments and doesn't
  // take the action for a parameter.
  yield* watch('latest', map.getVehiclesCategories, () => getVehiclesCategories$());
  yield* watch('latest', map.getRentalAdditions, getRentalAdditions$);
  yield* watch('first', map.extendReservationTime, extendReservationTime$);
  // `selectSharingVehicle$` writes the selection more than once and doesn't check whether its
  // vehicle is still the wanted one. It depends on 'latest' here: an older run that went on would
  // put its vehicle over a newer choice.
  yield* watch('latest', map.selectSharingVehicle, selectSharingVehicle$);
  yield* watch('latest', map.getRewardStationsByBranchId, getRewardStationsByBranchId$);
  yield* watch('latest', map.checkRewardStations, checkRewardStations$);
  yield* watch('latest', map.getActiveRadar, getActiveRadar$);
  yield* watch('first', map.postRadarData, postRadarData$);
  // Each call knows its own pattern alone. 'latest' therefore relates one patch to another patch,
  // and a delete doesn't take the place of a patch that is still running.
  yield* watch('latest', map.patchRadarData, patchRadarData$);
  yield* watch('latest', map.deleteRadar, deleteRadar$);
  yield* watch('latest', map.getPricingInfo, getPricingInfo$);
  yield* watch('every', map.getRentalRequirements, getRentalRequirements$);
  // The pattern is the matcher of an RTK Query endpoint: it fits the action that reports accepted
  // terms, so a pending or failed request refreshes nothing.
  yield* watch(
    'latest',
    TermsService.endpoints.acceptBranchTerms.matchFulfilled,
    refreshRentalRequirementsAfterTermsAccepted$,
  );
  yield* watch('first', map.getPickUpVehicle, getPickUpVehicle$);
  yield* watch('first', map.requestDeletion, requestDeletion$);
  yield* watch('latest', map.getEndRentalRequirements, getEndRentalRequirements$);
  yield* watch('first', map.multipleVehiclesPickUps, multipleVehiclesPickUps$);
  yield* watch('latest', map.getOCPIStations, scheduleGetOCPIStations$);
  yield* watch('latest', map.getPointsOfInterest, scheduleGetPOIs$);
  yield* watch('latest', map.getOCPIStationPorts, getOCPIStationById$);
  yield* watch('latest', map.setBookingFilters, setBookingFilters$);
  yield* watch('latest', map.clearBookingFilters, clearBookingFilters$);
});
