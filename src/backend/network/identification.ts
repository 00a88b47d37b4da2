import { AppsFlyerService } from '#/foundation/analytics/attribution';
import { ConsentService } from '#/foundation/analytics/consent';
import { getCustomerRuntimeVersion } from '#/foundation/device/app-version';
import { getDeviceName } from '#/foundation/device/device-name';
import { getState } from '#/foundation/store';
import { getLocaleActiveCode } from '#/foundation/texts/translations';
import { getDeviceInfo } from '#/platform/device';
import { checkPermission } from '#/platform/permissions';
import { userAgentHeader } from '#/platform/request-headers';

/** On every phone: operators tell the app by it, not the phone. */
const SYSTEM = 'Android';

/** The language is read once: it stays for the run of the app, as the app's own texts do. */
const language = getLocaleActiveCode();

export const nameProgram = (prefix = '') =>
  userAgentHeader(
    `${prefix}${getCustomerRuntimeVersion()};${SYSTEM}/${getDeviceInfo().osVersion};${getDeviceName()}`,
  );

/** What every request to the operator says about the app, the device and, if allowed, where the rider is. */
export async function identify(tenantUuid: string): Promise<Record<string, string>> {
  const [appsFlyerId, permission] = await Promise.all([getAppsFlyerId(), checkPermission('location')]);
  return {
    ...nameProgram(`${tenantUuid}/`),
    'Accept-Language': language,
    'Content-Type': 'application/json',
    OS: SYSTEM,
    'App-Version': getCustomerRuntimeVersion(),
    ...(appsFlyerId && { 'appsflyer-id': appsFlyerId }),
    ...(permission === 'granted' && { 'Device-Position': getState().map.setPosition.position }),
  };
}

/** The id of this installation, only for riders who allow attribution: it follows them beyond this app. */
async function getAppsFlyerId() {
  const isOn = getState().auth.settings['plugins.activated'].appsFlyer;
  return isOn && ConsentService.isAllowed('appsflyer') ? AppsFlyerService.getAppsFlyerUID() : null;
}
