import { palette } from '../tokens/palette';

type TextGroup = 'heading' | 'paragraph' | 'caps';
type Fonts = Partial<Record<TextGroup, string>>;

interface Options {
  baseSpacing?: number;
  baseBorderRadius?: number;
  fontFamily?: Fonts;
  fontWeight?: Fonts;
}

const { neutral, pink, blue, green, red, yellow, orange, purple, sky, teal } = palette;
const colors = { blue, green, red, yellow, orange, purple, sky, piNk: pink, teal, grayScale: neutral };

const hyphenate = (name: string) => name.replace(/[A-Z]/g, '-$&').toLowerCase();
/**
 * Short form of a colour family in CSS: "gs" for "grayScale". The odd capital in "piNk" keeps it apart from
 * "purple".
 */
const initials = (name: string) => (name.match(/^.|[A-Z]/g) ?? []).join('').toLowerCase();
const declare = (name: string, value: string) => `--${name}: ${value};\n`;

/** Palette, metrics and type scale of the booking screens, as records or as CSS. */
export class TessalineStyleguide {
  private readonly metrics;
  private readonly typography;

  constructor({ baseSpacing = 8, baseBorderRadius = 8, fontFamily = {}, fontWeight = {} }: Options = {}) {
    this.metrics = {
      spacing: { xxs: baseSpacing / 2, ...grow(baseSpacing) },
      borderRadius: { none: 0, ...grow(baseBorderRadius), round: 100 },
    };
    const write = (group: TextGroup) => (fontSize: number, lineHeight: number) => ({
      fontSize,
      lineHeight,
      fontFamily: fontFamily[group],
      fontWeight: fontWeight[group],
    });
    const heading = write('heading');
    const paragraph = write('paragraph');
    const caps = write('caps');
    this.typography = {
      heading: {
        1: heading(56, 64),
        2: heading(48, 56),
        3: heading(40, 48),
        4: heading(32, 40),
        5: heading(24, 32),
        6: heading(20, 28),
      },
      paragraph: {
        1: paragraph(24, 32),
        2: paragraph(18, 24),
        3: paragraph(16, 24),
        4: paragraph(14, 20),
        5: paragraph(12, 16),
      },
      caps: { 1: caps(16, 22), 2: caps(14, 18), 3: caps(12, 18) },
    };
  }

  getColors = () => colors;
  getMetrics = () => this.metrics;
  getTypography = () => this.typography;

  getCssColors = () =>
    Object.entries(colors)
      .flatMap(([scale, shades]) =>
        Object.entries(shades).map(([shade, color]) => declare(`${initials(scale)}-${shade}`, color)),
      )
      .join('');

  getCssMetrics = () =>
    Object.entries(this.metrics)
      .flatMap(([group, sizes]) =>
        Object.entries(sizes).map(([key, size]) => declare(`${hyphenate(group)}-${key}`, `${size}px`)),
      )
      .join('');

  getCssTypography = () =>
    Object.entries(this.typography)
      .flatMap(([group, levels]) =>
        Object.entries(levels).map(([level, { fontSize, lineHeight, fontFamily = '', fontWeight = '300' }]) =>
          declare(
            `font-${group.charAt(0)}-${level}`,
            `normal normal ${fontWeight} ${fontSize}px/${lineHeight}px ${fontFamily}`,
          ),
        ),
      )
      .join('');

  getTheme = () => ({
    colors,
    typography: this.typography,
    metrics: this.metrics,
    toCss: () => ({
      colors: this.getCssColors(),
      metrics: this.getCssMetrics(),
      typography: this.getCssTypography(),
    }),
  });
}

const grow = (base: number) => ({
  xs: base,
  sm: 1.5 * base,
  md: 2 * base,
  lg: 2.5 * base,
  xl: 3 * base,
  xxl: 4 * base,
});
