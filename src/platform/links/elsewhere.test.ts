/*
 * Runs `elsewhere` with fake `places` whose texts show which of them was called and with what;
 * null means that the address is not translated.
 */
import { elsewhere } from './elsewhere';

const places = {
  directions: (to: string, on: string) => `to ${to} on ${on}`,
  place: (query: string) => `at ${query}`,
  store: 'the store',
};

// A point wins over a name, except 0,0, which gives way to it.
test.each([
  ['google.navigation:q=48.2,16.4&mode=l', 'to 48.2,16.4 on wheels'],
  ['google.navigation:q=48.2,16.4&mode=w', 'to 48.2,16.4 on foot'],
  ['geo:48.2,16.4?q=Main%20Station', 'at 48.2,16.4'],
  ['geo:0,0?q=Main%20Station', 'at Main Station'],
  ['geo://', 'at '],
  ['market://details?id=app.name', 'the store'],
  ['https://operator.example/?q=geo:1,2', null],
  ['tel:+43123', null],
])('%s', (url, expected) => {
  expect(elsewhere(url, places)).toBe(expected);
});
