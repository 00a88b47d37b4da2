import { Colors } from '#/design/theming/legacy-palette';
import { checkIfValueIsHexColor } from '#/foundation/colors';
import { useAppSelector } from '#/foundation/store';

/** The operator's, if it is one. */
export const useRadarColor = () =>
  checkIfValueIsHexColor(useAppSelector(({ auth }) => auth.settings.radar.radiusColor)) ||
  Colors.colors.BLUE_200;
