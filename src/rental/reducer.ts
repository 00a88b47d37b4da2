import { type ActionReducerMapBuilder, createReducer, type PayloadAction } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import * as map from '#/foundation/actions/map';
import type { Booking, Rental, VehicleCategory } from '#/foundation/records';
import { resetToInitial, stateRestored } from '#/foundation/reset-to-initial';
import { idle, trackRequest } from '#/foundation/slice';
import { preRentalDamageReportCancelled, preRentalDamageReportComplete } from '#/rental-end/damage';
import { isBookingDuringActiveRental, isHeldOrRunning } from './helpers';
import { initialBookingFilters, initialMapState, type MapState, volatileNames } from './state';

type Builder = ActionReducerMapBuilder<MapState>;

/** The case of an action that says what a member becomes. */
const keep =
  <Name extends keyof MapState>(name: Name) =>
  (state: MapState, { payload }: PayloadAction<MapState[Name]>) => {
    state[name] = payload;
  };
const turn =
  <Name extends keyof MapState>(name: Name, value: MapState[Name]) =>
  (state: MapState) => {
    state[name] = value;
  };

export const mapReducer = createReducer(initialMapState, (builder) => {
  viewCases(builder);
  vehicleCases(builder);
  branchCases(builder);
  rentalCases(builder);
  bookingCases(builder);
  directionCases(builder);
  radarAndPointCases(builder);
  dialogCases(builder);

  builder
    .addCase(logoutUser, () => initialMapState())
    .addCase(stateRestored, (_, { payload }) =>
      resetToInitial(payload?.map, initialMapState(), volatileNames),
    );
});

function viewCases(builder: Builder) {
  builder
    .addCase(map.setModeApp, (state, { payload }) => {
      state.appMode = payload;
      state.appModeFocusBookingBranchId = null;
    })
    .addCase(map.switchToBookingStation, (state, { payload }) => {
      state.appMode = 'STATION_BASED';
      state.appModeFocusBookingBranchId = payload;
    })
    .addCase(map.setRegionInfo, (state, { payload }) => {
      Object.assign(state.regionInfo, payload);
    })
    .addCase(map.setRegionChanges, keep('isRegionChange'))
    .addCase(map.setLastLoadedCircleArea, keep('lastLoadedCircleArea'))
    .addCase(map.setCustomLocationCoords, keep('customLocationCoords'))
    .addCase(map.checkLocationPermissionMap, keep('isEnabledLocation'))
    .addCase(map.setMapTabVisible, keep('mapTabVisible'))
    .addCase(map.setInfoDialog, (state, { payload }) => {
      if (!payload) return;
      // Sent with every camera move: assigned one by one, so that an unchanged legend redraws nothing.
      const { infoDialog } = state;
      infoDialog.isVisible = payload.isVisible;
      infoDialog.type = payload.type;
      infoDialog.discount = payload.discount;
      infoDialog.value = payload.value;
      infoDialog.description = payload.description;
    });
}

/** A child category shows itself like its parent, except where it says otherwise. */
const withParentProperties = (categories: VehicleCategory[]) =>
  categories.map((category) => {
    const parent = category.parentId && categories.find(({ id }) => id === category.parentId);
    if (!parent) return category;
    return { ...category, appProperties: { ...parent.appProperties, ...category.appProperties } };
  });

function vehicleCases(builder: Builder) {
  trackRequest(
    builder,
    { request: map.getAllVehicles, success: map.getAllVehiclesSuccess, fail: map.getAllVehiclesFail },
    (state) => state.getAllVehicles,
    'vehicles',
  );
  trackRequest(
    builder,
    {
      request: map.getVehiclesCategories,
      success: map.getVehiclesCategoriesSuccess,
      fail: map.getVehiclesCategoriesFail,
    },
    (state) => state.vehiclesCategories,
    (state, payload: VehicleCategory[]) => {
      state.vehiclesCategories.categories = withParentProperties(payload);
    },
  );
  builder
    .addCase(map.selectSharingVehicleSuccess, keep('selectedSharingVehicle'))
    .addCase(map.updateSelectSharingVehicle, (state, { payload }) => {
      Object.assign(state.selectedSharingVehicle, payload);
    })
    .addCase(map.filterVehicleCategories, (state, { payload }) => {
      state.onDemandFilters.vehicleCategories = payload.vehicleCategories;
    })
    .addCase(map.availableFilterCategories, (state, { payload }) => {
      state.onDemandFilters.availableVehicleCategories = payload.vehicleCategories;
    })
    .addCase(map.setBatteryRange, (state, { payload }) => {
      state.onDemandFilters.batteryRange = payload;
    })
    .addCase(map.setRentalPricing, keep('rentalPricing'))
    .addCase(map.clearRentalPricing, turn('rentalPricing', null));
}

function branchCases(builder: Builder) {
  builder
    .addCase(map.getBranch, turn('inProgress', true))
    .addCase(map.getBranchSuccess, (state, { payload }) => {
      state.inProgress = false;
      if (Array.isArray(payload)) state.branch = payload;
    })
    .addCase(map.getBranchFail, (state, { payload }) => {
      state.inProgress = false;
      state.errors = payload;
    })
    .addCase(map.requestDeletionSuccess, turn('errors', {}))
    .addCase(map.requestDeletionFail, keep('errors'))
    .addCase(map.getIntersectableBranchesSuccess, (state, { payload }) => {
      state.intersectableBranches = payload.intersectableBranches ?? [];
      state.selectedVehicleBranchId = payload.branchId ?? null;
    })
    .addCase(map.getIntersectableBranchesFail, turn('intersectableBranches', []))
    .addCase(map.clearRewardStations, turn('getRewardStations', idle('stations', [])));
  trackRequest(
    builder,
    {
      request: map.getPromotionBranch,
      success: map.getPromotionBranchSuccess,
      fail: map.getPromotionBranchFail,
    },
    (state) => state.promotionBranch,
    'polygons',
  );
  trackRequest(
    builder,
    {
      request: map.getRewardStationsByBranchId,
      success: map.getRewardStationsByBranchIdSuccess,
      fail: map.getRewardStationsByBranchIdFail,
    },
    (state) => state.getRewardStations,
    (state, payload: ReturnType<typeof map.getRewardStationsByBranchIdSuccess>['payload']) => {
      state.getRewardStations.stations = payload.rewardStations;
      state.getRewardStations.vehicleId = payload.vehicleId;
    },
  );
}

function rentalCases(builder: Builder) {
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
  trackRequest(
    builder,
    { request: map.endRentalHistory, success: map.endRentalHistorySuccess, fail: map.endRentalHistoryFail },
    (state) => state.endRentalHistory,
    'rentalHistory',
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

function bookingCases(builder: Builder) {
  trackRequest(
    builder,
    {
      request: map.getActivebookingVehicle,
      success: map.getActivebookingVehicleSuccess,
      fail: map.getActivebookingVehicleFail,
    },
    (state) => state.activeBooking,
    (state, payload: Booking | '' | null) => {
      if (isBookingDuringActiveRental(payload, state.rental)) return;
      const booking = payload || null;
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
    { request: map.pickUpVehicle, success: map.pickUpVehicleSuccess, fail: map.pickUpVehicleFail },
    (state) => state.pickUp,
    (state, payload: Booking) => {
      const rental = payload.rental ?? {};
      state.pickUp.rental = payload;
      state.rental = rental;
      state.getActiveRental = idle('rental', rental);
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
  trackRequest(
    builder,
    { request: map.bookingVehicle, success: map.bookingVehicleSuccess, fail: map.bookingVehicleFail },
    (state) => state.bookingVehicle,
    'booking',
  );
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
      state.bookingData.editedBooking = null;
    })
    .addCase(map.openBookingDialog, (state, { payload }) => {
      state.openBookingDialog = true;
      state.selectedBranch = payload;
      if (payload?.id) state.bookingData.branchId = payload.id;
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
        rentalType: null,
        userGroupCode: null,
        reason: null,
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

function directionCases(builder: Builder) {
  builder
    .addCase(map.getDirection, (state) => {
      state.getDirection.inProgress = true;
    })
    .addCase(map.setDirectionLoading, (state) => {
      state.getDirection.inProgress = true;
      state.getDirection.errors = null;
    })
    .addCase(map.getDirectionSuccess, (state, { payload }) => {
      state.getDirection = {
        direction: payload.direction,
        lastRequestParams: payload.lastRequestParams ?? null,
        inProgress: false,
        errors: null,
        showDirection: true,
      };
    })
    .addCase(map.getDirectionCacheHit, (state) => {
      state.getDirection.inProgress = false;
    })
    // Without a route there are no walking minutes either: they would be those of another vehicle.
    .addCase(map.getDirectionFail, (state, { payload }) => {
      Object.assign(state.getDirection, { inProgress: false, errors: payload, showDirection: false });
      state.duration = 0;
    })
    .addCase(map.getDirectionReset, (state) => {
      state.getDirection = { ...initialMapState().getDirection, showDirection: false };
      state.duration = 0;
    })
    .addCase(map.setDuration, (state, { payload }) => {
      state.duration = payload.duration;
    });
  trackRequest(
    builder,
    { request: map.setPosition, success: map.setPositionSuccess, fail: map.setPositionFail },
    (state) => state.setPosition,
    'position',
  );
}

function radarAndPointCases(builder: Builder) {
  trackRequest(
    builder,
    { request: map.getActiveRadar, success: map.getActiveRadarSuccess, fail: map.getActiveRadarFail },
    (state) => state.getActiveRadar,
    'radar',
  );
  trackRequest(
    builder,
    { request: map.postRadarData, success: map.postRadarDataSuccess, fail: map.postRadarDataFail },
    (state) => state.postRadarData,
    'radar',
  );
  trackRequest(
    builder,
    { request: map.patchRadarData, success: map.patchRadarDataSuccess, fail: map.patchRadarDataFail },
    (state) => state.patchRadarData,
    'radar',
  );
  trackRequest(
    builder,
    { request: map.deleteRadar, success: map.deleteRadarSuccess, fail: map.deleteRadarFail },
    (state) => state.deleteRadar,
    'radar',
  );
  builder
    .addCase(map.openRadarModal, (state, { payload }) => {
      state.radar.isOpenRadarModal = payload;
    })
    .addCase(map.openRadarStatusModal, (state, { payload }) => {
      state.radar.isOpenStatusRadar = payload;
    })
    .addCase(map.setRadarData, (state, { payload: { radius, datetime, duration } }) => {
      state.radar.data = { radius: radius / 1000, datetime, duration };
    })
    .addCase(map.setRadarRadius, keep('radarRadius'))

    .addCase(map.getPointsOfInterestSuccess, (state, { payload }) => {
      state.pointsOfInterest.pointsData = payload.pointsData;
    })
    .addCase(map.getPointsOfInterestFail, (state, { payload }) => {
      state.pointsOfInterest.errors = payload;
    })
    .addCase(map.selectPointsOfInterest, (state, { payload }) => {
      state.pointsOfInterest.selectedPoint = payload;
    })
    .addCase(map.getOCPIStationsSuccess, (state, { payload }) => {
      if (Array.isArray(payload.pointsData)) state.OCPIStations.pointsData = payload.pointsData;
    })
    .addCase(map.getOCPIStationsFail, (state, { payload }) => {
      state.OCPIStations.errors = payload;
    })
    .addCase(map.selectOCPIStation, (state, { payload }) => {
      state.OCPIStations.selectedPoint = payload;
    })
    .addCase(map.setOCPIStationPorts, (state, { payload }) => {
      state.OCPIStations.selectedPoint = payload;
    });
}

function dialogCases(builder: Builder) {
  builder
    .addCase(map.setCheckingDamageReport, keep('checkingDamageReport'))
    .addCase(map.preRentalDamageReportOpened, (state, { payload }) => {
      state.preRentalDamageReportPending = payload ? { rentalId: payload } : null;
      state.preRentalDamageReportIsOpen = true;
    })
    .addCase(map.preRentalDamageReportNoLongerRequired, turn('preRentalDamageReportPending', null))
    .addCase(preRentalDamageReportComplete, (state) => {
      state.preRentalDamageReportPending = null;
      state.preRentalDamageReportIsOpen = false;
    })
    .addCase(preRentalDamageReportCancelled, turn('preRentalDamageReportIsOpen', false))
    .addCase(map.openCleanlinessRatingDialog, (state, { payload }) => {
      state.isOpenCleanlinessRatingDialog = Boolean(payload?.rentalId);
      state.cleanlinessRatingRentalId = payload?.rentalId ?? null;
    })
    .addCase(map.openActiveBookingDialog, keep('isOpenActiveBookingDialog'))
    .addCase(map.openSharingModal, keep('isOpenSharingModal'))
    .addCase(map.setDeleteAccountDialog, keep('deleteAccountDialog'))
    .addCase(map.setModeDialogChecked, turn('isModeDialogChecked', true))
    .addCase(map.setBluetoothInProgress, (state, { payload }) => {
      state.bluetooth.inProgress = payload;
    })
    .addCase(map.setBtStore, (state, { payload }) => {
      state.btStore = [payload];
    })
    .addCase(map.clearBtStore, turn('btStore', []));
}
