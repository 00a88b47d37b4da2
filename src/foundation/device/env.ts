import Constants from 'expo-constants';
import { Dimensions } from 'react-native';

/** What differs between builds. An absent key switches the service behind it off. */
export interface Environment {
  TENANT: string;
  PRODUCTION: boolean;
  CLIENT_NAME: string;
  MAIN_VERSION?: string;
  BUILD_VERSION_NAME?: string;
  BUILD_COMMIT?: string;
  /** Beginning of the app's own links; ends in "/". */
  DEEP_LINK_URL: string;
  DEEP_LINK_HOST: string;
  THEME: {
    loginLogo?: {
      width: number;
      height: number;
      marginHorizontal?: number;
      marginBottom?: number;
      marginTop?: number;
    };
    /** Name of a colour in the legacy palette. */
    loginTextColor?: string;
    compactAuthButton?: boolean;
  };
  SPLASH: { type: string; image: string; background: string };
  TENANT_SWITCHER_ENABLED?: boolean;
  /** Operators that testers of this build can move to without knowing their codes. */
  STAGING_TENANTS?: { code: string; name: string; note?: string }[];
  /** Address of the platform's pictures; ends in "/". */
  AWS_PUBLIC_ASSETS_BASE_URL?: string;
  API_SIGNING_SECRET?: string;
  MAPBOX_PUBLIC_ACCESS_TOKEN?: string;
  SENTRY_DSN?: string;
  AMPLITUDE_API_KEY?: string;
  AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY?: string;
  BRAZE_ENDPOINT?: string;
  IOS_BRAZE_API_KEY?: string;
  APPS_FLYER_DEV_KEY?: string;
  IOS_APP_ID?: string;
  USERCENTRICS_SETTINGS_ID?: string;
  E2E_TEST_RUN?: boolean;

  /** Where the platform's services stand, for operators whose directory entry doesn't say. */
  TENANT_DIRECTORY_URL?: string;
  TENANT_DIRECTORY_URL_STAGING?: string;
  AUTH_SERVICE_URL?: string;
  AUTH_SERVICE_URL_STAGING?: string;
  CORE_SERVICE_DOMAIN?: string;
  ROUTE_SERVICE_URL?: string;
  MAP_SERVICE_URL?: string;
  /** End of the company portal's address, behind the operator and the environment. */
  BUSINESS_PORTAL_DOMAIN?: string;
  /** The company portal's whole address, where one portal serves all operators, as with the local one. */
  BUSINESS_PORTAL_URL?: string;
}

/** Name of a member in the build's environment: "deepLinkUrl" becomes "DEEP_LINK_URL". */
export const toEnvironmentName = (key: string) =>
  key.replace(/[A-Z]/g, (letter) => `_${letter}`).toUpperCase();

export const readEnvironment = (extra: Record<string, unknown> | undefined) =>
  Object.fromEntries(
    Object.entries(extra ?? {}).map(([key, value]) => [toEnvironmentName(key), value]),
  ) as unknown as Environment;

export const Env: Readonly<Environment> = Object.freeze(readEnvironment(Constants.expoConfig?.extra));

export const profileConfig = {
  tenant: Env.TENANT,
  production: Env.PRODUCTION,
  deepLinkUrl: Env.DEEP_LINK_URL,
  awsPublicAssetsBaseUrl: Env.AWS_PUBLIC_ASSETS_BASE_URL,
};

/** The whole screen's size at the start of the app. */
export const { width, height } = Dimensions.get('screen');
