import { storage } from '#/platform/storage';
import { ACTIVE_TENANT } from '../constants';
import { Env } from './env';

/** The operator that the rider chose, else the one that the app was built for. */
export async function resolveActiveTenant(): Promise<string | undefined> {
  const chosen = await storage.getItem(ACTIVE_TENANT).catch(() => null);
  return chosen || Env.TENANT || undefined;
}
