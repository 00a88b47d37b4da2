import * as entry from './card-entry';

test.each([
  ['4242424242424242', '4242 4242 4242 4242', true],
  ['4242 4242 4242 4243', '4242 4242 4242 4243', false],
  ['٤٢٤٢424242424242', '4242 4242 4242 4242', true],
  ['378282246310005', '3782 822463 10005', true],
  ['37828224631000', '3782 822463 1000', false],
  ['6304000000000000000', '6304 0000 0000 0000000', true],
  ['42', '42', false],
  ['', '', false],
])('the card number %s stands as "%s"', (typed, shown, isValid) => {
  expect([entry.formatCardNumber(typed), entry.isCardNumberValid(shown)]).toEqual([shown, isValid]);
});

test.each([
  ['7', '07', false],
  ['07/', '07', false],
  ['1227', '12/27', true],
  ['1327', '13/27', false],
  ['0626', '06/26', true],
  ['0526', '05/26', false],
])('a card that expires %s, in the middle of June 2026', (typed, shown, isValid) => {
  jest.useFakeTimers({ now: new Date(2026, 5, 15) });
  expect([entry.formatExpiry(typed), entry.isExpiryValid(shown)]).toEqual([shown, isValid]);
});

test.each([
  ['A B', undefined, false],
  ['Al Bo', undefined, true],
  ['Ada', 'many', true],
  ['Ada', 2, true],
  ['Ada R', '5 letters', false],
  ['Ada Ro', 5, true],
])('"%s" as a name where the operator wants %p letters', (name, wanted, isEnough) => {
  expect(entry.isHolderLongEnough(name, wanted)).toBe(isEnough);
});
