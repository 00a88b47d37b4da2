import { resetClock, setClock } from '../dates/clock';
import { generateSignatureHash } from './signing';

test('a signature is made over the secret, the second, the address in UTF-8 and the secret again', () => {
  setClock(() => 1_700_000_000_999);
  // printf 'test-secret1700000000zoë@mail.exampletest-secret' | sha256sum
  expect(generateSignatureHash('zoë@mail.example')).toEqual({
    timestamp: 1_700_000_000,
    signature: 'fb3a9abb66f725e61bc9d5d2347cfe4548d7b7469aaaba5bc6abba4a38907f22',
  });
  resetClock();
});
