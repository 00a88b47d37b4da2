import type { UnknownAction } from '@reduxjs/toolkit';

interface CachedQueryService {
  util: { resetApiState(): UnknownAction };
}

/**
 * Actions that empty all query caches at sign-out, so that the next rider on this phone sees nothing of the
 * last one.
 */
export const buildApiCacheResetActions = (services: readonly CachedQueryService[]) =>
  services.map((service) => service.util.resetApiState());
