import {
  aes128Ecb,
  aes128EcbDecrypt,
  decodeJwt,
  fromBase64,
  fromHex,
  hmacSha1Hex,
  sha256Hex,
  toBase64,
  toHex,
  uuid,
} from '#/platform/crypto';

test('published vectors', () => {
  expect(sha256Hex('abc')).toBe('ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad');
  expect(sha256Hex('Grüße €')).toBe(
    require('node:crypto').createHash('sha256').update('Grüße €').digest('hex'),
  );
  // RFC 2202, cases 2 and 3
  expect(hmacSha1Hex('Jefe', 'what do ya want for nothing?')).toBe(
    'effcdf6ae5eb2fa2d27416d5f184df9c259a7c79',
  );
  expect(hmacSha1Hex(new Uint8Array(20).fill(0xaa), new Uint8Array(50).fill(0xdd))).toBe(
    '125d7342b9ac11cd91a39af48aa17b4f63f175d3',
  );
  // NIST SP 800-38A, F.1.1
  const key = fromHex('2b7e151628aed2a6abf7158809cf4f3c');
  const plain = '6bc1bee22e409f96e93d7e117393172aae2d8a571e03ac9c9eb76fac45af8e51';
  const secret = '3ad77bb40d7a3660a89ecaf32466ef97f5d3d58503b9699de785895a96fdbaaf';
  expect(toHex(aes128Ecb(key, fromHex(plain)))).toBe(secret);
  expect(toHex(aes128EcbDecrypt(key, fromHex(secret)))).toBe(plain);
});

test('bytes, ids and tokens', () => {
  const bytes = Uint8Array.from({ length: 256 }, (_, index) => index);
  expect(toBase64(bytes)).toBe(Buffer.from(bytes).toString('base64'));
  expect(fromBase64(toBase64(bytes))).toEqual(bytes);

  expect(uuid()).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
  expect(uuid()).not.toBe(uuid());

  const claims = { exp: 1767225600, name: 'Zoë ÿ?>~ 東' };
  const body = Buffer.from(JSON.stringify(claims)).toString('base64url');
  expect(decodeJwt(`e30.${body}.x`)).toEqual(claims);
  expect(() => decodeJwt('no token')).toThrow();
});
