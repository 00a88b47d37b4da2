import { Colors } from '#/design/theming/legacy-palette';
import { inkOn, labelOn } from '#/design/tokens/colors';

/** The colour of texts and icons on the screen's ground: white where the operator is dark. */
export function ink(byDay = Colors.colors.BLACK) {
  const { BACKGROUND, COLORMODE, WHITE } = Colors.colors;
  return COLORMODE ? WHITE : inkOn(BACKGROUND, byDay);
}

/** A colour of the operator on white faces, where one that was chosen for a dark ground may be lost. */
export const brandInk = (color = Colors.colors.PRIMARY, face = Colors.colors.WHITE) => inkOn(face, color);

/** Of what floats on the map: as dark as the map is. */
export function floatingFace() {
  const { BACKGROUND, COLORMODE, WHITE } = Colors.colors;
  return COLORMODE ? BACKGROUND : WHITE;
}

/** Of a text or an icon on a coloured button: white, where that can be read. */
export const buttonInk = (face = Colors.colors.ACTIVE_BUTTON) => labelOn(face, Colors.colors.WHITE);
