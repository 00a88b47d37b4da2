import { notes } from '#/foundation/notes';
import { sha256Hex } from '#/platform/crypto';

/** A mark that tells the riders of one phone apart in keys that outlive the sign-in, without naming them. */
export const riderMark = (id: number | string) => sha256Hex(`rider ${id}`).slice(0, 16);

/** Moves an entry of an earlier version, whose key named the rider, to its new key. */
export async function adoptMark(namedKey: string, key: string) {
  const text = await notes.read(namedKey);
  if (text === null) return;
  await notes.forget(namedKey);
  await notes.write(key, text);
}
