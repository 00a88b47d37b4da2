/*
 * Runs texts through extractParsedText and compares the whole list of pieces, so a wrong order, a
 * lost remainder or an empty piece left behind fails a row. A last test presses a found piece and
 * looks at what its handler receives.
 */
import { extractParsedText, type ParseRule } from './parse-text';

const small: ParseRule = { type: 'small', variant: 'label.small' };
/**
 * Has no g flag, yet every number is found, because extractParsedText searches with a global copy
 * of the pattern.
 */
const number: ParseRule = { pattern: /\d+/, color: 'brand.base' };
const found = (children: string) => ({ children, color: 'brand.base' });
const plain = (children: string) => ({ children });

test.each<[string, string, ParseRule[], object[]]>([
  [
    'small print loses its tags',
    '€ 1.20 <small>per minute</small>',
    [small],
    [plain('€ 1.20 '), { children: 'per minute', variant: 'label.small' }],
  ],
  ['an empty small print leaves no trace', 'Free<small></small>', [small], [plain('Free')]],
  ['tags on two lines are no tags', '<small>a\nb</small>', [small], [plain('<small>a\nb</small>')]],
  [
    'what one rule has found, the next leaves alone',
    'A1 <small>B2</small> 3',
    [small, number],
    [plain('A'), found('1'), plain(' '), { children: 'B2', variant: 'label.small' }, plain(' '), found('3')],
  ],
  [
    'a limit counts over all pieces',
    '1 <small>x</small> 2 3',
    [small, { ...number, nonExhaustiveModeMaxMatchCount: 1 }],
    [found('1'), plain(' '), { children: 'x', variant: 'label.small' }, plain(' 2 3')],
  ],
  [
    'half a match and less than none are no limits',
    '1-2',
    [
      { ...number, nonExhaustiveModeMaxMatchCount: 0.5 },
      { pattern: /-/, nonExhaustiveModeMaxMatchCount: -1, renderText: () => 'to' },
    ],
    [found('1'), plain('to'), found('2')],
  ],
  [
    'a pattern that can find nothing ends, and finds the rest',
    'in 12 min',
    [{ ...number, pattern: /\d*/ }],
    [plain('in '), found('12'), plain(' min')],
  ],
  ['no rules, no text', '', [], []],
])('%s', (_, text, rules, pieces) => {
  expect(extractParsedText(text, rules)).toEqual(pieces);
});

test('a piece tells its press handler what was pressed', () => {
  const onPress = jest.fn();
  // The text is cut into "Call ", "112" and " now", so index 1 is the number.
  const pressed = extractParsedText('Call 112 now', [{ ...number, onPress }])[1]!;
  // Called without arguments: getMatchedPart has already bound the matched text and its offset, 5,
  // the length of "Call ".
  (pressed.onPress as () => void)();
  expect(onPress).toHaveBeenCalledWith('112', 5);
});
