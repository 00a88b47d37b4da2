import { followSheet } from './follow-sheet';

const bar = { top: 700, height: 48 };

test.each([
  ['no sheet', { top: 0, index: -1 }, 1, 0],
  ['a low sheet leaves the bar where it rests', { top: 790, index: 0 }, 1, 0],
  ['a higher one lifts it', { top: 500, index: 1 }, 1, 500 - 16 - 48 - 700],
  ['half hidden on the way up', { top: 200, index: 1.75 }, 0.5, 200 - 64 - 700 + 32],
  ['at full height its top lies on the sheet’s', { top: 50, index: 2 }, 0, 50 - 700],
  ['the same without a notch', { top: 0, index: 2 }, 0, -700],
  ['half closed', { top: 800, index: -0.75 }, 0.5, 0],
])('%s', (_, sheet, opacity, translateY) => {
  expect(followSheet(sheet, bar, 16)).toEqual({ opacity, translateY });
});
