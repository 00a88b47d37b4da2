import type { SettingEntry } from '#/foundation/records';
import { withoutNulls } from '#/foundation/without-nulls';
import type { TenantSettings } from './tenant-settings';

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The one list that differs from an empty one when it is null: the side menu has its usual divider then. */
const MENU = 'navigationElements';

/**
 * Lays a change over a value. Lists are taken whole, records member by member. Null empties a text, a list or another
 * value, but leaves a record as it is: every screen reads the built-in members of those without asking.
 */
function overlay(base: unknown, change: unknown): unknown {
  if (isRecord(base) && !isRecord(change)) return base;
  if (Array.isArray(base) && !Array.isArray(change)) return [];
  if (change === null && typeof base === 'string') return '';
  // What has no built-in value is absent.
  if (change === null) return base === undefined ? undefined : null;
  if (!isRecord(change)) return withoutNulls(change);
  const merged: Record<string, unknown> = isRecord(base) ? { ...base } : {};
  for (const [member, value] of Object.entries(change)) {
    const isKept = value === undefined || (value === null && member === MENU);
    const laid = isKept ? value : overlay(merged[member], value);
    // Operators name some members themselves, such as newsletters: one that is null isn't there at all.
    if (laid !== undefined) merged[member] = laid;
  }
  return merged;
}

/**
 * Lays the operator's answer over the built-in settings. Operators send only what differs, so whatever the
 * answer lacks is back at its built-in value: a switch that the operator withdraws must not stay on.
 */
export function mergeSettings(builtIn: TenantSettings, entries: SettingEntry[]): TenantSettings {
  const defaults = new Map<string, unknown>(Object.entries(builtIn));
  const merged = new Map(defaults);
  for (const entry of entries) {
    // Every setting is a record; anything else in its place is left out.
    if (isRecord(entry?.value)) merged.set(entry.key, overlay(defaults.get(entry.key), entry.value));
  }
  return Object.fromEntries(merged) as unknown as TenantSettings;
}
