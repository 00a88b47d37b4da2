import type { BusinessGroup } from '#/foundation/records';
import { baseApi, withBasePath } from './base';

export const GroupsService = baseApi.injectEndpoints({
  endpoints: (build) =>
    withBasePath('/groups', {
      /** The companies at whose expense the rider may ride. */
      getGroupMemberships: build.query<BusinessGroup[], void>({ query: () => ({ isList: 'with ids' }) }),
    }),
});

export const { useGetGroupMembershipsQuery } = GroupsService;
