import { placeSheet, settleSheet } from './sheet';

test.each([
  ['open', { isOpen: true, dragged: 0 }, -20],
  ['never higher than open', { isOpen: true, dragged: -50 }, -20],
  ['closed to a strip', { isOpen: false, dragged: 0 }, 189],
  ['follows the finger', { isOpen: false, dragged: -100 }, 89],
])('a sheet stands %s', (_, sheet, place) => {
  expect(placeSheet({ ...sheet, height: 300, inset: 20 })).toBe(place);
});

test.each([
  ['a third of a low sheet closes it', { isOpen: true, dragged: 51, height: 150 }, false],
  ['less springs back', { isOpen: true, dragged: 50, height: 150 }, true],
  ['eighty points close any sheet', { isOpen: true, dragged: 81, height: 600 }, false],
  ['a pull opens it', { isOpen: false, dragged: -81, height: 600 }, true],
  ['a pull down leaves a closed one closed', { isOpen: false, dragged: 90, height: 600 }, false],
])('%s', (_, sheet, isOpen) => {
  expect(settleSheet(sheet)).toBe(isOpen);
});
