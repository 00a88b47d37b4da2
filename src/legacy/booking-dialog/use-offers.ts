import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { getFilterIdsForQueryString } from '#/backend/network';
import { getAvailableCategories, setDisabledNextButton } from '#/bookings/actions';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { AvailableCategory } from '#/foundation/records';
import { type AppDispatch, getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { isEmpty } from '#/foundation/values';
import { getRentalRequirements } from '#/rental/actions';
import { buildNoVehiclesAvailableParams } from './flow';

const flow = 'legacy';
type Track = ReturnType<typeof useAnalytics>['track'];
export const toUtc = (time?: string) => (time ? new Date(time).toISOString() : '');

function ask(dispatch: AppDispatch) {
  const { selectedBranch, bookingData, customLocationCoords, bookingFilters } = getState().map;
  const [lng, lat] = customLocationCoords;
  dispatch(
    getAvailableCategories({
      branchId: selectedBranch.id || bookingData.branchId || undefined,
      endBranchId: bookingData.endBranchId || undefined,
      endTime: toUtc(bookingData.endTime),
      startTime: toUtc(bookingData.startTime),
      ...(lng !== null && lat !== null && { lng, lat }),
      excludeBookingId: bookingData.editedBooking?.id,
      ...getFilterIdsForQueryString(bookingFilters.additionalFilters ?? []),
    }),
  );
}

/** What other stations offer only counts where this one lacks it. */
export function shownOffers(entries: AvailableCategory[], wantedCategoryId?: number) {
  if (wantedCategoryId) return entries.filter(({ categoryId }) => categoryId === wantedCategoryId);
  const here = new Set(entries.filter(({ alternative }) => !alternative).map(({ categoryId }) => categoryId));
  return entries.filter(({ alternative, categoryId }) => !alternative || !here.has(categoryId));
}

function askForRequirements(dispatch: AppDispatch, entries: AvailableCategory[]) {
  const { startTime, endTime, userGroupCode } = getState().map.bookingData;
  for (const { branchId, categoryId } of entries) {
    if (!branchId || !categoryId) continue;
    dispatch(
      getRentalRequirements(
        branchId,
        categoryId,
        toUtc(startTime),
        toUtc(endTime),
        userGroupCode || undefined,
      ),
    );
  }
}

function report(track: Track, shown: AvailableCategory[]) {
  const { selectedBranch, bookingData } = getState().map;
  if (shown.length) track(AnalyticsEvent.AvailableVehiclesShown, { count: shown.length, flow });
  if (bookingData.editedBooking) return;
  const params = buildNoVehiclesAvailableParams(shown, {
    stationId: Number(selectedBranch.id || bookingData.branchId) || undefined,
    stationName: selectedBranch.name,
    startTime: bookingData.startTime,
    endTime: bookingData.endTime,
  });
  if (params) track(AnalyticsEvent.BookingNoVehiclesAvailable, params);
}

/** The vehicles for the rider's period. They are asked for once a visit; an older answer is never shown. */
export function useOffers() {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const { categories, inProgress, errors } = useAppSelector(({ bookings }) => bookings.availableCategories);
  const wantedCategoryId = useAppSelector(({ map }) => map.bookingData.vehicleCategoryId);
  const [isAsked, setIsAsked] = useState(false);
  const isLoading = !isAsked || inProgress;
  const isError = !isLoading && !isEmpty(errors);
  const offers = isLoading || isError ? [] : shownOffers(categories, wantedCategoryId);

  useEffect(() => {
    ask(dispatch);
    setIsAsked(true);
    dispatch(setDisabledNextButton(true));
    return () => void dispatch(setDisabledNextButton(false));
  }, []);
  const isReported = useRef(false);
  // This runs before anything is drawn: the cards wait for what the rider still has to do.
  useLayoutEffect(() => {
    if (isLoading || isError || isReported.current) return;
    isReported.current = true;
    askForRequirements(dispatch, categories);
    report(track, offers);
  }, [isLoading, isError]);
  return { offers, isLoading, isError, reload: () => ask(dispatch) };
}
