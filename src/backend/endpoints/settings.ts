import type { CustomTutorial, SettingEntry, Terms } from '#/foundation/records';
import { Network, unasked } from '../network';
import { getQueryString, path, type QueryParameters } from '../network/path';
import { settingKeys } from '../settings/setting-keys';
import type { Id } from './types';

export interface StationSetting extends SettingEntry {
  /** The stations for which the setting holds; all of them when there are none here. */
  branchIds?: number[];
}

/**
 * The operator's settings. The caller asks several times, and has its own word for riders when none of the
 * attempts helps.
 */
export const getAppSettingsByKeyApi = () =>
  Network.restClient<SettingEntry[]>(
    `/settings?branchIds=&keys=${settingKeys}`,
    'get',
    undefined,
    undefined,
    { silentErrors: true, keepsNulls: true },
  );
/** Settings of single stations, beside those that hold for all. */
export function getAppSettingsApi({ branchIds = [], keys = [] }: { branchIds?: Id | Id[]; keys?: string[] }) {
  const list = (values: Id | Id[]) => [values].flat().join(',') || undefined;
  const query = getQueryString({ branchIds: list(branchIds), keys: list(keys) });
  return Network.get<StationSetting[]>(query ? `/settings?${query}` : '/settings');
}
export const getLocalisationApi = (locale: string) =>
  Network.get<Record<string, { value: string }>>(
    path`/resources/messages?locale=${locale}`,
    undefined,
    unasked,
  );
export const getTutorialsApi = () => Network.get<CustomTutorial[]>('/tutorials', undefined, unasked);
export const getTermsAndConditionsApi = (query: QueryParameters) =>
  Network.get<Terms>('/termsandconditions', query);
export const getTermsAndConditionsByVehicleApi = getTermsAndConditionsApi;
/** Terms that the rider may want to read later; nobody waits for them, so a failure stays quiet. */
export const getNearestTermsApi = (branchId: Id) =>
  Network.get<Terms>('/termsandconditions', { branchId }, unasked);
export const getTermsAndConditionsByVehicleCode = ({ vehicleCode }: { vehicleCode: string }) =>
  Network.get<Terms>(path`/termsandconditions?vehicleCode=${vehicleCode}`, undefined, unasked);
