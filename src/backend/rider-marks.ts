import { sha256Hex } from '#/platform/crypto';
import { storage } from '#/platform/storage';

/** A mark that tells the riders of one phone apart in keys that outlive the sign-in, without naming them. */
export const riderMark = (id: number | string) => sha256Hex(`rider ${id}`).slice(0, 16);

/** Moves an entry of an earlier version, whose key named the rider, to its new key. */
export async function adoptMark(namedKey: string, key: string) {
  const text = await storage.getItem(namedKey);
  if (text === null) return;
  await storage.setItem(key, text);
  await storage.removeItem(namedKey);
}
