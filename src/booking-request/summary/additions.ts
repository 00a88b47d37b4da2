import { skipToken } from '@reduxjs/toolkit/query';
import { useEffect, useMemo } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useExplained } from '#/foundation/failure/use-explained';
import type { BookingRequestDraft } from '../draft';
import { useBookingRequest } from '../state';
import {
  type AdditionPrice,
  useRequestVehicleAdditionsQuery,
  type VehicleAddition,
} from '../vehicle-service';

/** The additions that are chosen once those on offer are known. */
export function chooseOffered(draft: BookingRequestDraft, offered: VehicleAddition[]) {
  const { additions = [], pendingAdditionCodes = [], editMode, originalPricingArgs, vehicleCategory } = draft;
  const isOffered = (code: string) => offered.some((one) => one.code === code);
  const isBookedVehicle = Boolean(editMode) && originalPricingArgs?.vehicleCategoryId === vehicleCategory?.id;
  // Another vehicle may come without some of the additions. They would be booked and paid with no row to remove
  // them.
  const kept = editMode && !isBookedVehicle ? additions.filter(({ code }) => isOffered(code)) : additions;
  const added = offered.filter(
    ({ id, entitled, code }) =>
      (entitled || pendingAdditionCodes.includes(code)) && !kept.some((one) => one.id === id),
  );
  // Additions that the operator has added itself are on no list, and still belong to the booking.
  const unlisted = isBookedVehicle ? pendingAdditionCodes.filter((code) => !isOffered(code)) : [];
  return {
    additions: [...kept, ...added],
    pendingAdditionCodes: unlisted.length ? unlisted : undefined,
  };
}

/** The price of an addition: its estimate, else the first price that isn't nothing. */
export function priceOfAddition({ pricingInformation }: VehicleAddition): AdditionPrice | undefined {
  const { estimation, ...others } = pricingInformation ?? {};
  return [estimation, ...Object.values(others)].find((price) => (price?.gross ?? 0) > 0) ?? undefined;
}

/** The additions that can be booked with the vehicle. The rider's own come first. */
export function useAdditions() {
  const { track } = useAnalytics();
  const { state, patch, setAdditions } = useBookingRequest();
  const {
    vehicleCategory,
    startStation,
    startTime,
    endTime,
    userGroupCode,
    editMode,
    additions = [],
  } = state;
  const branchId = startStation?.id ?? state.branchId;
  const { currentData: offered, error } = useRequestVehicleAdditionsQuery(
    branchId && startTime && endTime && vehicleCategory
      ? {
          vehicleCategoryId: String(vehicleCategory.id),
          bookingStartTime: startTime.toISOString(),
          bookingEndTime: endTime.toISOString(),
          ...(userGroupCode && { userGroupCode }),
          branchId: String(branchId),
        }
      : skipToken,
  );
  useExplained(error);

  useEffect(() => {
    if (offered) patch(chooseOffered(state, offered));
  }, [offered]);

  const toggle = (id: number) => {
    if (editMode === 'extend') return;
    const addition = offered?.find((one) => one.id === id);
    const isChosen = additions.some((one) => one.id === id);
    if (addition) {
      track(AnalyticsEvent.AdditionToggled, {
        additionCode: addition.code,
        additionName: addition.name,
        selected: !isChosen,
        flow: 'new',
      });
    }
    if (isChosen) setAdditions(additions.filter((one) => one.id !== id));
    else if (addition) setAdditions([...additions, addition]);
  };

  const listed = useMemo(
    () => [...(offered ?? [])].sort((a, b) => Number(b.entitled ?? false) - Number(a.entitled ?? false)),
    [offered],
  );
  return { listed, toggle, isChosen: (id: number) => additions.some((one) => one.id === id) };
}
