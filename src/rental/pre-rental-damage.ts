import { put, select, take } from 'typed-redux-saga';
import { NavigationService } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import {
  preRentalDamageReportCancelled,
  preRentalDamageReportComplete,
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

/** Where the category asks for it, the rider looks at the vehicle's damages before the start goes on. */
export function* checkPreRentalDamageReport$(rental: Rental) {
  const categories = yield* select(selectVehicleCategories);
  const selected = yield* select(selectSelectedVehicle);
  const categoryId = rental.vehicle?.categoryId ?? selected.categoryId;
  const category = categories.find(({ id }) => id === categoryId);
  if (category?.appProperties?.requireDamageReportAtRentalStart !== true) return;

  const vehicleId = rental.vehicle?.id ?? selected.id;
  const params = { mode: 'preRental', source: 'pre_rental', vehicleId, categoryId, rentalId: rental.id };
  NavigationService.navigate('DamageReport', params);
  yield* take([preRentalDamageReportComplete.type, preRentalDamageReportCancelled.type]);
}

/** Opens an unfinished report again while its ride goes on. */
export function* syncPreRentalDamageReport$() {
  const pendingRentalId = yield* select(selectPreRentalDamageReportPendingRentalId);
  const allRentals = yield* select(selectAllRentals);
  const { action, ...ride } = resolvePreRentalDamageReportResume({ pendingRentalId, allRentals });
  if (action === PreRentalDamageReportAction.CLEAR) yield* put(preRentalDamageReportNoLongerRequired());
  if (action !== PreRentalDamageReportAction.REOPEN) return;
  const isOpen = yield* select(selectIsPreRentalDamageReportOpen);
  if (!isOpen) NavigationService.navigate('DamageReport', { mode: 'preRental', ...ride });
}
