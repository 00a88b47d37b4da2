/** All synchronous: some values are made while a screen draws. */
export type Sha256Hex = (text: string) => string;
export type HmacSha1Hex = (key: string, text: string) => string;
export type Uuid = () => string;
/** The claims of a JSON Web Token, unchecked. Throws when it isn't one. */
export type DecodeJwt = (token: string) => { exp?: number; [claim: string]: unknown };
/** One or more whole blocks of 16 bytes, no padding. */
export type Aes128Ecb = (key: Uint8Array, blocks: Uint8Array) => Uint8Array;
export type ToBase64 = (bytes: Uint8Array) => string;
export type FromBase64 = (text: string) => Uint8Array;
