/*
 * Reads rental, vehicle, filter and settings data from the store for the rest of the app. The
 * plain selectors return stored references and compute next to nothing. `createSelector` is used
 * for the two that combine inputs, so they run again just when an input changes. The current ride
 * is kept in two places, `map.rental` and `map.getActiveRental.rental`, and callers have to pick
 * the one they mean.
 */
import { createSelector } from '@reduxjs/toolkit';
import { DISCOUNTED, REWARDED } from '#/foundation/constants';
import type { CurrentRental, Vehicle } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { isHeldOrRunning, isRental } from './ride-records';

/** @public */
export { selectBooking as selectBookingSettings } from '#/backend/auth/selectors';

/** A hold, a ride, a booking or an empty record: `isRental` tells them apart. */
export const selectRental = ({ map }: RootState) => map.rental;
export const selectAllRentals = ({ map }: RootState) => map.allRentals;
export const selectActiveRental = ({ map }: RootState) => map.getActiveRental.rental;
export const selectIsRentalActive = ({ map }: RootState) => isHeldOrRunning(map.rental);
/** The booking from which a ride came. That of an earlier ride may still be stored, or of another in the group. */
export const selectBookingOf = ({ bookings }: RootState, ride: CurrentRental | undefined) => {
  // With booking 8 stored, a ride whose `bookingId` is 9 gets undefined rather than a stranger's
  // booking.
  const { booking } = bookings.activeRentalBooking;
  return booking && isRental(ride) && ride.bookingId === booking.id ? booking : undefined;
};
/**
 * Gives the whole request record with its progress and errors; the booking itself is in its
 * `booking` field.
 */
export const selectActiveBooking = ({ map }: RootState) => map.activeBooking;
export const selectCachedRentalRequirements = ({ map }: RootState) => map.rentalRequirements.requirements;
export const selectCleanlinessRatingRentalId = ({ map }: RootState) => map.cleanlinessRatingRentalId;
/**
 * Null stands for no pending report, so callers needn't tell a missing report from a missing id.
 */
export const selectPreRentalDamageReportPendingRentalId = ({ map }: RootState) =>
  map.preRentalDamageReportPending?.rentalId ?? null;
export const selectIsPreRentalDamageReportOpen = ({ map }: RootState) => map.preRentalDamageReportIsOpen;

export const selectAppMode = ({ map }: RootState) => map.appMode;
export const selectLastLoadedCircleArea = ({ map }: RootState) => map.lastLoadedCircleArea;
export const selectActiveRadar = ({ map }: RootState) => map.getActiveRadar.radar;
export const selectVehicleCategories = ({ map }: RootState) => map.vehiclesCategories.categories;
/** The vehicle that the rider looks at; an empty record when none is selected. */
export const selectSelectedVehicle = ({ map }: RootState) => map.selectedSharingVehicle;
export const selectSelectedVehicleBranchId = ({ map }: RootState) => map.selectedVehicleBranchId;

export const selectChooseEndStationOpened = ({ map }: RootState) => map.chooseEndStationOperation.opened;
export const selectBookingFilters = ({ map }: RootState) => map.bookingFilters;
export const selectBookingData = ({ map }: RootState) => map.bookingData;
export const selectIsBookingDialogOpen = ({ map }: RootState) => map.openBookingDialog;

export const selectRewardsStations = ({ auth }: RootState) => auth.settings.rewardStations;
export const selectDisplayDockingStations = ({ auth }: RootState) => auth.settings.rental.dockingStations;

export const selectOnDemandFilters = ({ map }: RootState) => map.onDemandFilters;
/**
 * Null means that no category filter is set, whether the filters are missing as a whole or just
 * this one.
 */
export const selectFilteredVehicleCategories = ({ map }: RootState) =>
  map.onDemandFilters?.vehicleCategories ?? null;
export const selectBatteryRange = ({ map }: RootState) => map.onDemandFilters?.batteryRange ?? null;
/**
 * The battery counts once either end is moved: 20 to 100 is a filter, 0 to 100 is not. One chosen
 * category is enough by itself.
 */
export const selectHasVehicleFiltersApplied = createSelector(
  [selectBatteryRange, selectFilteredVehicleCategories],
  (battery, categories) => Boolean((battery && (battery.min > 0 || battery.max < 100)) || categories?.length),
);

/**
 * A non-empty list of benefits on the rental's vehicle settles the answer, and the selected
 * vehicle isn't looked at. Otherwise the selected vehicle's benefits and discount decide.
 */
export const selectIsVehicleDiscounted = createSelector(
  [selectRental, selectSelectedVehicle, selectRewardsStations],
  (rental, selected, rewardStations) => {
    // A listed benefit isn't enough: a discount needs an amount, and a reward needs reward
    // stations that are active in the settings.
    const shows = (benefits: string[], discount?: unknown) =>
      (benefits.includes(DISCOUNTED) && Boolean(discount)) ||
      (benefits.includes(REWARDED) && Boolean(rewardStations?.active));

    const { benefit } = (rental.vehicle ?? {}) as Partial<Vehicle>;
    // `benefit` isn't a list everywhere: `selectSharingVehicle$` falls back to an empty string for
    // it. The check keeps a string from being searched as if it were a list.
    if (Array.isArray(benefit) && benefit.length) return shows(benefit);
    const discount = selected.pricing?.discount as DiscountPricing | undefined;
    // A percentage of 0 falls through to the value. 0.2 counts, and so does a value of 5 without a
    // percentage, but 0 in both doesn't.
    return shows(selected.benefits ?? [], discount?.discountPercentage || discount?.discountValue);
  },
);
/**
 * Either form may be missing. The amounts serve as a yes or no here and aren't added up or
 * compared.
 */
interface DiscountPricing {
  discountPercentage?: number;
  discountValue?: number;
}

/** Whether the operator or the vehicle's lock is at work on a ride. */
export const selectIsRideChanging = ({ map }: RootState) =>
  map.rentalOperation.inProgress || map.bluetooth.inProgress;
export const selectIsRideEndChecked = ({ map }: RootState) => map.endRentalRequirements.inProgress;
