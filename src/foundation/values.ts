type Loose = Record<string, unknown>;
const isRecord = (value: unknown): value is Loose => typeof value === 'object' && value !== null;

/**
 * What an operator sends beyond the members that the app knows of a record, or one whose name a setting tells. All
 * other members are read by their names, so that a misspelt one doesn't compile.
 */
export const extra = (record: object | null | undefined, name: string) => (record as Loose | null)?.[name];

export function deepEqual(a: unknown, b: unknown): boolean {
  if (a === b || !isRecord(a) || !isRecord(b)) return a === b;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => deepEqual(a[key], b[key]));
}

/** True for whatever has no members of its own: nothing, numbers, the empty text, list and record. */
export const isEmpty = (value: unknown) => Object.keys(value ?? {}).length === 0;

/** @public */
export const isDefine = Boolean;

/** Keeps the first record of the list for each value of the key. @public */
export function generateArrayWithUniqueObjectsByKey<Item>(list: Item[], key: keyof Item): Item[] {
  const seen = new Set<unknown>();
  return list.filter((item) => !seen.has(item[key]) && seen.add(item[key]));
}

/** Groups a list by what stands before the separator in its dates: with "T", times fall into days. @public */
export function getItemsListByDate<Item extends object>(
  items: Item[] | null | undefined,
  field: keyof Item,
  separator: string,
): Record<string, Item[]> {
  const groups = new Map<string, Item[]>();
  for (const item of items ?? []) {
    const text = String(item[field] ?? '');
    const name = text.slice(0, Math.max(0, text.indexOf(separator)));
    groups.set(name, [...(groups.get(name) ?? []), item]);
  }
  return Object.fromEntries(groups);
}

/** Reads a switch of the build: only "false", in any case, is false. @public */
export const parseEnvVariableToBool = (text: string) => text.toLowerCase() !== 'false';

export const delay = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

/** The answer, or a failure once it has taken too long. */
export function inTime<Answer>(answer: Promise<Answer>, limit: number, late: () => Error) {
  let timer: ReturnType<typeof setTimeout>;
  const end = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(late()), limit);
  });
  return Promise.race([answer, end]).finally(() => clearTimeout(timer));
}
