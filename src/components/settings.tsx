import { type PropsWithChildren, useMemo } from 'react';
import { selectAllSettings, selectBooking } from '#/backend/auth/selectors';
import type { SettingKey, TenantSettings } from '#/backend/settings/default-settings';
import { useAppSelector } from '#/foundation/store';

/** The operator's settings that screens read. */
export const Settings = {
  MINIMUM_REQUIRED_APP_VERSION: 'minimumRequiredAppVersion',
  NAVIGATION: 'navigation',
  PAYMENT_METHODS: 'payment.methods',
  QR_CODE: 'qr.code',
  PAYMENT_APPLE_PAY: 'payment.applepay',
  USER_FEEDBACK: 'user.feedback',
  AREAS: 'areas',
  RADAR: 'radar',
  SUPPORT_METHODS: 'support.methods',
  USER_REQUIRED_FIELDS: 'user.requiredFields',
  BOOKING: 'booking',
  CURRENCY: 'currency',
  RESERVATION_EXTENSION: 'reservation.extension',
  USER_ACCOUNTS: 'user.accounts',
  LOGINS: 'logins',
  PLUGINS_AUTH_GOOGLE: 'plugins.auth.google',
  APP_MAIN: 'app.main',
  SCREENS_LOGIN: 'screens.login',
  PACKAGES: 'packages',
  THEME: 'theme',
  THEME_SPLASH_SCREEN: 'theme.splashScreen',
  THEME_COLORS_MAIN: 'theme.colors.main',
  THEME_COLORS_MAIN_DARK: 'theme.colors.main.dark',
  THEME_COLORS_MAP: 'theme.colors.map',
  THEME_COLORS_MAP_DARK: 'theme.colors.map.dark',
  MAP: 'map',
  MAP_CLUSTER_IMAGE: 'map.clusterImage',
  RENTAL: 'rental',
  PLUGINS_ONESIGNAL: 'plugins.onesignal',
  PLUGINS_ACTIVATED: 'plugins.activated',
  REWARD_STATIONS: 'rewardStations',
  VEHICLES: 'vehicles',
  TUTORIAL: 'tutorial',
  DRAWER: 'drawer',
  NETWORK_HANDLING: 'network.handling',
  POI: 'poi',
  DOCKING_STATIONS: 'dockingStations',
  WALLET: 'wallet',
  USER_NEWSLETTER_OPTIONS: 'user.newsletter.options',
  CUSTOM_EXTERNAL_VERIFICATION_SETTING: 'custom.external-verification.setting',
  ID_VERIFICATION: 'idVerification',
  ADDITIONS_INSURANCE: 'additions.insurance',
} as const satisfies Record<string, SettingKey>;

/** Checks a setting. One without a built-in value may be absent, and the compiler says so. */
type Checker<Key extends SettingKey> = (entry: TenantSettings[Key]) => unknown;

interface GetSetting {
  <Key extends SettingKey>(key: Key): TenantSettings[Key];
  <Key extends SettingKey, Result>(
    key: Key,
    map: (entry: NonNullable<TenantSettings[Key]>) => Result,
  ): Result | undefined;
}

const createAccess = (settings: TenantSettings) => ({
  hasSetting: <Key extends SettingKey>(key: Key, check: Checker<Key>) => Boolean(check(settings[key])),
  getSetting: ((key: SettingKey, map?: (entry: unknown) => unknown) => {
    const entry = settings[key];
    return map ? (entry == null ? undefined : map(entry)) : entry;
  }) as GetSetting,
});

/** The operator's settings, in a record that stays the same while they do. */
export function useSettings() {
  const settings = useAppSelector(selectAllSettings);
  const booking = useAppSelector(selectBooking);
  return useMemo(() => ({ ...createAccess(settings), booking }), [settings, booking]);
}

interface Props<Key extends SettingKey> {
  type: Key;
  checker: Checker<Key>;
}

/** Shows its children only to riders of operators whose setting passes the check. */
export function SettingRestricted<Key extends SettingKey>({
  type,
  checker,
  children,
}: PropsWithChildren<Props<Key>>) {
  return useSettings().hasSetting(type, checker) ? children : null;
}
