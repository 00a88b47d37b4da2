import { providerAddress, riderMark } from './provider-page';

test.each([
  ['rail.example/join', undefined, 'https://rail.example/join?user-id=ab'],
  ['HTTP://rail.example', undefined, 'HTTP://rail.example?user-id=ab'],
  ['https://rail.example/?from=app', undefined, 'https://rail.example/?from=app&user-id=ab'],
  [
    'https://rail.example/#form',
    'a+b/c=',
    'https://rail.example/?user-id=ab&signed-user-data=a%2Bb%2Fc%3D#form',
  ],
])('%s with the signed data %s', (redirectUrl, signedData, address) => {
  expect(providerAddress(redirectUrl, 'ab', signedData)).toBe(address);
});

test('a page that is told in another way who the rider is keeps its address', () => {
  expect(providerAddress('rail.example/?from=app#form')).toBe('https://rail.example/?from=app#form');
});

test('a rider keeps one mark, and no two riders share it', () => {
  expect(riderMark(7)).toMatch(/^[0-9a-f]{40}$/);
  expect([riderMark(7), riderMark(8)]).toEqual([riderMark(7), expect.not.stringMatching(riderMark(7))]);
});
