import { Colors } from '#/design/theming/legacy-palette';
import { inkOn, labelOn } from '#/design/tokens/colors';

/** The colour of texts and icons on the screen's ground: white where the operator is dark. */
export function ink(byDay = Colors.colors.BLACK) {
  const { BACKGROUND, COLORMODE, WHITE } = Colors.colors;
  return COLORMODE ? WHITE : inkOn(BACKGROUND, byDay);
}

/**
 * An operator's colour for texts on white surfaces, in a tone that can be read there: it may have been chosen
 * for a dark ground.
 */
export const brandInk = (color = Colors.colors.PRIMARY, face = Colors.colors.WHITE) => inkOn(face, color);

/** Colour of whatever floats on the map: as dark as the map is. */
export function floatingFace() {
  const { BACKGROUND, COLORMODE, WHITE } = Colors.colors;
  return COLORMODE ? BACKGROUND : WHITE;
}

/** Colour of a text or an icon on a coloured button: white, where that can be read. */
export const buttonInk = (face = Colors.colors.ACTIVE_BUTTON) => labelOn(face, Colors.colors.WHITE);
