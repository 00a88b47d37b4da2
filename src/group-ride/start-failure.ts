import type { ApiError } from '#/foundation/failure';
import { shouldShowGeneralErrorMessage } from '#/foundation/failure/error-alert';

/** Whether the rider has read already why a vehicle didn't start. */
export function classifyGroupStartError(error: unknown): { kind: 'shownElsewhere' | 'notShown' } {
  if (typeof error !== 'object' || error === null) return { kind: 'notShown' };
  const { status, data } = error as { status?: number | null; data?: ApiError };
  const { errorCode, errorMessage, userMessage } = data ?? {};
  const isShown =
    shouldShowGeneralErrorMessage({ status: String(status), errorCode, errorMessage, userMessage }) ||
    Boolean(userMessage || errorMessage);
  return { kind: isShown ? 'shownElsewhere' : 'notShown' };
}
