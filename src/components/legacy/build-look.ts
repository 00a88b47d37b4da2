import type { LegacyPalette } from '#/design/theming/legacy-palette';
import { Env } from '#/foundation/device/env';

/** How this build looks before the operator's settings are there. */
const { SPLASH, THEME } = Env;

export const SPLASH_SCREEN = {
  type: SPLASH.type,
  image: SPLASH.image,
  splashBackground: SPLASH.background,
} as const;

/** Colour of the texts on the screen with the ways to sign in. */
export const customLoginTextColor = (colors: LegacyPalette) =>
  colors[(THEME.loginTextColor ?? 'WHITE') as 'WHITE'] ?? colors.WHITE;

/**
 * Styles for the logo on the screen with the ways to sign in, where this build has some. They lie over the
 * screen's own.
 */
export function customLoginOptionsComponentStyle() {
  if (!THEME.loginLogo) return {};
  const { width, height, marginHorizontal, marginBottom, marginTop } = THEME.loginLogo;
  return { logo: { width, height, marginHorizontal, marginBottom, marginTop } };
}

/** Styles for the sign-in buttons, which are black otherwise. They lie over the buttons' own. */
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
