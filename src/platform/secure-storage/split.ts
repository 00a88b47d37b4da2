import type { SecureStorage } from './types';

/** A device's secure store: short texts, and no way to ask which keys it holds. */
export interface ShortTextStore {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
}

/** Length of a part in bytes: devices promise 2,048 for each entry. */
const PART_BYTES = 2000;
/** The list of all keys. Its dot keeps it apart from every key of the app. */
const KNOWN_KEYS = '.keys';

/**
 * Keeps texts of any length in a store for short ones, and remembers the keys so that all can be removed.
 *
 * A short text stands under its key after "=". A long one is cut into parts, and its key holds the name of
 * the set and the number of parts ("a3"). A new text uses the other set and the key is written last, so an
 * app that dies half way leaves the old text readable.
 */
export function splitStorage(store: ShortTextStore): SecureStorage {
  const partKey = (key: string, set: string, index: number) => `${key}.${set}.${index}`;

  async function read(key: string): Promise<string | null> {
    const head = await store.get(key);
    if (head === null) return null;
    if (head.startsWith('=')) return head.slice(1);
    const [set, count] = [head.slice(0, 1), Number(head.slice(1))];
    const parts: string[] = [];
    for (let index = 0; index < count; index++) {
      const part = await store.get(partKey(key, set, index));
      if (part === null) return null;
      parts.push(part);
    }
    return parts.join('');
  }

  async function write(key: string, value: string) {
    const parts = cut(value);
    const oldSet = (await store.get(key))?.slice(0, 1);
    if (parts.length === 1) {
      await store.set(key, `=${value}`);
    } else {
      const set = oldSet === 'a' ? 'b' : 'a';
      for (const [index, part] of parts.entries()) await store.set(partKey(key, set, index), part);
      await store.set(key, `${set}${parts.length}`);
    }
    if (oldSet === 'a' || oldSet === 'b') await removeParts(key, oldSet);
  }

  async function removeParts(key: string, set: string) {
    let count = 0;
    while ((await store.get(partKey(key, set, count))) !== null) count++;
    // Parts go from the last to the first, so that an interrupted removal leaves none behind a gap.
    while (count > 0) await store.remove(partKey(key, set, --count));
  }

  async function remove(key: string) {
    await store.remove(key);
    await removeParts(key, 'a');
    await removeParts(key, 'b');
  }

  const knownKeys = async (): Promise<string[]> => JSON.parse((await read(KNOWN_KEYS)) ?? '[]');

  // Writes go one after the other: the four tokens come side by side, and none may get lost from the key
  // list.
  let last: Promise<unknown> = Promise.resolve();
  const inTurn = <Result>(work: () => Promise<Result>): Promise<Result> => {
    const result = last.then(work);
    last = result.catch(() => {});
    return result;
  };

  return {
    hasItem: (key) => inTurn(async () => (await store.get(key)) !== null),
    getItem: (key) => inTurn(() => read(key)),
    setItem: (key, value) =>
      inTurn(async () => {
        // An unreadable list must not keep the rider from staying signed in.
        const keys = await knownKeys().catch(() => null);
        if (keys && !keys.includes(key)) await write(KNOWN_KEYS, JSON.stringify([...keys, key]));
        await write(key, value);
      }),
    removeItem: (key) => inTurn(() => remove(key)),
    clear: () =>
      inTurn(async () => {
        for (const key of await knownKeys()) await remove(key);
        await remove(KNOWN_KEYS);
      }),
    followOthers: () => {},
  };
}

/** Parts of at most PART_BYTES in UTF-8, never through the middle of a character. */
function cut(text: string): string[] {
  const parts: string[] = [];
  let part = '';
  let bytes = 0;
  for (const character of text) {
    const code = character.codePointAt(0) ?? 0;
    const size = code < 0x80 ? 1 : code < 0x800 ? 2 : code < 0x10000 ? 3 : 4;
    if (bytes + size > PART_BYTES) {
      parts.push(part);
      part = '';
      bytes = 0;
    }
    part += character;
    bytes += size;
  }
  return [...parts, part];
}
