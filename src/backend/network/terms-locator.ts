import type { TermsRefusal } from '#/foundation/state/terms-refusal';
import { decodeQueryValue } from '#/foundation/urls';

export interface LocatedRequest {
  path: string;
  params?: Record<string, unknown>;
  body?: unknown;
}

/**
 * Finds the branch or vehicle whose terms the rider has to accept, from the request that was refused for
 * them; else it is the first branch of the list.
 */
export function getTermsLocator(
  request: LocatedRequest | null,
  fallbackBranchIds: unknown[],
): TermsRefusal['locator'] {
  return (request && locate(request)) ?? branchOf(fallbackBranchIds.map(toId).find(Boolean));
}

function locate({ path, params, body }: LocatedRequest): TermsRefusal['locator'] {
  const [place = '', ...query] = path.replace(/#.*$/, '').split('?');
  const code = place.match(/\/vehicles\/code\/([^/]+)/)?.[1];
  if (code) return { vehicleCode: decodeQueryValue(code) };
  const id = toId(place.match(/\/vehicles\/(\d+)(?:\/|$)/)?.[1]);
  if (id) return { vehicleId: id };

  const fields = { ...fieldsOf(query.join('?')), ...params, ...(isRecord(body) && body) };
  if (typeof fields.vehicleCode === 'string' && fields.vehicleCode.trim()) {
    return { vehicleCode: fields.vehicleCode };
  }
  const vehicleId = toId(fields.vehicleId);
  return vehicleId ? { vehicleId } : branchOf(toId(fields.branchId));
}

const branchOf = (branchId: number | undefined) => (branchId ? { branchId } : undefined);

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const fieldsOf = (query: string): Record<string, unknown> =>
  Object.fromEntries(
    query
      .split('&')
      .filter(Boolean)
      .map((piece) => {
        const [key = '', ...value] = piece.split('=');
        return [decodeQueryValue(key), decodeQueryValue(value.join('='))];
      }),
  );

/** An id above 0, also when it came as text. */
function toId(value: unknown): number | undefined {
  const id = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof id === 'number' && Number.isInteger(id) && id > 0 ? id : undefined;
}
