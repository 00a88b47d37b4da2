import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';

/** Cards are white, or a little lighter than the ground where the operator is dark. */
export const cardFace = () => (Colors.colors.COLORMODE ? Colors.colors.BLACK_200 : Colors.colors.WHITE);

/** The colour of texts and icons on a card: white where the operator is dark. */
export const cardInk = (byDay = Colors.colors.BLACK_100) =>
  Colors.colors.COLORMODE ? Colors.colors.WHITE : inkOn(cardFace(), byDay);
