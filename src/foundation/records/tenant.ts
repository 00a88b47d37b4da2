export interface TenantFeature {
  key: string;
}

/** The platform's directory entry of one operator. */
export interface TenantEntry {
  uuid: string;
  code?: string;
  name?: string;
  authUrl?: string;
  coreUrl?: string;
  features?: TenantFeature[];
}
export interface TenantInfo {
  uuid: string;
  data: TenantEntry;
  isProduction: boolean;
}

/** One setting as the operator's backend answers it. What each key holds is told by `TenantSettings`. */
export interface SettingEntry {
  key: string;
  value: unknown;
}
