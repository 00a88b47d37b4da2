import { baseApi, VehicleCacheTags } from '#/backend/queries';
import { captureException } from '#/foundation/crash-reports';
import type { RentalRequirement, VehicleCategory } from '#/foundation/records';

export interface RequirementArgs {
  branchId: number;
  /** UTC texts. */
  bookingStartTime: string;
  bookingEndTime: string;
  vehicleCategoryIds: number[];
  userGroupCode?: string;
}
export type RequirementsByCategory = Record<number, RentalRequirement[]>;

export interface AdditionPrice {
  gross?: number;
  net?: number;
  /** Such as "DAYS". */
  timeUnit?: string;
}

/** What can be booked with a vehicle, such as insurance. */
export interface VehicleAddition {
  id: number;
  code: string;
  name: string;
  description?: string;
  /** The rider has this addition already, and so pays nothing for it. */
  entitled?: boolean;
  isInternal?: boolean;
  /** The prices by kind; "estimation" says most. */
  pricingInformation?: Record<string, AdditionPrice | null | undefined>;
}

export interface AdditionArgs {
  vehicleCategoryId?: string;
  bookingStartTime?: string;
  bookingEndTime?: string;
  userGroupCode?: string;
  branchId?: string;
}

const { VEHICLE_CATEGORIES, VEHICLE_ADDITIONS, VEHICLE_ATTRIBUTES } = VehicleCacheTags;
const REQUIREMENTS = '/rentals/requirements';

export const VehicleService = baseApi
  .enhanceEndpoints({ addTagTypes: [VEHICLE_CATEGORIES, VEHICLE_ADDITIONS, VEHICLE_ATTRIBUTES] })
  .injectEndpoints({
    endpoints: (build) => ({
      requestVehicleCategories: build.query<VehicleCategory[], void>({
        query: () => ({ url: '/vehicles/categories', isList: true }),
        providesTags: [VEHICLE_CATEGORIES],
      }),
      /** What the rider still has to do for each kind of vehicle. If one answer fails, all do. */
      requestVehicleCategoryRequirements: build.query<RequirementsByCategory, RequirementArgs>({
        async queryFn({ vehicleCategoryIds = [], ...asked }, _api, _options, ask) {
          const { branchId, bookingStartTime, bookingEndTime, userGroupCode } = asked;
          const answers = await Promise.all(
            vehicleCategoryIds.map((vehicleCategoryId) => {
              const params = { branchId, vehicleCategoryId, bookingStartTime, bookingEndTime, userGroupCode };
              return ask({ url: REQUIREMENTS, requestParams: { params }, isList: true });
            }),
          );
          const error = answers.find((answer) => answer.error)?.error;
          if (error) {
            captureException(error, '[VehicleService] requestVehicleCategoryRequirements failed', {
              title: 'VehicleRequirementsError',
              fingerprint: ['vehicle-requirements'],
            });
            return { error };
          }
          const lists = answers.map(({ data }) => (data || []) as RentalRequirement[]);
          return { data: Object.fromEntries(vehicleCategoryIds.map((id, index) => [id, lists[index]])) };
        },
      }),
      /** What the rider still has to do for any vehicle of a station. */
      requestBranchRequirements: build.query<RentalRequirement[], { branchId: number }>({
        query: ({ branchId }) => ({
          url: REQUIREMENTS,
          requestParams: { params: { branchId } },
          isList: true,
        }),
      }),
      requestVehicleAdditions: build.query<VehicleAddition[], AdditionArgs>({
        query: (params) => ({
          url: '/rentals/additions',
          requestParams: { params: { ...params, includeEntitled: true } },
          isList: true,
        }),
        transformResponse: (additions?: VehicleAddition[]) =>
          (additions || []).filter(({ isInternal }) => !isInternal),
        providesTags: [VEHICLE_ADDITIONS],
      }),
    }),
  });

/** Has the summary ask again what can be booked with the vehicle. */
export const refreshAdditions = () => VehicleService.util.invalidateTags([VEHICLE_ADDITIONS]);

export const {
  useRequestVehicleCategoriesQuery,
  useRequestVehicleCategoryRequirementsQuery,
  useRequestBranchRequirementsQuery,
  useRequestVehicleAdditionsQuery,
} = VehicleService;
