import crypto from 'node:crypto';

/** All chance of a story comes from its number, so that it goes the same way each time. */
let state = 0;

/** A number between 0 and 1, by a step of mulberry32. */
export function luck(): number {
  state = (state + 0x6d2b79f5) | 0;
  let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
  mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
  return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
}
export const setLuck = (seed: number) => {
  state = seed;
};

const byte = () => Math.floor(luck() * 256);
const uuid = () =>
  '10000000-1000-4000-8000-100000000000'.replace(/[018]/g, (digit) =>
    (Number(digit) ^ (byte() & (15 >> (Number(digit) / 4)))).toString(16),
  );

Math.random = luck;
Object.assign(crypto, { randomUUID: uuid });
globalThis.crypto.getRandomValues = ((bytes: Uint8Array) => bytes.fill(0).map(byte)) as never;
