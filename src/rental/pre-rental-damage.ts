import { call, put, select, take } from 'typed-redux-saga';
import { beginChange, endChange } from '#/backend/changes';
import { isUnanswered, toFailure } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import type { Rental, VehicleCategory } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import {
  preRentalDamageReportCancelled,
  preRentalDamageReportComplete,
  preRentalDamageReportMissed,
  preRentalDamageReportNoLongerRequired,
} from './actions';
import { isUnderWay } from './ride-records';
import {
  selectAllRentals,
  selectIsPreRentalDamageReportOpen,
  selectPreRentalDamageReportPendingRentalId,
  selectSelectedVehicle,
  selectVehicleCategories,
} from './selectors';

export const PreRentalDamageReportAction = { NOOP: 'noop', CLEAR: 'clear', REOPEN: 'reopen' } as const;

interface Resume {
  action: (typeof PreRentalDamageReportAction)[keyof typeof PreRentalDamageReportAction];
  rentalId?: number;
  vehicleId?: number;
  categoryId?: number;
}

/** What becomes of a report that the rider left unfinished. */
export function resolvePreRentalDamageReportResume({
  pendingRentalId,
  allRentals = [],
}: {
  pendingRentalId?: number | null;
  allRentals?: readonly Rental[];
}): Resume {
  if (!pendingRentalId) return { action: PreRentalDamageReportAction.NOOP };
  const rental = allRentals.find((one) => one.id === pendingRentalId && isUnderWay(one));
  if (!rental) return { action: PreRentalDamageReportAction.CLEAR };
  return {
    action: PreRentalDamageReportAction.REOPEN,
    rentalId: pendingRentalId,
    vehicleId: rental.vehicle?.id,
    categoryId: rental.vehicle?.categoryId,
  };
}

/** Open from the moment a start is sent until the look at its vehicle, also while the app is ended. */
const START = 'start of a ride';
/** A start that runs asks for the look by itself, once the vehicle is open. */
let isStarting = false;

const isRunning = ({ state }: Rental) => state === 'ACTIVE';

/** Before a start is sent: its answer may come when this app is no more. */
export function* expectRide$() {
  isStarting = true;
  const known = (yield* select(selectAllRentals)).filter(isRunning).map(({ id }) => id);
  yield* put(beginChange({ subject: START, wish: '', key: '', known }));
}

/** After a start that broke off: the list of rides shows whether there is one all the same. */
export function* leaveRideToList$(hasStarted: boolean, error?: unknown) {
  isStarting = false;
  if (!hasStarted && !isUnanswered(toFailure(error))) yield* put(endChange(START));
}

/** Finds the ride whose start was cut off before the rider could look at the vehicle. */
function* findMissedReport$() {
  const start = yield* select(({ openChanges }: RootState) => openChanges[START]);
  const categories = yield* select(selectVehicleCategories);
  if (!start || isStarting || !categories.length) return;
  const rides = yield* select(selectAllRentals);
  const begun = rides.find((ride) => isRunning(ride) && !start.known?.includes(ride.id));
  if (!begun) return;
  yield* put(endChange(START));
  if (isReportRequired(categories, begun.vehicle?.categoryId)) {
    yield* put(preRentalDamageReportMissed(begun.id));
  }
}

const isReportRequired = (categories: readonly VehicleCategory[], categoryId: number | undefined) =>
  categories.find(({ id }) => id === categoryId)?.appProperties?.requireDamageReportAtRentalStart === true;

/** Where the category asks for it, the rider looks at the vehicle's damages before the start goes on. */
export function* checkPreRentalDamageReport$(rental: Rental) {
  isStarting = false;
  yield* put(endChange(START));
  const categories = yield* select(selectVehicleCategories);
  const selected = yield* select(selectSelectedVehicle);
  const categoryId = rental.vehicle?.categoryId ?? selected.categoryId;
  if (!isReportRequired(categories, categoryId)) return;

  const vehicleId = rental.vehicle?.id ?? selected.id;
  const params = { mode: 'preRental', source: 'pre_rental', vehicleId, categoryId, rentalId: rental.id };
  NavigationService.navigate('DamageReport', params);
  yield* take([preRentalDamageReportComplete.type, preRentalDamageReportCancelled.type]);
}

/** Opens an unfinished report again while its ride goes on. */
export function* syncPreRentalDamageReport$() {
  yield* call(findMissedReport$);
  const pendingRentalId = yield* select(selectPreRentalDamageReportPendingRentalId);
  const allRentals = yield* select(selectAllRentals);
  const { action, ...ride } = resolvePreRentalDamageReportResume({ pendingRentalId, allRentals });
  if (action === PreRentalDamageReportAction.CLEAR) yield* put(preRentalDamageReportNoLongerRequired());
  if (action !== PreRentalDamageReportAction.REOPEN) return;
  const isOpen = yield* select(selectIsPreRentalDamageReportOpen);
  if (!isOpen) NavigationService.navigate('DamageReport', { mode: 'preRental', ...ride });
}
