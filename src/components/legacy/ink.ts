import { Colors } from '#/design/theming/legacy-palette';
import { isVisibleOn } from '#/design/tokens/colors';

/** The colour of texts and icons on the screen's ground: white where the operator is dark. */
export const ink = (byDay = Colors.colors.BLACK) => (Colors.colors.COLORMODE ? Colors.colors.WHITE : byDay);

/** A colour of the operator on white and grey faces, where one that was chosen for a dark ground may be lost. */
export function brandInk(color = Colors.colors.PRIMARY) {
  const { BLACK, WHITE } = Colors.colors;
  return isVisibleOn(WHITE, color) ? color : BLACK;
}
