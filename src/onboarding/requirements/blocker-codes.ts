import type { RentalRequirement } from '#/foundation/records';

/** What keeps the rider from renting, each thing once. */
export const toBlockerCodes = (requirements?: Partial<RentalRequirement>[] | null) => [
  ...new Set((requirements ?? []).flatMap(({ rentalRequirement }) => rentalRequirement || [])),
];
