import { getWritingDirection } from './layout-direction';

interface LegacyColors {
  /** True in dark mode. */
  COLORMODE?: unknown;
  WHITE: string;
  BLACK: string;
}

/** The two text styles of the legacy screens. */
export function fontFamilies(colors: LegacyColors) {
  const shared = {
    color: colors.COLORMODE ? colors.WHITE : colors.BLACK,
    writingDirection: getWritingDirection(),
  } as const;
  return {
    title: { ...shared, fontSize: 16, fontWeight: '700' },
    text: { ...shared, fontSize: 14 },
  } as const;
}
