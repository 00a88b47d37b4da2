import { skipToken } from '@reduxjs/toolkit/query';
import { useMemo } from 'react';
import { ownOf, useGetRentalAdditionsQuery, useSelectedVehicle } from '#/backend/queries';
import { INSURANCE } from '#/foundation/constants';
import type { PriceAmount, RentalAddition } from '#/foundation/records';

export const filterInsuranceAdditions = (additions?: RentalAddition[]) =>
  (additions ?? []).filter(({ code, isInternal }) => !isInternal && code.startsWith(INSURANCE));

/** The codes of a held vehicle's extras after the rider switched protection on or off. */
export function toggleInsuranceAddition(codes: string[] | undefined, isOn: boolean) {
  const others = (codes ?? []).filter((code) => code !== INSURANCE);
  return isOn ? [...others, INSURANCE] : others;
}

const phases = ['unlock', 'driving', 'drivingPerKilometer', 'parking'] as const;
export type InsurancePhase = (typeof phases)[number];
type PhasePrice = PriceAmount & { timeUnit?: string };

/** What protection costs in each phase of a ride; phases that cost nothing are left out. */
export function collectInsurancePricePhases(
  addition: RentalAddition,
  getPrice: (price?: PriceAmount | null) => number,
) {
  const prices = (addition.pricingInformation ?? {}) as Partial<Record<InsurancePhase, PhasePrice>>;
  return phases
    .map((phase) => ({
      phase,
      amount: getPrice(prices[phase]),
      timeUnit: prices[phase]?.timeUnit ?? null,
    }))
    .filter(({ amount }) => amount > 0);
}

/** The extras that the operator offers with this vehicle. */
export function useRentalAdditions(vehicleId?: number | null) {
  const { data: vehicle } = useSelectedVehicle(vehicleId);
  const { branchId, categoryId: vehicleCategoryId } = vehicle ?? {};
  const kind = branchId && vehicleCategoryId ? { branchId, vehicleCategoryId } : skipToken;
  const { data: additions, isError } = useGetRentalAdditionsQuery(kind, { selectFromResult: ownOf });
  const isLoading = kind !== skipToken && !additions && !isError;
  const insuranceAdditions = useMemo(() => filterInsuranceAdditions(additions), [additions]);
  return { additions, isLoading, insuranceAdditions };
}
