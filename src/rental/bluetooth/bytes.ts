import { aes128Ecb, aes128EcbDecrypt, fromBase64, fromHex, toBase64 } from '#/platform/crypto';

export const getBase64 = (bytes: ArrayLike<number>) => toBase64(Uint8Array.from(bytes));
export const base64ToByteArray = fromBase64;

export function hexStringToByteArray(text: string) {
  if (text.length % 2) throw new Error('Invalid hex string');
  return fromHex(text);
}

/** Encrypts whole blocks of 16 bytes with a key in hexadecimal digits. */
export const encrypt = (bytes: ArrayLike<number>, key: string) => [
  ...aes128Ecb(hexStringToByteArray(key), Uint8Array.from(bytes)),
];
export const decrypt = (bytes: ArrayLike<number>, key: string) => [
  ...aes128EcbDecrypt(hexStringToByteArray(key), Uint8Array.from(bytes)),
];
