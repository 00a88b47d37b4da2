/**
 * Everything here is synchronous: some values are made while a screen draws. Hexadecimal texts are in lower
 * case.
 */
export type Sha256Hex = (text: string) => string;
/** A text among key and message counts as its UTF-8 bytes. */
export type HmacSha1Hex = (key: string | Uint8Array, message: string | Uint8Array) => string;
/** A random UUID, version 4. */
export type Uuid = () => string;
/** The claims of a JSON Web Token, unchecked. Throws when it isn't one. */
export type DecodeJwt = (token: string) => { exp?: number; [claim: string]: unknown };
/** Encrypts one or more whole blocks of 16 bytes, no padding. */
export type Aes128Ecb = (key: Uint8Array, blocks: Uint8Array) => Uint8Array;
export type Aes128EcbDecrypt = Aes128Ecb;
export type ToBase64 = (bytes: Uint8Array) => string;
export type FromBase64 = (text: string) => Uint8Array;
export type ToHex = (bytes: Uint8Array) => string;
/** Throws on an odd number of digits or anything that is no digit. */
export type FromHex = (text: string) => Uint8Array;
