import { ecb } from '@noble/ciphers/aes.js';
import { hmac } from '@noble/hashes/hmac.js';
import { sha1 } from '@noble/hashes/legacy.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, hexToBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import { uuid as phoneUuid } from 'expo-modules-core';
import type {
  Aes128Ecb,
  Aes128EcbDecrypt,
  DecodeJwt,
  FromBase64,
  FromHex,
  HmacSha1Hex,
  Sha256Hex,
  ToBase64,
  ToHex,
  Uuid,
} from './types';

export type * from './types';

const bytesOf = (value: string | Uint8Array) => (typeof value === 'string' ? utf8ToBytes(value) : value);

export const sha256Hex: Sha256Hex = (text) => bytesToHex(sha256(utf8ToBytes(text)));

export const hmacSha1Hex: HmacSha1Hex = (key, message) =>
  bytesToHex(hmac(sha1, bytesOf(key), bytesOf(message)));

export const uuid: Uuid = () => {
  // The phone's engine has no `crypto`; a page that isn't on a secure address has only this part of it.
  if (typeof globalThis.crypto?.getRandomValues !== 'function') return phoneUuid.v4();
  const bytes = globalThis.crypto.getRandomValues(new Uint8Array(16));
  bytes[6] = ((bytes[6] ?? 0) & 0x0f) | 0x40;
  bytes[8] = ((bytes[8] ?? 0) & 0x3f) | 0x80;
  return bytesToHex(bytes).replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
};

export const decodeJwt: DecodeJwt = (token) => {
  const body = token.split('.')[1];
  if (!body) throw new Error('Not a JSON Web Token');
  const hex = toHex(fromBase64(body.replace(/-/g, '+').replace(/_/g, '/')));
  const claims = JSON.parse(decodeURIComponent(hex.replace(/../g, '%$&')));
  if (typeof claims !== 'object' || claims === null) throw new Error('Not a JSON Web Token');
  return claims;
};

export const aes128Ecb: Aes128Ecb = (key, blocks) => ecb(key, { disablePadding: true }).encrypt(blocks);
export const aes128EcbDecrypt: Aes128EcbDecrypt = (key, blocks) =>
  ecb(key, { disablePadding: true }).decrypt(blocks);

export const toBase64: ToBase64 = (bytes) => btoa(Array.from(bytes, (b) => String.fromCharCode(b)).join(''));
export const fromBase64: FromBase64 = (text) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));

export const toHex: ToHex = bytesToHex;
export const fromHex: FromHex = hexToBytes;
