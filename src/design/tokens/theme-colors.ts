/*
 * Builds the complete colour set of a theme from the fixed palette, the tables for light and dark,
 * and five colours chosen by an operator. The two tables are built once, when the module loads;
 * createThemeColors then picks one and derives the operator's shades anew on each call. Both
 * tables share one shape, so components can use the same key in either scheme.
 */
import { generateSemanticColor } from './colors';
import { palette } from './palette';

export type ColorScheme = 'light' | 'dark';

/** The five colours that an operator chooses for one scheme. */
export interface WhiteLabelColors {
  primary: string;
  secondary: string;
  success: string;
  error: string;
  button: string;
}
export type ColorSchemeMap = Record<ColorScheme, WhiteLabelColors>;

const { neutral, alpha } = palette;

/**
 * Each value is a key of the palette, and the dark table also looks it up in the palette's alpha
 * group, so a hue named here must exist in both.
 */
const states = {
  faded: 'neutral',
  information: 'blue',
  warning: 'orange',
  error: 'red',
  success: 'green',
  away: 'yellow',
  feature: 'purple',
  verified: 'sky',
  highlighted: 'pink',
  stable: 'teal',
} as const;
type State = keyof typeof states;
interface StateColors {
  dark: string;
  base: string;
  light: string;
  lighter: string;
}

/**
 * Object.fromEntries loses the key names, hence the cast; it holds because build runs for each key
 * of states.
 */
const stateColors = (build: (state: State) => StateColors) =>
  Object.fromEntries((Object.keys(states) as State[]).map((state) => [state, build(state)])) as Record<
    State,
    StateColors
  >;

const light = {
  bg: {
    strong: neutral[950],
    surface: neutral[800],
    sub: neutral[300],
    soft: neutral[200],
    weak: neutral[50],
    white: neutral[0],
  },
  text: {
    strong: neutral[950],
    sub: neutral[600],
    soft: neutral[400],
    disabled: neutral[300],
    white: neutral[0],
  },
  stroke: { strong: neutral[950], sub: neutral[300], soft: neutral[200], white: neutral[0] },
  icon: {
    strong: neutral[950],
    sub: neutral[600],
    soft: neutral[400],
    disabled: neutral[300],
    white: neutral[0],
  },
  state: stateColors((state) => {
    const scale = palette[states[state]];
    // The faded state takes 800 and 100 where the others take 950 and 50.
    return state === 'faded'
      ? { dark: scale[800], base: scale[500], light: scale[200], lighter: scale[100] }
      : { dark: scale[950], base: scale[500], light: scale[200], lighter: scale[50] };
  }),
  shadow: { default: '#0A0D14' },
};

const brightInTheDark: State[] = ['faded', 'information', 'feature'];

/**
 * The type makes a key that is left out here a compile error. Keys name roles, not tones: bg.white
 * is neutral[950] here and neutral[0] in the light table.
 */
const dark: typeof light = {
  bg: {
    strong: neutral[950],
    surface: neutral[200],
    sub: neutral[600],
    soft: neutral[700],
    weak: neutral[900],
    white: neutral[950],
  },
  text: {
    strong: neutral[0],
    sub: neutral[400],
    soft: neutral[500],
    disabled: neutral[600],
    white: neutral[950],
  },
  stroke: { strong: neutral[0], sub: neutral[600], soft: neutral[700], white: neutral[950] },
  icon: {
    strong: neutral[0],
    sub: neutral[400],
    soft: neutral[500],
    disabled: neutral[600],
    white: neutral[950],
  },
  state: stateColors((state) => {
    const scale = palette[states[state]];
    const veil = alpha[states[state]];
    return {
      dark: scale[state === 'faded' ? 300 : 400],
      base: scale[brightInTheDark.includes(state) ? 500 : 600],
      light: veil[24],
      lighter: veil[16],
    };
  }),
  shadow: { default: '#000000' },
};

/**
 * An undefined scheme means light in both lookups, so the operator's colours and the table can't
 * come from different schemes. Each of the five colours must be #RRGGBB: a short form such as
 * "#C0F" makes generateSemanticColor throw, and no theme is returned.
 */
export function createThemeColors(colorScheme: ColorScheme | undefined, colorSchemeMap: ColorSchemeMap) {
  const { primary, secondary, error, success, button } = colorSchemeMap[colorScheme ?? 'light'];
  // Later entries replace earlier ones of the same name as a whole, without merging. The
  // operator's error and success stand beside state.error and state.success, which keep the
  // palette's red and green.
  return {
    ...palette,
    ...(colorScheme === 'dark' ? dark : light),
    brand: generateSemanticColor(primary),
    secondary: generateSemanticColor(secondary),
    error: generateSemanticColor(error),
    success: generateSemanticColor(success),
    button: generateSemanticColor(button),
  };
}
/** @public */
export type ThemeColors = ReturnType<typeof createThemeColors>;
