/*
 * Reads branches, and the promotions and stations that belong to one, with GET requests. An id
 * that is part of the address goes through path, while one that filters a list is passed as a
 * query parameter.
 */
import type { Branch, GeoPoint, PromotionArea } from '#/foundation/records';
import { Network, repeated, unasked } from '../network';
import { path } from '../network/path';
import type { Fields, Id } from './types';

/** The branches around the rider. */
export interface BranchResolution {
  /** The branches, nearest first. */
  branches?: Branch[];
  firstBranchHomeBillableBranch?: boolean;
  /**
   * May be null or absent, so a caller needs a fallback for both.
   */
  mapPosition?: GeoPoint | null;
  /**
   * Further members may come along; being unknown, they need a check before use.
   */
  [member: string]: unknown;
}

export const getBranchApi = () => Network.get<Branch[]>('/branches', undefined, repeated);
export const getBranchResolverApi = () =>
  Network.get<BranchResolution>('/branches/resolve', undefined, unasked);
/** Where a trip that starts at this station may end. */
export const getIntersectableBranchesApi = (branchId: Id) =>
  Network.get<Branch[]>(path`/branches/${branchId}/intersectable`, undefined, unasked);
export const getPromotionBranchApi = ({ promotionBranchId }: { promotionBranchId: Id }) =>
  Network.get<PromotionArea[]>('/promotions', { branchId: promotionBranchId }, repeated);
export const getRewardStationsByBranchIdApi = ({ branchId }: { branchId: Id }) =>
  Network.get<Fields[]>('/stations', { branchId });
