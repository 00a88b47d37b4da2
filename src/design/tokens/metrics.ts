/**
 * Holds the fixed measures of the design: distances, corner radii, shadows, layers and font
 * weights. The list of steps feeds both the key type and the computed point values, so a new step
 * is added in one place. Distances mix numbers with percentage strings, so code that calculates
 * with them must know which kind it has.
 */
const steps = [
  0, 0.5, 1, 1.5, 2, 2.5, 3, 3.5, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 24, 26, 32,
  40, 48, 56, 64, 72, 80, 96,
] as const;
type Step = (typeof steps)[number];
/**
 * Step 26 has no negative key; this exclusion and the one in the loop below must change together,
 * because the cast hides a mismatch.
 */
type Points = { [step in `${Step}` | `-${Exclude<Step, 26>}`]: number };

/**
 * Step 1.5 becomes '1.5': 6 and '-1.5': -6.
 */
const points = Object.fromEntries(
  steps.flatMap((step) => [[`${step}`, 4 * step], ...(step === 26 ? [] : [[`-${step}`, -4 * step]])]),
) as Points;

/** Distances by steps of four points. */
export const spacing = {
  ...points,
  '1/2': '50%',
  '1/3': '33.333%',
  '2/3': '66.666%',
  '1/4': '25%',
  '2/4': '50%',
  '3/4': '75%',
  '1/5': '20%',
  '2/5': '40%',
  '3/5': '60%',
  '4/5': '80%',
  '1/6': '16.666%',
  '2/6': '33.333%',
  '3/6': '50%',
  '4/6': '66.666%',
  '5/6': '83.333%',
  full: '100%',
  md: 24,
} as const;
export type SpacingKey = keyof typeof spacing;

export const borderRadius = {
  none: 0,
  xs: 8,
  '10': 10,
  sm: 12,
  md: 16,
  lg: 20,
  xl: 24,
  xxl: 32,
  round: 99999,
} as const;

const shadow = (
  shadowColor: string,
  shadowOpacity: number,
  height: number,
  shadowRadius: number,
  elevation: number,
) => ({ shadowColor, shadowOpacity, shadowOffset: { width: 0, height }, shadowRadius, elevation });

/**
 * A negative height, as in dividerTop, throws the shadow upwards.
 */
export const shadows = {
  subtle: shadow('#0A0D14', 0.03, 1, 2, 1),
  raised: shadow('#000000', 0.08, 6, 24, 6),
  overlay: shadow('#0E121B', 0.06, 12, 24, 12),
  modal: shadow('#0E121B', 0.1, 16, 32, 16),
  dividerTop: shadow('#0A0D14', 0.12, -4, 6, 8),
};

export const zIndex = {
  regular: 1,
  behind: -1,
  average: 5,
  top: 10,
  high: 20,
  higher: 999,
  highest: 9999,
} as const;

export const FontWeight = {
  '100': '100',
  '200': '200',
  '300': '300',
  '400': '400',
  '500': '500',
  '600': '600',
  '700': '700',
  '800': '800',
  '900': '900',
  black: '900',
  heavy: '800',
  bold: '700',
  semibold: '600',
  medium: '500',
  normal: '400',
  light: '300',
  ultralight: '200',
  thin: '100',
} as const;
