import { Colors } from '#/design/theming/legacy-palette';

/** The calendar's grays were made for a white ground; operators who are dark get them turned round. */
export function calendarLook() {
  const { BACKGROUND, BLACK_200, COLORMODE, DARK_80, GRAY_700, GRAY_800, WHITE } = Colors.colors;
  return COLORMODE
    ? { ground: BACKGROUND, number: WHITE, cap: WHITE, capNumber: DARK_80, band: BLACK_200, faint: GRAY_700 }
    : {
        ground: BACKGROUND,
        number: DARK_80,
        cap: DARK_80,
        capNumber: WHITE,
        band: GRAY_800,
        faint: GRAY_700,
      };
}
