import { Colors } from '#/design/theming/legacy-palette';
import { checkIfValueIsHexColor } from '#/foundation/colors';
import { useAppSelector } from '#/foundation/store';

/** The operator's colour for the radar, if it is a valid one. */
export const useRadarColor = () =>
  checkIfValueIsHexColor(useAppSelector(({ auth }) => auth.settings.radar.radiusColor)) ||
  Colors.colors.BLUE_200;
