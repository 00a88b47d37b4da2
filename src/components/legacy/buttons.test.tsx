import { render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { Colors, createPalette } from '#/design/theming/legacy-palette';
import { isVisibleOn } from '#/design/tokens/colors';
import { Button } from './app-button';
import { ButtonSubmit } from './button-submit';

test.each(['#0E7C66', '#FFB800', '#3EE0B8'])(
  'white buttons can be read where the operator is %s',
  (primary) => {
    Colors.colors = createPalette({ primary });
    render(
      <>
        <ButtonSubmit white icon="clock" text="Extend" />
        <ButtonSubmit white icon="clock" />
        <Button buttonStyle="SECONDARY" icon="clock" text="Cancel" />
        <Button buttonStyle="CARD" icon="clock" text="Share" />
      </>,
    );
    const words = screen.getAllByText(/./, { includeHiddenElements: true });
    expect(words).toHaveLength(7);
    const colors = words.map(({ props }) => StyleSheet.flatten(props.style).color);
    expect(colors.filter((color) => !isVisibleOn('#FFFFFF', color))).toEqual([]);
  },
);

test('outlined buttons can be read while they are disabled', () => {
  Colors.colors = createPalette({ primary: '#0E7C66' });
  render(
    <>
      <ButtonSubmit white disabled icon="clock" text="Extend" />
      <Button disabled buttonStyle="SECONDARY" icon="clock" text="Cancel" />
    </>,
  );
  const words = screen.getAllByText(/./, { includeHiddenElements: true });
  const colors = words.map(({ props }) => StyleSheet.flatten(props.style).color);
  expect(colors).toHaveLength(4);
  expect(colors.filter((color) => !isVisibleOn(Colors.colors.GRAY, color))).toEqual([]);
});
