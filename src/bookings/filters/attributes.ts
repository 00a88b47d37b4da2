import { baseApi, withBasePath } from '#/backend/queries';
import type { AttributeFilter } from '#/foundation/records';

export interface AttributeGroup extends AttributeFilter {
  id: number | string;
  name: string;
  order: number;
  /** How the attribute is chosen: "CHECKBOX" or "SWITCH". The app draws nothing for others. */
  selectionType: string;
}

/** The attributes by which vehicles can be chosen, such as a tow bar. */
export const VehicleAttributesService = baseApi.injectEndpoints({
  endpoints: (build) =>
    withBasePath('/vehicle-attributes', {
      getVehicleAttributeGroups: build.query<AttributeGroup[], void>({ query: () => ({ isList: true }) }),
    }),
});

export const { useGetVehicleAttributeGroupsQuery } = VehicleAttributesService;

/** Whether the tab for attributes is there. It is after a failure, too: only inside can the rider try again. */
export const shouldShowFiltersTab = (groups: readonly unknown[] | undefined, isError: boolean) =>
  isError || Boolean(groups?.length);

export const hasActiveFilter = (groups?: readonly Partial<AttributeFilter>[] | null) =>
  Boolean(groups?.some(({ attributes }) => attributes?.some(({ selected }) => selected)));

export const withSelectionFlags = (groups: readonly AttributeGroup[] = []) =>
  [...groups]
    .sort((one, other) => one.order - other.order)
    .map((group) => ({
      ...group,
      attributes: (group.attributes ?? []).map((attribute) => ({ ...attribute, selected: false })),
    }));

export const toggled = (
  groups: readonly AttributeGroup[],
  groupId: AttributeGroup['id'],
  attributeId: string | number,
) =>
  groups.map((group) =>
    group.id === groupId
      ? {
          ...group,
          attributes: group.attributes.map((one) =>
            one.id === attributeId ? { ...one, selected: !one.selected } : one,
          ),
        }
      : group,
  );
