import { APPROVED, DELIVERED, FREE_FLOATING, STATION_BASED } from '#/foundation/constants';
import type { Rental, VehicleCategory } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { isEmpty } from '#/foundation/values';
import { isHeldOrRunning, isRental } from '#/rental/ride-records';
import { selectChooseEndStationOpened, selectIsRideChanging } from '#/rental/selectors';
import { selectIsBookingReadyForPickUp, selectIsLegacyMapSheetOpen } from '#/rental/sheet-selectors';
import type { Condition } from './host';

// When each dialog and older sheet lies over the map. `app/map.tsx` puts them there.

const ride = ({ map: { rental } }: RootState): Rental | undefined => (isRental(rental) ? rental : undefined);
const isRiding = (state: RootState) => ride(state)?.state === 'ACTIVE';
const isHolding = (state: RootState) => ride(state)?.state === 'RESERVATION';

const isAtStations = ({ map }: RootState) => map.appMode === STATION_BASED;
const isReadyForPickUp = ({ map }: RootState) => map.stateBooking === APPROVED && !map.openBookingDialog;
const isHandedOver = ({ map }: RootState) => map.activeBooking.booking?.state === DELIVERED;

/** Bookings that begin together are picked up together. */
export const selectGroupBookings = ({ bookings }: RootState) => {
  const { bookings: all } = bookings.getBookings;
  const together = all.filter(
    ({ startTime, state }) => startTime === all[0]?.startTime && state !== 'DECLINED',
  );
  return together.length > 1 ? together : [];
};

/** Undefined while nothing is ridden or held, or its category isn't known. */
export const selectRentalCategory = (state: RootState): VehicleCategory | undefined =>
  state.map.vehiclesCategories.categories.find(({ id }) => id === ride(state)?.vehicle?.categoryId);

export const selectIsExtendedSheet = (state: RootState) => {
  const type = selectRentalCategory(state)?.appProperties?.type;
  const types = state.auth.settings.rental.vehicleTypesWithExtendedActiveModal as string[] | undefined;
  return type !== undefined && Boolean(types?.includes(type));
};

export const choosesPlace: Condition = ({ map }) =>
  map.appMode === 'CUSTOM_LOCATION' && !map.openBookingDialog;
export const canChoosePlace: Condition = (state) =>
  (isAtStations(state) || state.map.appMode === 'CUSTOM_LOCATION') &&
  !state.map.chooseEndStationOperation.opened &&
  !isHandedOver(state) &&
  !isReadyForPickUp(state);
export const choosesEndStation: Condition = selectChooseEndStationOpened;

const hasWayBack = (state: RootState) =>
  Boolean(state.auth.settings.map.useNavigateToStart) && Boolean(ride(state)?.startPosition);
/** The older sheet of a ride can be closed, the current one is there for as long as the ride. */
export const canBeGuidedBack: Condition = (state) => hasWayBack(state) && state.map.isOpenActiveBookingDialog;
export const canBeGuidedBackInRide: Condition = (state) => hasWayBack(state) && isRiding(state);
export const isAskedForGuide: Condition = (_, open) => open.isGuideOpen;

export const mustCompleteProfile: Condition = ({ map }) => map.appMode !== 'CUSTOM_LOCATION';

export const hasTailbox: Condition = (state) =>
  isRiding(state) &&
  selectRentalCategory(state)?.appProperties?.tailbox === 'true' &&
  !selectIsExtendedSheet(state) &&
  state.map.isOpenActiveBookingDialog;

export const picksUp: Condition = (state) => {
  const { stateBooking, openBookingDialog, activeBooking } = state.map;
  return (
    (stateBooking === APPROVED || stateBooking === DELIVERED) &&
    !openBookingDialog &&
    isAtStations(state) &&
    Boolean(activeBooking.booking) &&
    !isHandedOver(state) &&
    !selectGroupBookings(state).length
  );
};
export const startsBooking: Condition = (state) =>
  isHandedOver(state) && !isRiding(state) && isAtStations(state) && !selectGroupBookings(state).length;
export const checksInTogether: Condition = (state) =>
  selectGroupBookings(state).length > 0 &&
  Boolean(state.map.activeBooking.booking) &&
  !isRiding(state) &&
  isAtStations(state);

export const rides: Condition = (state) =>
  isRiding(state) && !state.docking.selectedDockingStation && !state.map.isOpenCleanlinessRatingDialog;
export const listsRides: Condition = ({ map }, open) => {
  const { inProgress, operation } = map.multipleRentalProcess;
  return open.ridesList !== null && !(inProgress && operation === 'END');
};
export const ratesCleanliness: Condition = (state) =>
  isRiding(state) && state.map.isOpenCleanlinessRatingDialog;

export const buysTime: Condition = ({ map }) => map.isOpenReservationExtensionModal;
export const setsRadar: Condition = ({ auth, map }) =>
  map.radar.isOpenRadarModal && Boolean(auth.settings.radar.active) && auth.isAuthorized;
export const cancels: Condition = ({ map }, open) =>
  open.isCancelling &&
  Boolean(map.vehiclesCategories.categories) &&
  Boolean((map.getActiveRental.rental as Partial<Rental>).vehicle);

/** Nobody is asked anything else before the question about their data. */
export const isConsentSettled = ({ auth }: RootState, asksForConsent: boolean) =>
  !asksForConsent || auth.consentGateSettled;
/**
 * The rider has nothing under way: no vehicle held, ridden, booked or looked at, and no older sheet or dialog
 * open. Whether a current sheet or another screen lies over the map, the state doesn't know.
 */
export const isAtRest: Condition = (state, open) => {
  const { map } = state;
  return (
    !isHeldOrRunning(map.rental) &&
    !map.allRentals.some(isHeldOrRunning) &&
    !map.createReservation.inProgress &&
    !map.pickUp.inProgress &&
    !selectIsRideChanging(state) &&
    !selectIsBookingReadyForPickUp(state) &&
    !hasVehicle(state) &&
    !selectIsLegacyMapSheetOpen(state) &&
    !map.chooseEndStationOperation.opened &&
    !Object.values({ ...open, hasChosenPlace: false }).some(Boolean)
  );
};
export const isAbroad: Condition = ({ auth }) => {
  const { isUserInRoaming, isRoamingChecked, roamingInfoRead } = auth.checkIfUserIsInHomeCountry;
  return isUserInRoaming && isRoamingChecked && !roamingInfoRead && auth.isAuthorized;
};
export const hasDeletedAccount: Condition = ({ map }) => map.deleteAccountDialog;
export const findsNoStation: Condition = (state) =>
  isAtStations(state) && state.map.clearBookingFiltersModalOpen;

const hasPlace = ({ map }: RootState) => Boolean(map.pointsOfInterest.selectedPoint);
const hasDockingStation = ({ docking }: RootState) => !isEmpty(docking.selectedDockingStation);
const hasVehicle = ({ map }: RootState) => !isEmpty(map.selectedSharingVehicle);
/** Neither a vehicle's preview nor a question about the ride is in the way. */
const isFree: Condition = (state, open) =>
  !state.map.isOpenSharingModal &&
  !hasDockingStation(state) &&
  !open.isCancelling &&
  !state.map.checkingDamageReport;

export const looksAtVehicle: Condition = (state, open) =>
  !hasPlace(state) &&
  !hasDockingStation(state) &&
  hasVehicle(state) &&
  !open.isCancelling &&
  !isRiding(state) &&
  !state.map.checkingDamageReport;
export const looksAtDockingStation: Condition = (state) => !hasPlace(state) && hasDockingStation(state);
export const looksAtPlace: Condition = (state, open) => hasPlace(state) && isFree(state, open);
export const looksAtCharger: Condition = (state, open) =>
  Boolean(state.map.OCPIStations.selectedPoint) && isFree(state, open);

export const canInsure: Condition = (state) => {
  const { selectedSharingVehicle, rentalRequirements, appMode } = state.map;
  if (!hasVehicle(state) || isHolding(state) || isRiding(state) || appMode !== FREE_FLOATING) return false;
  const required = rentalRequirements.requirements.find(
    ({ categoryId }) => categoryId === selectedSharingVehicle.categoryId,
  );
  return !required?.requirementsArray?.length || !state.auth.settings.rental.displayRentalRequirements;
};
export const seesHold: Condition = (state, open) =>
  !open.isCancelling && isHolding(state) && Boolean(ride(state)?.vehicle);

export const filters: Condition = (_, open) => open.isFilterOpen;
