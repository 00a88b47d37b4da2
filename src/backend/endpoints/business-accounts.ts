import type { BusinessGroup, BusinessJoinRequest } from '#/foundation/records';
import { Network, repeated, silently } from '../network';
import { path } from '../network/path';
import type { Fields, Id } from './types';

export const getBusinessAccountsApi = () =>
  Network.get<BusinessGroup[]>('/groups-management', undefined, repeated);
export const createBusinessAccountApi = (account: Fields & { email: string }) =>
  Network.post<BusinessGroup>('/groups-management', account, silently);
export const deleteBusinessAccountApi = ({ id }: { id: Id }) =>
  Network.delete<Fields>(path`/groups-management/${id}`, undefined, silently);
export const getBusinessGroupRequestsApi = ({ id }: { id: Id }) =>
  Network.get<BusinessJoinRequest[]>(path`/groups-management/${id}/requests`, undefined, repeated);
export const updateBusinessRequestStateApi = ({ groupId, requestId, state }: RequestDecision) =>
  Network.patch<Fields>(path`/groups-management/${groupId}/requests/${requestId}`, { state });
export const getBusinessMembershipsApi = () => Network.get<BusinessGroup[]>('/groups', undefined, repeated);
export const getBusinessRequestsApi = () =>
  Network.get<BusinessJoinRequest[]>('/groups/requests', undefined, repeated);
export const joinBusinessApi = ({ code }: { code: string }) =>
  Network.post<Fields>(path`/groups/${code}/join`);
export const leaveBusinessApi = ({ code }: { code: string }) =>
  Network.post<Fields>(path`/groups/${code}/leave`);

interface RequestDecision {
  groupId: Id;
  requestId: Id;
  state: 'APPROVED' | 'REJECTED';
}
