import type { AttributeFilter } from '#/foundation/records';

export type QueryParameters = Record<string, unknown>;

/**
 * Encodes a value for a path. Encoding leaves dots alone, and a segment of one or two dots would climb to
 * another path; encoded twice it is a name that the backend doesn't know.
 */
const encodeValue = (value: string | number) =>
  encodeURIComponent(value).replace(/^\.{1,2}$/, (dots) => '%252E'.repeat(dots.length));

/**
 * Builds every path that holds a value: path`/vehicles/${id}/locate`. Codes and addresses are typed,
 * scanned or come with a link, and none of them may change where a request goes.
 */
export const path = (texts: TemplateStringsArray, ...values: (string | number)[]) =>
  texts.reduce((built, text, index) => `${built}${encodeValue(values[index - 1])}${text}`);

const pair = (key: string, value: unknown) =>
  `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`;

/** Writes a query. A list repeats its key, and a member without a value is left out. */
export const getQueryString = (parameters: QueryParameters) =>
  Object.entries(parameters)
    .filter(([, value]) => value !== undefined && value !== null)
    .flatMap(([key, value]) =>
      Array.isArray(value) ? value.map((item) => pair(key, item)) : pair(key, value),
    )
    .join('&');

/** The chosen vehicle attributes as query parameters; null when there is nothing to filter by. */
export function getFilterIdsForQueryString(filters: AttributeFilter[]): Record<string, string> | null {
  if (filters.length === 0) return null;
  const parameters: Record<string, string> = {};
  for (const { filterType, attributes } of filters) {
    const ids = attributes.filter(({ selected }) => selected).map(({ id }) => id);
    if (ids.length === 0) continue;
    const key = `vehicleAttributes[${filterType.toUpperCase()}]`;
    parameters[key] = (key in parameters ? [parameters[key], ...ids] : ids).join(',');
  }
  return parameters;
}
