import { TERMS_REQUIREMENT_CODES } from '#/backend/queries';
import { toMillis } from '#/foundation/dates/zones';
import type { RentalRequirement, VehicleCategory } from '#/foundation/records';
import type { CategoryOption } from './draft';
import type { CategoryAvailability } from './service';
import { minuteOf, type TimeSlot } from './time-slots';

/** What the lists know of one kind of vehicle, laid over each other. */
export type CategoryRecord = Partial<Omit<CategoryAvailability, 'id'>> & { id?: number; categoryId?: number };

export function generateVehicleCategory(
  category: CategoryRecord,
  requirements: RentalRequirement[] = [],
): CategoryOption {
  const { appProperties, pricing } = category;
  const { rate, unit } = pricing?.distancePrice ?? {};
  return {
    // Some categories are only known from the list of bookable ones.
    id: (category.id ?? category.categoryId) as number,
    name: appProperties?.name ?? category.name ?? '',
    image: appProperties?.image,
    description: category.description,
    pricing: {
      currency: pricing?.currency ?? category.currency,
      grossPrice: category.grossPrice,
      netPrice: category.netPrice,
      includedDistance: rate?.included,
      rate: rate?.rate,
      distanceUnit: unit,
    },
    availableTimeSlots: category.availableTimeSlots ?? [],
    requirements,
  };
}

/** The only vehicle that an extension offers: the one that was booked. */
export const resolveBookedCategoryOption = (categories: VehicleCategory[] = [], bookedId?: number) =>
  categories
    .filter(({ id }) => bookedId !== undefined && id === bookedId)
    .slice(0, 1)
    .map((category) => generateVehicleCategory(category as CategoryRecord));

export const findUnmetTermsRequirement = (requirements: RentalRequirement[] = []) =>
  requirements.find(
    ({ fulfilled, rentalRequirement }) => !fulfilled && TERMS_REQUIREMENT_CODES.includes(rentalRequirement),
  )?.rentalRequirement;

/** Whether the operator has to decide, because no vehicle is free for the whole time. */
export const windowRequiresBookingRequest = (slots: TimeSlot[] | undefined, start: Date, end: Date) =>
  !slots?.some((slot) => minuteOf(toMillis(slot.startTime)) <= +start && toMillis(slot.endTime) >= +end);
