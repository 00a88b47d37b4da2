/*
 * Checks the behaviour that the design controls promise to screens: what they report to
 * accessibility, which value a press asks for, which text stands below an input, and that parts
 * fail outside their root. Elements are found by role, name and state, so each query is an
 * assertion as well.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { Accordion } from './accordion';
import { Banner } from './banner';
import { Button } from './button';
import { Checkbox } from './checkbox';
import { ControlStack } from './control-stack';
import { Input } from './input';

test('a button that is busy says so and takes no second press', () => {
  const onPress = jest.fn();
  render(<Button title="Pay" onPress={onPress} />);
  // This press proves that the handler works, so the single call counted at the end shows that the
  // busy button refused the second one.
  fireEvent.press(screen.getByRole('button', { name: 'Pay' }));
  screen.rerender(<Button title="Pay" onPress={onPress} isLoading />);
  fireEvent.press(screen.getByRole('button', { name: 'Pay', busy: true, disabled: true }));
  expect(onPress).toHaveBeenCalledTimes(1);
});

// The columns are the `checked` prop, the state told to accessibility and the value passed to the
// handler.
test.each([
  [false, false, true],
  ['indeterminate', 'mixed', true],
  [true, true, false],
] as const)('a checkbox that is %s says %s and asks for %s', (checked, said, wished) => {
  const onCheckedChange = jest.fn();
  render(<Checkbox label="Rules" description="All" checked={checked} onCheckedChange={onCheckedChange} />);
  fireEvent.press(screen.getByRole('checkbox', { name: 'Rules, All', checked: said }));
  expect(onCheckedChange).toHaveBeenCalledWith(wished);
});

test.each([
  [{ hint: 'As on your licence' }, 'As on your licence'],
  [{ hint: 'As on your licence', error: 'Too short' }, 'Too short'],
  [{ hint: 'As on your licence', error: '' }, null],
])('below a field with %j stands %s', (texts, expected) => {
  render(<Input {...texts} />);
  // The pattern matches any text that isn't empty, so the comparison also fails when an additional
  // text is shown.
  const shown = screen.queryAllByText(/./).map(({ props }) => props.children);
  expect(shown).toEqual(expected ? [expected] : []);
});

test.each([
  ['Banner', Banner.Title],
  ['Accordion', Accordion.Header],
  ['ControlStack', () => <ControlStack.Item icon="Plus" />],
])('a part of %s fails outside its root', (family, Part) => {
  // React logs errors thrown while rendering; the mock keeps this expected one out of the test
  // output.
  jest.spyOn(console, 'error').mockImplementation();
  const Drawn = Part as ComponentType;
  // `render` must run inside the function so that `expect` can catch the error.
  expect(() => render(<Drawn />)).toThrow(`${family}.* components must be used within ${family}.Root`);
});
