import { original } from '@reduxjs/toolkit';
import { copyWithStructuralSharing } from '@reduxjs/toolkit/query';
import type { Booking } from '#/foundation/records';
import { idle, trackRequest } from '#/foundation/state/slice';
import * as map from '../actions';
import { isBookingDuringActiveRental, isHeldOrRunning } from '../ride-records';
import { initialBookingFilters, type MapState } from '../state';
import { type Builder, keep } from './cases';
import { putRide } from './ride-list';

export function bookingCases(builder: Builder) {
  trackRequest(
    builder,
    [map.getActivebookingVehicle, map.getActivebookingVehicleSuccess, map.getActivebookingVehicleFail],
    (state) => state.activeBooking,
    (state, payload: Booking | '' | null) => {
      if (isBookingDuringActiveRental(payload, state.rental)) return;
      const known = state.activeBooking.booking && original(state.activeBooking.booking);
      const booking = payload ? copyWithStructuralSharing(known, payload) : null;
      state.activeBooking.booking = booking;
      state.stateBooking = booking?.state ?? '';
      // A vehicle that the rider holds beside the booking stays in view.
      const holdsAnother = isHeldOrRunning(state.rental) && state.rental.bookingId !== booking?.id;
      if (booking && !holdsAnother) state.rental = booking;
      state.getActiveRental = idle('rental', state.rental);
    },
  );
  trackRequest(
    builder,
    [map.pickUpVehicle, map.pickUpVehicleSuccess, map.pickUpVehicleFail],
    (state) => state.pickUp,
    (state, payload: Booking) => {
      const rental = payload.rental ?? {};
      state.pickUp.rental = payload;
      state.rental = rental;
      state.getActiveRental = idle('rental', rental);
      if (payload.rental) state.allRentals = putRide(state.allRentals, payload.rental);
      state.stateBooking = payload.state ?? '';
    },
  );
  const pickUpEnds = (state: MapState) => {
    state.pickUp.inProgress = false;
  };
  const pickUpIsForgiven = (state: MapState) => {
    state.pickUp.inProgress = false;
    state.pickUp.errors = {};
  };
  builder
    .addCase(map.getPickUpVehicle, (state) => {
      state.pickUp.inProgress = true;
    })
    .addCase(map.getPickUpVehicleSuccess, pickUpEnds)
    .addCase(map.getPickUpVehicleFail, (state, { payload }) => {
      state.pickUp.inProgress = false;
      state.pickUp.errors = payload;
    })
    .addCase(map.setPickUpVehicleInProgress, pickUpIsForgiven)
    .addCase(map.clearPickupErrors, pickUpIsForgiven)
    .addCase(map.clearActiveBooking, (state) => {
      state.activeBooking.inProgress = false;
      state.activeBooking.booking = null;
    })
    .addCase(map.editBookingSuccess, (state) => {
      // The answer may come while the rider changes another booking, which must not become a new one.
      if (!state.openBookingDialog) state.bookingData.editedBooking = null;
    })
    .addCase(map.openBookingDialog, (state, { payload }) => {
      // A place chosen by hand counts for its own dialog only, also once the rider has taken a station's vehicle there.
      if (payload?.id && !state.openBookingDialog) state.customLocationCoords = [null, null];
      state.openBookingDialog = true;
      state.selectedBranch = payload;
      const { bookingData } = state;
      // A trip that ends where it begins does so at another station, too.
      if (bookingData.endBranchId === bookingData.branchId) bookingData.endBranchId = payload?.id ?? null;
      bookingData.branchId = payload?.id ?? '';
    })
    .addCase(map.closeBookingDialog, (state) => {
      state.openBookingDialog = false;
      state.selectedBranch = {};
      Object.assign(state.bookingData, {
        startTime: '',
        endTime: '',
        editedBooking: null,
        additions: [],
        preselectedAdditions: [],
        areAdditionsChosen: false,
        rentalType: null,
        userGroupCode: null,
        reason: null,
        // Left in place, these would end the next booking at the old station, offer only this kind of vehicle, or
        // hang on an old booking.
        endBranchId: null,
        endStation: null,
        vehicleCategoryId: undefined,
        linkedBookingId: undefined,
      } satisfies Partial<map.BookingDraft>);
    })
    .addCase(map.openChooseEndStation, (state, { payload }) => {
      state.chooseEndStationOperation.opened = true;
      state.chooseEndStationOperation.startStation = payload;
      state.openBookingDialog = false;
    })
    .addCase(map.closeChooseEndStation, (state) => {
      Object.assign(state.chooseEndStationOperation, { opened: false, startStation: null, endStation: null });
    })
    .addCase(map.chooseEndStation, (state, { payload }) => {
      state.chooseEndStationOperation.opened = true;
      state.chooseEndStationOperation.endStation = payload;
    })
    .addCase(map.setBookingState, keep('bookingState'))
    .addCase(map.setBookingData, (state, { payload }) => {
      Object.assign(state.bookingData, payload);
    })
    .addCase(map.setBookingFilters, (state, { payload }) => {
      state.bookingFilters = payload.filters;
    })
    .addCase(map.clearBookingFilters, (state) => {
      state.bookingFilters = initialBookingFilters();
    })
    .addCase(map.setClearBookingFiltersModalOpen, keep('clearBookingFiltersModalOpen'));
}
