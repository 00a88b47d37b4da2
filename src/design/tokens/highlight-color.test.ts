/*
 * Checks lightening by 0.9 steps, which adds 16.2 of 100 to the lightness.
 */
import { deriveHighlightColor } from './highlight-color';

test.each([
  ['#E1E4EA', '#FFFFFF'],
  ['#2B303B', '#505561'],
  ['rgb(43, 48, 59)', '#505561'],
  ['no colour', 'no colour'],
])('%s shines as %s', (color, lighter) => {
  expect(deriveHighlightColor(color, 0.9)).toBe(lighter);
});
