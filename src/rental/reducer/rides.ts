import * as map from '#/foundation/actions/map';
import type { Booking, Rental } from '#/foundation/records';
import { idle, trackRequest } from '#/foundation/slice';
import { type Builder, keep, turn } from './cases';

export function rentalCases(builder: Builder) {
  trackRequest(
    builder,
    {
      request: map.createReservation,
      success: map.createReservationSuccess,
      fail: map.createReservationFail,
    },
    (state) => state.createReservation,
    (state, payload: Rental) => {
      state.createReservation.reservation = payload;
      state.rental = payload;
      state.isOpenReservationExtensionModal = false;
    },
  );
  trackRequest(
    builder,
    {
      request: map.cancelReservation,
      success: map.cancelReservationSuccess,
      fail: map.cancelReservationFail,
    },
    (state) => state.cancelReservation,
    (state, payload: Rental) => {
      state.cancelReservation.reservation = payload;
      state.rental = payload;
    },
  );
  trackRequest(
    builder,
    { request: map.rentalOperation, success: map.rentalOperationSuccess, fail: map.rentalOperationFail },
    (state) => state.rentalOperation,
    (state, payload: Rental) => {
      state.rentalOperation.rental = payload;
      state.rental = payload;
      state.allRentals = state.allRentals.map((rental) => (rental.id === payload.id ? payload : rental));
    },
  );
  trackRequest(
    builder,
    { request: map.getActiveRental, success: map.getActiveRentalSuccess, fail: map.getActiveRentalFail },
    (state) => state.getActiveRental,
    (state, payload: Rental[]) => {
      const first = payload[0] ?? {};
      state.getActiveRental.rental = first;
      state.rental = first;
      state.allRentals = payload;
    },
  );
  trackRequest(
    builder,
    { request: map.locateVehicle, success: map.locateVehicleSuccess, fail: map.locateVehicleFail },
    (state) => state.locateVehicle,
    (state, payload: Partial<Rental>) => {
      state.locateVehicle.rental = payload;
      // Only adds what is missing, and never makes a rental out of nothing.
      if (state.rental.id) state.rental = { ...payload, ...state.rental } as Rental | Booking;
    },
  );
  builder
    .addCase(map.setUnactiveRental, turn('rental', {}))
    .addCase(map.setMultipleRentalProcess, keep('multipleRentalProcess'))
    .addCase(map.setNavigateToStart, keep('navigateToStart'))
    .addCase(map.getEndRentalRequirements, (state) => {
      state.endRentalRequirements.inProgress = true;
    })
    .addCase(map.endRentalRequirementsSuccess, (state) => {
      state.endRentalRequirements.inProgress = false;
      state.errors = {};
    })
    .addCase(map.endRentalRequirementsFail, (state, { payload }) => {
      state.endRentalRequirements.inProgress = false;
      state.errors = payload;
    })
    .addCase(map.extendReservationTime, (state) => {
      state.reservationExtension.inProgress = true;
    })
    .addCase(map.extendReservationSuccess, (state) => {
      state.reservationExtension = { inProgress: false, errors: {} };
      state.isOpenReservationExtensionModal = false;
    })
    .addCase(map.extendReservationFail, (state, { payload }) => {
      state.reservationExtension = { inProgress: false, errors: payload };
    })
    .addCase(map.openReservationExtensionModal, turn('isOpenReservationExtensionModal', true))
    .addCase(map.closeReservationExtensionModal, turn('isOpenReservationExtensionModal', false))
    .addCase(map.getRentalAdditions, (state, { payload }) => {
      const { errors } = state.getRentalAdditions;
      const { branchId, vehicleCategoryId } = payload ?? {};
      state.getRentalAdditions = {
        inProgress: true,
        additions: [],
        errors,
        branchId: branchId || null,
        vehicleCategoryId: vehicleCategoryId || null,
      };
    })
    .addCase(map.getRentalAdditionsSuccess, (state, { payload }) => {
      Object.assign(state.getRentalAdditions, idle('additions', payload));
    })
    .addCase(map.getRentalAdditionsFail, (state, { payload }) => {
      state.getRentalAdditions.inProgress = false;
      state.getRentalAdditions.errors = payload;
    });
  trackRequest(
    builder,
    {
      request: map.getRentalRequirements,
      success: map.getRentalRequirementsSuccess,
      fail: map.getRentalRequirementsFail,
    },
    (state) => state.rentalRequirements,
    (state, payload: map.CategoryRequirements) => {
      const { requirements } = state.rentalRequirements;
      const known = requirements.findIndex(({ categoryId }) => categoryId === payload.categoryId);
      requirements.splice(known < 0 ? requirements.length : known, 1, payload);
    },
  );
}
