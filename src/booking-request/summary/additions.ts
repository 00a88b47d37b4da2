import { skipToken } from '@reduxjs/toolkit/query';
import { useEffect, useMemo } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useExplained } from '#/foundation/failure/use-explained';
import { type BookingRequestDraft, wantedAdditionCodesOf } from '../draft';
import { useBookingRequest } from '../state';
import {
  type AdditionPrice,
  useRequestVehicleAdditionsQuery,
  type VehicleAddition,
} from '../vehicle-service';

/** The additions that are chosen once those on offer are known. */
export function chooseOffered(draft: BookingRequestDraft, offered: VehicleAddition[]) {
  const { additions = [], originalPricingArgs: booked, vehicleCategory } = draft;
  const wanted = wantedAdditionCodesOf(draft);
  // What is no longer on offer, or was added by the operator itself, still belongs to the booking. Anything else
  // would be refused with no row to remove it.
  const own = booked?.vehicleCategoryId === vehicleCategory?.id ? (booked?.additions ?? []) : [];
  const unlisted = own.filter((code) => wanted.includes(code) && !offered.some((one) => one.code === code));
  const isChosen = ({ code, entitled }: VehicleAddition) => entitled || wanted.includes(code);
  // The offer tells what an addition costs now. The rider's order stays.
  const chosen = [...additions, ...offered].flatMap(({ id }) => offered.find((one) => one.id === id) ?? []);
  return {
    additions: [...new Set(chosen)].filter(isChosen),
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
