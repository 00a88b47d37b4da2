import { original } from '@reduxjs/toolkit';
import type { Errors } from '#/foundation/failure';
import type { Booking, Rental } from '#/foundation/records';
import { trackRequest } from '#/foundation/state/slice';
import * as map from '../actions';
import type { MapState } from '../state';
import { type Builder, keep, turn } from './cases';
import { findShown, putRide, renewLocks, renewRides, renewUntold } from './ride-list';

const noRide = Object.freeze({});

export function rentalCases(builder: Builder) {
  trackRequest(
    builder,
    [map.createReservation, map.createReservationSuccess, map.createReservationFail],
    (state) => state.createReservation,
    (state, payload: Rental) => {
      state.createReservation.reservation = payload;
      state.rental = payload;
      state.allRentals = putRide(state.allRentals, payload);
      state.isOpenReservationExtensionModal = false;
    },
  );
  trackRequest(
    builder,
    [map.cancelReservation, map.cancelReservationSuccess, map.cancelReservationFail],
    (state) => state.cancelReservation,
    (state, payload: Rental) => {
      state.cancelReservation.reservation = payload;
      state.rental = payload;
      state.allRentals = state.allRentals.map((rental) => (rental.id === payload.id ? payload : rental));
    },
  );
  trackRequest(
    builder,
    [map.rentalOperation, map.rentalOperationSuccess, map.rentalOperationFail],
    (state) => state.rentalOperation,
    (state, payload: Rental) => {
      state.rentalOperation.rental = payload;
      state.rental = payload;
      state.allRentals = state.allRentals.map((rental) => (rental.id === payload.id ? payload : rental));
    },
  );
  trackRequest(
    builder,
    [map.getActiveRental, map.getActiveRentalSuccess, map.getActiveRentalFail],
    (state) => state.getActiveRental,
    (state, payload: Rental[]) => {
      const known = original(state.allRentals) ?? [];
      const rides = renewRides(known, payload);
      state.untoldRides = renewUntold(state.untoldRides, known, rides);
      state.openLocks = renewLocks(original(state.openLocks) ?? [], known, rides);
      state.allRentals = rides;
      // Without a ride, the booking whose time has come takes its place.
      const current = findShown(rides, state.shownRide) ?? state.activeBooking.booking ?? noRide;
      state.getActiveRental.rental = current;
      state.rental = current;
    },
  );
  trackRequest(
    builder,
    [map.locateVehicle, map.locateVehicleSuccess, map.locateVehicleFail],
    (state) => state.locateVehicle,
    (state, payload: Partial<Rental>) => {
      state.locateVehicle.rental = payload;
      // This answer only adds what is missing, and never makes a rental out of nothing.
      if (state.rental.id) state.rental = { ...payload, ...state.rental } as Rental | Booking;
    },
  );
  builder
    .addCase(map.showRide, (state, { payload }) => {
      state.shownRide = payload;
      const shown = findShown(state.allRentals, payload);
      if (shown?.id !== payload) return;
      state.getActiveRental.rental = shown;
      state.rental = shown;
    })
    .addCase(map.summariesOpened, (state, { payload }) => {
      state.untoldRides = state.untoldRides.filter(({ id }) => !payload.includes(id));
    })
    .addCase(map.setUnactiveRental, turn('rental', noRide))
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
    .addCase(map.openReservationExtensionModal, turn('isOpenReservationExtensionModal', true))
    .addCase(map.closeReservationExtensionModal, turn('isOpenReservationExtensionModal', false));
  trackRequest(
    builder,
    [map.extendReservationTime, map.extendReservationSuccess, map.extendReservationFail],
    (state) => state.reservationExtension,
    (state) => {
      state.isOpenReservationExtensionModal = false;
    },
  );
  trackRequest(
    builder,
    [map.getRentalAdditions, map.getRentalAdditionsSuccess, map.getRentalAdditionsFail],
    (state) => state.getRentalAdditions,
    'additions',
    {
      begin: (state, payload) => {
        const { branchId = null, vehicleCategoryId = null } = payload ?? {};
        Object.assign(state.getRentalAdditions, { additions: [], branchId, vehicleCategoryId });
      },
    },
  );
  // One question for each category runs beside the others: it goes on until the last of them has ended.
  const requirementsAnswered = ({ rentalRequirements }: MapState, errors: Errors) => {
    const running = Math.max(0, rentalRequirements.running - 1);
    Object.assign(rentalRequirements, { running, inProgress: running > 0, errors });
  };
  builder
    .addCase(map.getRentalRequirements, ({ rentalRequirements }) => {
      rentalRequirements.running += 1;
      rentalRequirements.inProgress = true;
    })
    .addCase(map.getRentalRequirementsSuccess, (state, { payload }) => {
      requirementsAnswered(state, {});
      const { requirements } = state.rentalRequirements;
      const known = requirements.findIndex(({ categoryId }) => categoryId === payload.categoryId);
      requirements.splice(known < 0 ? requirements.length : known, 1, payload);
    })
    .addCase(map.getRentalRequirementsFail, (state, { payload }) => requirementsAnswered(state, payload));
}
