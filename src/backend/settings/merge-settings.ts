import type { SettingEntry } from '#/foundation/records';
import { defaultSettings, type TenantSettings } from './default-settings';

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Lays a change over a value. Lists are taken whole, records member by member, and null overwrites. */
function overlay(base: unknown, change: unknown): unknown {
  if (!isRecord(change)) return change;
  const merged: Record<string, unknown> = isRecord(base) ? { ...base } : {};
  for (const [member, value] of Object.entries(change)) {
    if (value !== undefined) merged[member] = overlay(merged[member], value);
  }
  return merged;
}

/**
 * Lays the operator's answer over the built-in settings. Operators send only what differs, so whatever the
 * answer lacks is back at its built-in value: a switch that the operator withdraws must not stay on.
 */
export function mergeSettings(entries: SettingEntry[]): TenantSettings {
  const defaults = new Map<string, unknown>(Object.entries(defaultSettings()));
  const merged = new Map(defaults);
  for (const { key, value } of entries) {
    // Every setting is a record; anything else in its place is left out.
    if (isRecord(value)) merged.set(key, overlay(defaults.get(key), value));
  }
  return Object.fromEntries(merged) as unknown as TenantSettings;
}
