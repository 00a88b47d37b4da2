import { splitStorage } from './split';

/** A store that refuses what a phone refuses, and can die after a number of writes. */
function phoneStore() {
  const entries = new Map<string, string>();
  const store = {
    entries,
    writesLeft: Number.POSITIVE_INFINITY,
    get: async (key: string) => entries.get(key) ?? null,
    set: async (key: string, value: string) => {
      if (Buffer.byteLength(value) > 2048) throw new Error('Value too long');
      if (!/^[\w.-]+$/.test(key)) throw new Error(`Invalid key ${key}`);
      if (store.writesLeft-- <= 0) throw new Error('The app died');
      entries.set(key, value);
    },
    remove: async (key: string) => void entries.delete(key),
  };
  return store;
}

const long = 'ä€😀z'.repeat(900);

test('texts of any length come back whole', async () => {
  const storage = splitStorage(phoneStore());
  for (const value of ['', '=', 'a3', 'x'.repeat(2000), 'x'.repeat(2001), long, 'short again']) {
    await storage.setItem('TOKEN', value);
    expect(await storage.getItem('TOKEN')).toBe(value);
  }
  await storage.removeItem('TOKEN');
  expect(await storage.hasItem('TOKEN')).toBe(false);
  expect(await storage.getItem('TOKEN')).toBeNull();
});

test('clearing removes everything that an earlier run wrote side by side', async () => {
  const store = phoneStore();
  const earlier = splitStorage(store);
  await Promise.all(
    ['TOKEN', 'REFRESHTOKEN', 'EXPIRES', 'LOCK'].map((key) => earlier.setItem(key, long + key)),
  );
  await earlier.removeItem('EXPIRES');
  await earlier.setItem('EXPIRES', '1');
  expect(store.entries.size).toBeGreaterThan(4);

  await splitStorage(store).clear();
  expect([...store.entries.keys()]).toEqual([]);
});

test('an app that dies while writing finds the old text, and leaves nothing that clearing misses', async () => {
  for (let writes = 0; writes < 6; writes++) {
    const store = phoneStore();
    await splitStorage(store).setItem('LOCK', long);
    store.writesLeft = writes;
    const newText = `new ${long}`;
    await splitStorage(store)
      .setItem('LOCK', newText)
      .catch(() => {});
    expect([long, newText]).toContain(await splitStorage(store).getItem('LOCK'));
    await splitStorage(store).clear();
    expect(store.entries.size).toBe(0);
  }
});
