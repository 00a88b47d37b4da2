import { Colors } from '#/design/theming/legacy-palette';

/** The colour of texts and icons on the screen's ground: white where the operator is dark. */
export const ink = (byDay = Colors.colors.BLACK) => (Colors.colors.COLORMODE ? Colors.colors.WHITE : byDay);
