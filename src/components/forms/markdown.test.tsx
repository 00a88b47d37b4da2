/*
 * Checks that `Markdown` shows links and bold words, and that awkward texts don't slow it down.
 */
import { render, screen } from '@testing-library/react-native';
import { Markdown } from './markdown';

test('a text with links and bold words shows each of them', () => {
  render(<Markdown>{'I accept the [terms](https://fernwick.example/terms) **and** more'}</Markdown>);
  for (const text of ['I accept the ', 'terms', 'and', ' more']) screen.getByText(text);
});

// Each text has about 100,000 repeated characters, where a pattern that backtracks would take far
// longer than the second allowed.
test.each([
  ['blanks', `Terms${' '.repeat(100_000)}and  \nconditions`],
  ['brackets', `Terms ${'[a]('.repeat(25_000)}`],
])("an operator's text full of %s is there at once", (_, text) => {
  const began = performance.now();
  render(<Markdown>{text}</Markdown>);
  screen.getByText(/^Terms/);
  expect(performance.now() - began).toBeLessThan(1000);
});
