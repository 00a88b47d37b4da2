import type { LegacyPalette } from '#/design/theming/legacy-palette';
import { Env } from '#/foundation/device/env';

/** How this build looks before the operator's settings are there. */
const { SPLASH, THEME } = Env;

export const SPLASH_SCREEN = {
  type: SPLASH.type,
  image: SPLASH.image,
  splashBackground: SPLASH.background,
} as const;

/** Of the texts on the screen with the ways to sign in. */
export const customLoginTextColor = (colors: LegacyPalette) =>
  colors[(THEME.loginTextColor ?? 'WHITE') as 'WHITE'] ?? colors.WHITE;

/** Lies over that screen's own styles: its logo stands as this build has it, margins included. */
export function customLoginOptionsComponentStyle() {
  if (!THEME.loginLogo) return {};
  const { width, height, marginHorizontal, marginBottom, marginTop } = THEME.loginLogo;
  return { logo: { width, height, marginHorizontal, marginBottom, marginTop } };
}

/** Lies over the sign-in buttons' own styles, which are black. */
export const customButtonAuthStyle = (colors: LegacyPalette) =>
  THEME.compactAuthButton
    ? {
        container: {
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'center',
          alignSelf: 'center',
          width: '47%',
          height: 54,
          borderRadius: 8,
          backgroundColor: colors.PRIMARY,
        } as const,
      }
    : {};
