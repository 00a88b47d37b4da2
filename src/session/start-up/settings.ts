import { call, delay, put, race, type SagaGenerator, select } from 'typed-redux-saga';
import { selectAllSettings, selectColorSettings, selectThemeDarkMode } from '#/backend/auth/selectors';
import { getAppSettingsByKeyApi } from '#/backend/endpoints';
import type { TenantSettings } from '#/backend/settings/default-settings';
import { applyColors } from '#/design/theming/apply-colors';
import {
  getAppSettingsByKeyFail,
  getAppSettingsByKeySuccess,
  setUpdateAppVersion,
} from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { captureException, captureMessage } from '#/foundation/crash-reports';
import { getCustomerRuntimeVersion } from '#/foundation/device/app-version';
import { compareVersion } from '#/foundation/device/versions';
import { toFailure } from '#/foundation/failure';
import type { SettingEntry } from '#/foundation/records';
import { getState, type RootState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { type AlertRequest, openAlert, showAlert } from '#/platform/alert';
import { restartApp } from '#/platform/app-state';
import { getDeviceInfo } from '#/platform/device';
import { openLink } from '#/platform/links';
import { selectAllRentals } from '#/rental/selectors';
import { markIncomplete } from './completeness';
import { getLocalisation$ } from './texts';

const ATTEMPTS = 3;
const PAUSE = 1000;
/**
 * Milliseconds for all attempts together to fetch the settings. An app that has those of an earlier start
 * needn't wait for a slow network; one that has none can't start without.
 */
const LIMIT = 15_000;
const FIRST_LIMIT = 45_000;
/** Milliseconds that the way to the store waits for words in the rider's language. */
const TEXTS_LIMIT = 3000;

const NO_BODY = 'Settings response null or undefined';
export const NO_SETTINGS = 'No settings available';

/** Whether the rider has to update the app first. A ride costs money until it is ended, so nothing stops them there. */
export function selectIsUpdateForced(state: RootState) {
  const { androidVersion } = selectAllSettings(state).minimumRequiredAppVersion;
  const isRiding = selectAllRentals(state).some((ride) => ride.state === 'ACTIVE');
  return !isRiding && compareVersion(androidVersion, getCustomerRuntimeVersion()) === 1;
}

export function* applyColorSettings$() {
  yield* put(setUpdateAppVersion(false));
  const colors = yield* select(selectColorSettings);
  const darkMode = yield* select(selectThemeDarkMode);
  try {
    yield* call(() => applyColors(colors, darkMode));
  } catch (error) {
    // A colour that can't be read costs the operator its paint, and no rider the app.
    captureException(error, colors, { title: 'ColorSettingsError', fingerprint: ['color-settings'] });
  }
}

/** Fetches the operator's settings into the store. Throws only when the app has never had any. */
export function* getAppSettingsByKey$() {
  let entries: SettingEntry[];
  try {
    entries = yield* call(fetchSettingsWithRetry$);
  } catch (error) {
    return yield* fallBackToCache$(error);
  }
  yield* put(getAppSettingsByKeySuccess(entries));
  if (!(yield* select(selectIsUpdateForced))) {
    takeAlertBack();
    return yield* applyColorSettings$();
  }
  yield* put(setUpdateAppVersion(true));
  yield* race({ texts: call(getLocalisation$), late: delay(TEXTS_LIMIT) });
  showUpdateAlert((yield* select(selectAllSettings)).minimumRequiredAppVersion);
}

export function* fetchSettingsWithRetry$(): SagaGenerator<SettingEntry[]> {
  const { isDefaultSettings } = yield* select(selectAllSettings);
  const late = delay(isDefaultSettings ? FIRST_LIMIT : LIMIT);
  const { entries } = yield* race({ entries: call(attempt$), late });
  if (!entries) throw new Error('Settings response too late');
  return entries;
}

function* attempt$(): SagaGenerator<SettingEntry[]> {
  for (let attempt = 1; ; attempt++) {
    try {
      const { data } = yield* call(getAppSettingsByKeyApi);
      if (!Array.isArray(data)) throw new Error(NO_BODY);
      return data;
    } catch (error) {
      if (attempt === ATTEMPTS) throw error;
      yield* delay((attempt - 1) * PAUSE);
    }
  }
}

function* fallBackToCache$(error: unknown) {
  const { isDefaultSettings } = yield* select(selectAllSettings);
  const { message } = toFailure(error);
  if (!isDefaultSettings) {
    captureMessage(
      `Settings API call failed after ${ATTEMPTS} attempts, using cached settings as fallback: ${message}`,
    );
    yield* put(getAppSettingsByKeyFail(error));
    markIncomplete();
    return yield* applyColorSettings$();
  }
  const reason = message === NO_BODY ? `${NO_BODY} after` : 'Settings API call failed after';
  const missing = message === NO_BODY ? 'and no cached settings' : 'with no cached settings';
  captureException(error, `${reason} ${ATTEMPTS} attempts ${missing} available`, {
    title: 'SettingsFetchError',
    fingerprint: ['settings-fetch'],
  });
  yield* put(setError({ error, action: getAppSettingsByKeyFail, reThrow: false }));
  throw new Error(NO_SETTINGS);
}

/**
 * Fetches the settings for the start. Without the internet the app starts on what it has. With it, an app
 * that has never had settings can only try again from the beginning, and this throws.
 */
export function* getSettingsKeys$() {
  try {
    yield* call(getAppSettingsByKey$);
  } catch (error) {
    yield* put(setUpdateAppVersion(false));
    const isReachable = yield* select(({ netInfo }: RootState) => netInfo.isInternetReachable);
    if (isReachable !== true) return;
    showOnce({
      title: strings('settings.error.title'),
      message: strings('settings.error.message'),
      buttons: [{ text: strings('settings.error.button'), onPress: restartApp }],
    });
    throw error;
  }
}

/**
 * Tells the rider that this version is too old, and leads to the store. Each return from there asks again, as
 * long as the app isn't updated.
 */
function showUpdateAlert(required: TenantSettings['minimumRequiredAppVersion']) {
  const { appStoreLink, playStoreLink } = required;
  const store = (getDeviceInfo().os === 'ios' && appStoreLink) || playStoreLink;
  const update = async () => {
    const isOpen = await openLink(store).then(
      () => true,
      () => false,
    );
    // The alert comes again where the rider could go on without it: the store didn't open, or the map is
    // there already.
    if (!isOpen || getState().auth.appLoaded) showUpdateAlert(required);
  };
  showOnce({
    title: strings('Alert.notification'),
    message: required.updateMessage,
    buttons: [{ text: strings('Alert.update'), onPress: update }],
  });
}

/** Closes the start's last alert when it no longer holds: what was missing may come by itself. */
let takeAlertBack = () => {};

/** Shows an alert, unless the same one is open: the rider may come back without having answered it. */
function showOnce(request: AlertRequest) {
  if (openAlert()?.message === request.message) return;
  takeAlertBack();
  takeAlertBack = showAlert(request);
}
