import { storage } from '#/platform/storage';

/** Notes that the phone had no space for. They last as long as the app runs. */
const unwritten = new Map<string, string>();

/**
 * What the app notes for itself, such as that a tutorial was seen. A phone that is full, or can't read back what it
 * kept, costs the note, and never what the rider is doing.
 */
export const notes = {
  read: async (key: string) => unwritten.get(key) ?? storage.getItem(key).catch(() => null),
  async write(key: string, text: string) {
    unwritten.delete(key);
    await storage.setItem(key, text).catch(() => unwritten.set(key, text));
  },
  async forget(key: string) {
    unwritten.delete(key);
    await storage.removeItem(key).catch(() => {});
  },
};
