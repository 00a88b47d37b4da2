import { TessalineStyleguide } from './style-guide';

test('the style guide is written as CSS', () => {
  const css = new TessalineStyleguide().getTheme().toCss();
  const colors = css.colors.split('\n');
  expect(colors[0]).toBe('--b-50: #EBF1FF;');
  expect(colors).toContain('--pn-500: #FB4BA3;');
  expect(colors.slice(-2)).toEqual(['--gs-950: #0E121B;', '']);
  expect(css.metrics.split('\n')).toEqual(
    expect.arrayContaining(['--spacing-xxs: 4px;', '--border-radius-round: 100px;']),
  );
  expect(css.typography).toMatch(/^--font-h-1: normal normal 300 56px\/64px ;\n/);

  const fontFamily = { heading: 'System' };
  const own = new TessalineStyleguide({ baseSpacing: 10, fontFamily, fontWeight: { heading: '700' } });
  expect(own.getCssTypography()).toMatch(/^--font-h-1: normal normal 700 56px\/64px System;\n/);
  expect(own.getMetrics().spacing).toMatchObject({ xxs: 5, sm: 15 });
});
