/*
 * Pins down the colour helpers with fixed inputs and expected hex texts: the shades around a base
 * colour, the alpha byte, the refusal of other colour forms and the choice of a readable ink.
 */
import { addColorTransparency, generateSemanticColor, getContrastingTextColor, inkOn } from './colors';

const FORM = 'Color must be in hex format without the alpha channel.';
const OPACITY = 'Opacity must be between 0 and 1.';

// For white, darker is 255 × 0.8 = 204 (CC) and dark is 255 × 0.685 ≈ 175 (AF), so dark is the
// deeper of the two.
test.each([
  ['#0b1b2a', '#091622', '#08121D', '#0B1B2A29', '#0B1B2A1A', '#FFFFFF'],
  ['#FFFFFF', '#CCCCCC', '#AFAFAF', '#FFFFFF29', '#FFFFFF1A', '#0E121B'],
  ['#1FC16B', '#199A56', '#158449', '#1FC16B29', '#1FC16B1A', '#0E121B'],
  ['#FB3748', '#C92C3A', '#AC2631', '#FB374829', '#FB37481A', '#0E121B'],
  ['#0A33FF', '#0829CC', '#0723AF', '#0A33FF29', '#0A33FF1A', '#FFFFFF'],
  ['#526EFF', '#4258CC', '#384BAF', '#526EFF29', '#526EFF1A', '#0E121B'],
])('%s gets its shades and a readable text', (base, darker, dark, alpha16, alpha10, onFill) => {
  expect(generateSemanticColor(base)).toEqual({ base, darker, dark, alpha16, alpha10, onFill });
});

// 0.1 gives 25.5, rounded up to 26 (1A); full opacity adds no byte.
test.each([
  [0, '#0E121B00'],
  [0.1, '#0E121B1A'],
  [0.12, '#0E121B1F'],
  [0.64, '#0E121BA3'],
  [1, '#0E121B'],
])('opacity %s is written as the last byte', (opacity, expected) => {
  expect(addColorTransparency('#0E121b', opacity)).toBe(expected);
});

test.each(['#FFF', '0B1B2A', '#0B1B2AFF', 'red', ''])('"%s" is refused', (color) => {
  expect(() => generateSemanticColor(color)).toThrow(FORM);
  expect(() => getContrastingTextColor(color)).toThrow(FORM);
  expect(() => addColorTransparency(color, 0.5)).toThrow(FORM);
  // Opacity is checked before the colour, so its message wins although both are wrong.
  for (const opacity of [Number.NaN, -0.1, 1.5])
    expect(() => addColorTransparency(color, opacity)).toThrow(OPACITY);
});

test.each([
  ['a tint of the ground itself', '#E97135', '#FF914729', '#0E121B'],
  ['a veil that can be seen', '#FFFFFF', '#0E121BCC', '#0E121BCC'],
])('a text in %s can be read', (_, ground, wish, ink) => {
  expect(inkOn(ground, wish)).toBe(ink);
});
