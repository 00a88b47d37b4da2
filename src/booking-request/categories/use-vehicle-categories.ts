import { skipToken } from '@reduxjs/toolkit/query';
import { useEffect, useMemo, useRef } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { captureException } from '#/foundation/crash-reports';
import { now } from '#/foundation/dates/clock';
import { useAppNavigation } from '#/foundation/navigation';
import { useBookingRequestEnabled } from '../booking-request-switch';
import {
  findUnmetTermsRequirement,
  resolveBookedCategoryOption,
  windowRequiresBookingRequest,
} from '../category-option';
import { endOfSearch, useMaxDateRange } from '../date-time/clock';
import type { CategoryOption } from '../draft';
import { useRequestAvailableStationQuery, useRequestBookableCategoriesQuery } from '../service';
import { useBookingRequest } from '../state';
import {
  type RequirementArgs,
  useRequestBranchRequirementsQuery,
  useRequestVehicleCategoriesQuery,
  useRequestVehicleCategoryRequirementsQuery,
} from '../vehicle-service';
import { categoryIdsOf, listCategories } from './category-list';
import { useTripTypeAvailability } from './trip-types';

/**
 * The period that counts: the chosen times, else what the rider can choose from. It is taken once for each change
 * of the draft.
 */
function useWindow() {
  const { branchId, endBranchId, startTime, endTime, startStation } = useBookingRequest().state;
  const timeZoneId = startStation?.timeZoneId;
  const maxDateRange = useMaxDateRange();
  return useMemo(
    () => ({
      branchId,
      endStationId: endBranchId,
      startTime: (startTime ?? new Date(now())).toISOString(),
      endTime: (endTime ?? endOfSearch(maxDateRange, timeZoneId)).toISOString(),
      timeZoneId,
    }),
    [branchId, endBranchId, startTime, endTime, timeZoneId, maxDateRange],
  );
}

function useFailureReport(error: unknown, query: string, tag = query) {
  useEffect(() => {
    captureException(error, `[useVehicleCategories] ${query} query failed`, {
      title: 'VehicleCategoriesQueryError',
      fingerprint: ['vehicle-categories-query', tag],
    });
  }, [error, query, tag]);
}

/** What the rider can book at the chosen station, and what a tap on each does. */
export function useVehicleCategories({ onOpenDateTime }: { onOpenDateTime(): void }) {
  const { track } = useAnalytics();
  const { state, setVehicleCategory } = useBookingRequest();
  const { branchId, startTime, endTime, userGroupCode, rentalType, editMode, originalPricingArgs } = state;
  const { guardTripTypeSelected } = useTripTypeAvailability();
  const navigation = useAppNavigation();

  const isExtension = editMode === 'extend';
  const hasRequiredParams = typeof branchId === 'number' && !Number.isNaN(branchId);
  const isAsking = hasRequiredParams && !isExtension;
  const excludeBookingId = editMode && state.bookingId;
  const window = useWindow();

  const requests = useBookingRequestEnabled(branchId as number);
  const described = useRequestVehicleCategoriesQuery();
  const availability = useRequestAvailableStationQuery(
    isAsking
      ? { ...window, dateFilterType: startTime && endTime ? 'SPECIFIC' : 'FLEXIBLE', excludeBookingId }
      : skipToken,
  );
  const bookable = useRequestBookableCategoriesQuery(
    isAsking && requests.enabled
      ? { branchId, startTime: window.startTime, endTime: window.endTime, excludeBookingId }
      : skipToken,
  );

  const sources = useMemo(
    () => ({
      bookable: requests.enabled ? bookable.currentData : undefined,
      available: availability.currentData?.availableCategories,
      described: described.data,
    }),
    [requests.enabled, bookable.currentData, availability.currentData, described.data],
  );

  // The requirements are asked for once all categories are known: a shorter list in between would ask for each of
  // its categories twice.
  const isKnown = ({ currentData, isError }: { currentData?: unknown; isError: boolean }) =>
    currentData !== undefined || isError;
  const isListKnown =
    isKnown(availability) && !requests.isLoading && (!requests.enabled || isKnown(bookable));
  const requestArgs = useMemo((): RequirementArgs | undefined => {
    if (!hasRequiredParams || !rentalType) return undefined;
    return {
      branchId,
      vehicleCategoryIds: categoryIdsOf(sources),
      bookingStartTime: window.startTime,
      bookingEndTime: window.endTime,
      ...(userGroupCode && { userGroupCode }),
    };
  }, [hasRequiredParams, branchId, rentalType, sources, window, userGroupCode]);
  const hasCategories = categoryIdsOf(sources).length > 0;
  const requirements = useRequestVehicleCategoryRequirementsQuery(
    isAsking && isListKnown && requestArgs && hasCategories ? requestArgs : skipToken,
  );

  // A station that lists nothing may do so because of the terms.
  const isStationAnswered = Boolean(availability.currentData) || availability.isError;
  const isUnlisted = isAsking && isListKnown && isStationAnswered && !hasCategories;
  const ofBranch = useRequestBranchRequirementsQuery(isUnlisted ? { branchId } : skipToken);

  useFailureReport(bookable.error, 'bookable-categories');
  useFailureReport(described.error, 'vehicle-categories');
  useFailureReport(requirements.error, 'vehicle-category-requirements', 'category-requirements');
  useFailureReport(ofBranch.error, 'branch-requirements');

  const bookedCategoryId = originalPricingArgs?.vehicleCategoryId;
  const options = useMemo(
    () =>
      isExtension
        ? resolveBookedCategoryOption(described.data, bookedCategoryId)
        : listCategories(sources, requirements.data),
    [isExtension, described.data, bookedCategoryId, sources, requirements.data],
  );

  const choose = (option: CategoryOption) => {
    if (!guardTripTypeSelected()) return;
    const event = { vehicleCategoryId: option.id, vehicleCategoryName: option.name, flow: 'new' } as const;
    if (option.requirements.some(({ fulfilled }) => !fulfilled)) {
      track(AnalyticsEvent.ActionNeededTapped, event);
      navigation.navigate('MissingRequirementsScreen', { vehicleCategoryId: option.id, requestArgs });
      return;
    }
    track(AnalyticsEvent.VehicleSelected, event);
    setVehicleCategory(option);
    if (startTime && endTime) navigation.navigate('BookingSummaryScreen');
    else onOpenDateTime();
  };
  const latest = useRef(choose);
  useEffect(() => {
    latest.current = choose;
  });
  const vehicleCategories = useMemo(
    () =>
      isExtension
        ? options
        : options.map((option): CategoryOption => {
            const choosable = { ...option, onPress: () => latest.current(choosable) };
            return choosable;
          }),
    [isExtension, options],
  );

  // Another time has another price, also for the category that is chosen already.
  const chosen = state.vehicleCategory;
  useEffect(() => {
    const newer = vehicleCategories.find(({ id }) => id === chosen?.id);
    if (!newer || !chosen) return;
    const { grossPrice, netPrice } = newer.pricing;
    if (grossPrice !== chosen.pricing.grossPrice || netPrice !== chosen.pricing.netPrice) {
      setVehicleCategory(newer);
    }
  }, [vehicleCategories, chosen, setVehicleCategory]);

  const allCategoriesRequireRequest = useMemo(() => {
    if (!requests.enabled || editMode || !startTime || !endTime || !options.length) return false;
    return options.every(({ availableTimeSlots }) =>
      windowRequiresBookingRequest(availableTimeSlots, startTime, endTime),
    );
  }, [requests.enabled, editMode, startTime, endTime, options]);

  const unmetTermsRequirement = findUnmetTermsRequirement(
    // The requirements come in the order of their ids, which are the record's keys.
    isUnlisted ? ofBranch.currentData : Object.values(requirements.currentData ?? {}).flat(),
  );

  const failed = [availability, bookable, described, requirements].filter(({ isError }) => isError);
  return {
    vehicleCategories,
    hasRequiredParams,
    station: availability.currentData?.branch,
    isLoading:
      [availability, bookable, requirements, ofBranch].some(({ isFetching }) => isFetching) ||
      described.isLoading,
    isResolvingCategories: requests.isLoading,
    isError: failed.length > 0,
    refetch() {
      for (const list of failed) void list.refetch();
    },
    unmetTermsRequirement,
    refetchRequirements: () => (isUnlisted ? ofBranch : requirements).refetch(),
    allCategoriesRequireRequest,
    bookingRequestEnabled: requests.enabled,
  };
}
