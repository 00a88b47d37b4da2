/*
 * Sends the requests about business groups from two sides. Under /groups-management groups are
 * listed, created and deleted and requests to join are decided; under /groups riders see their
 * memberships and requests, join and leave. The lists are read with repeated, while calls that
 * change something leave the options to the caller.
 */
import type { BusinessGroup, BusinessJoinRequest } from '#/foundation/records';
import { Network, type RequestOptions, repeated } from '../network';
import { path } from '../network/path';
import type { Fields, Id } from './types';

export const getBusinessAccountsApi = () =>
  Network.get<BusinessGroup[]>('/groups-management', undefined, repeated);
export const createBusinessAccountApi = (account: Fields & { email: string }, options?: RequestOptions) =>
  Network.post<BusinessGroup>('/groups-management', account, options);
export const deleteBusinessAccountApi = ({ id }: { id: Id }, options?: RequestOptions) =>
  Network.delete<Fields>(path`/groups-management/${id}`, undefined, options);
export const getBusinessGroupRequestsApi = ({ id }: { id: Id }) =>
  Network.get<BusinessJoinRequest[]>(path`/groups-management/${id}/requests`, undefined, repeated);
/**
 * Only the state goes into the body; both ids go into the address. Approving request 9 of group 4
 * patches /groups-management/4/requests/9 with the state APPROVED.
 */
export const updateBusinessRequestStateApi = (
  { groupId, requestId, state }: RequestDecision,
  options?: RequestOptions,
) => Network.patch<Fields>(path`/groups-management/${groupId}/requests/${requestId}`, { state }, options);
export const getBusinessMembershipsApi = () => Network.get<BusinessGroup[]>('/groups', undefined, repeated);
export const getBusinessRequestsApi = () =>
  Network.get<BusinessJoinRequest[]>('/groups/requests', undefined, repeated);
/**
 * A group is addressed by its code here, not by its id.
 */
export const joinBusinessApi = ({ code }: { code: string }, options?: RequestOptions) =>
  Network.post<Fields>(path`/groups/${code}/join`, undefined, options);
export const leaveBusinessApi = ({ code }: { code: string }, options?: RequestOptions) =>
  Network.post<Fields>(path`/groups/${code}/leave`, undefined, options);

interface RequestDecision {
  groupId: Id;
  requestId: Id;
  state: 'APPROVED' | 'REJECTED';
}
