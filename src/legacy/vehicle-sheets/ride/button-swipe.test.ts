import { isPulledOver } from './button-swipe';

const knob = (left: number) => ({ left, right: left + 60 });

test.each([
  ['on, pulled to 60 %', true, 180, true],
  ['on, pulled to 40 %', true, 120, false],
  ['off, pulled back to 40 %', false, 120, true],
  ['off, pulled back to 60 %', false, 180, false],
])('%s of its way', (_, isOn, left, expected) => {
  expect(isPulledOver(isOn, knob(left), 360)).toBe(expected);
});

test('a bar without room for the knob switches nothing', () => {
  expect(isPulledOver(false, knob(0), 60)).toBe(false);
});
