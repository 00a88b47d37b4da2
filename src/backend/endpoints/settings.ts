import type { SettingEntry, Terms, Tutorial } from '#/foundation/records';
import { Network } from '../network';
import { path, type QueryParameters } from '../network/path';
import { settingKeys } from '../settings/setting-keys';

/** Tried several times, and the app has its own word for riders when none of them helps. */
export const getAppSettingsByKeyApi = () =>
  Network.restClient<SettingEntry[]>(
    `/settings?branchIds=&keys=${settingKeys}`,
    'get',
    undefined,
    undefined,
    { silentErrors: true },
  );
export const getLocalisationApi = (locale: string) =>
  Network.get<Record<string, { value: string }>>(path`/resources/messages?locale=${locale}`);
export const getTutorialsApi = () => Network.get<Tutorial[]>('/tutorials');
export const getTermsAndConditionsApi = (query: QueryParameters) =>
  Network.get<Terms>('/termsandconditions', query);
export const getTermsAndConditionsByVehicleApi = getTermsAndConditionsApi;
export const getTermsAndConditionsByVehicleCode = ({ vehicleCode }: { vehicleCode: string }) =>
  Network.get<Terms>(path`/termsandconditions?vehicleCode=${vehicleCode}`);
