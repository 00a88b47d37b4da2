import type { RentalRequestPayload, RideFeedback } from '#/foundation/actions/map';
import type { Rental, RentalAddition, RentalOperation, RentalRequirement } from '#/foundation/records';
import { Network, type RequestOptions, silently, unasked } from '../network';
import { path, type QueryParameters } from '../network/path';
import type { Fields, Id } from './types';

interface OperationRequest extends Fields {
  rentalId: Id;
  state: RentalOperation;
}

/** Whether a ride may end here and now, and what that costs. */
export interface EndRentalCheck {
  requirements?: {
    fulfilled?: boolean;
    failedRequirements?: { message?: string; [member: string]: unknown }[];
  };
  surcharges?: { value: number; [member: string]: unknown }[];
  [member: string]: unknown;
}

export const createReservationApi = (request: RentalRequestPayload) =>
  Network.post<Rental>('/rentals', request, silently);
export const cancelReservationApi = (rentalId: Id) =>
  Network.delete<Rental>(path`/rentals/${rentalId}`, undefined, silently);
export const rentalOperationApi = ({ rentalId, state, ...details }: OperationRequest) =>
  Network.post<Rental>(path`/rentals/${rentalId}/operation`, { operationType: state, ...details }, silently);
export const updateRentalApi = (
  { rentalId, additions }: { rentalId: Id; additions: string[] },
  options?: RequestOptions,
) => Network.patch<Rental>(path`/rentals/${rentalId}`, { additions }, options);
export const getRentalByIdApi = ({ rentalId }: { rentalId: Id }) =>
  Network.get<Rental>(path`/rentals/${rentalId}`, undefined, unasked);
/** The ride for a rider who asked to see it, and so hears of a failure. */
export const endRentalHistoryApi = ({ rentalId }: { rentalId: Id }) =>
  Network.get<Rental>(path`/rentals/${rentalId}`);
/** The running rides and the reservations, in one list. */
export const getActiveRentalApi = () =>
  Network.get<Rental[]>('/rentals?state=ACTIVE&state=RESERVATION', undefined, unasked);
export const getRentalsApi = (query: QueryParameters) => Network.get<Rental[]>('/rentals', query);
export const getRentalRequirementsApi = (query: QueryParameters) =>
  Network.get<RentalRequirement[]>('/rentals/requirements', query);
export const endRentalRequirementsApi = ({ rentalId }: { rentalId: Id }) =>
  Network.post<EndRentalCheck>(path`/rentals/${rentalId}/check/end`, undefined, silently);
export const getRentalAdditionsApi = (query?: QueryParameters) =>
  Network.get<RentalAddition[]>('/rentals/additions', query, unasked);
export const buyReservationTimeApi = (
  { rentalId, time }: { rentalId: Id; time: number },
  options: RequestOptions = silently,
) => Network.post<Rental>(path`/rentals/${rentalId}/buy-reservation?minutes=${time}`, undefined, options);
export const postRentalFilesApi = (
  { rentalId, fileIds }: { rentalId: Id; fileIds: Id[] },
  options?: RequestOptions,
) => Network.post(path`/rentals/${rentalId}/files`, fileIds, options);
export const submitFeedbackApi = ({ rentalId, rating, ratingDescription }: RideFeedback) =>
  Network.post(path`/rentals/${rentalId}/feedback`, { rating, ratingDescription });
