/*
 * Shows a notice while a radar is active and, on a press, opens the radar's sheet and moves the
 * camera to its place. Everything shown comes from the store, so the notice goes away by itself
 * once the radar ends, the rider is no longer authorized or a rental becomes active.
 */
import { isAuthorized } from '#/backend/auth/selectors';
import { getContrastingTextColor, Icon } from '#/design';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { getActiveRadar, openRadarModal } from '#/rental/actions';
import { selectActiveRadar, selectRental } from '#/rental/selectors';
import { useRadarColor } from '../radar/color';
import { useMapActions, useNavigateToRadarSheet } from '../sheets';
import { RadarTestID } from '../test-ids';
import { Notice } from './notice';

/** The camera that shows the radar's whole circle, with room for its sheet below. */
const CIRCLE = { zoom: 12.5, shift: 0.0138 };

/** Tells that the app looks out for a vehicle. The rider sees where, and can change it. */
export function RadarStatusModal() {
  const dispatch = useAppDispatch();
  const { moveToLocation } = useMapActions();
  const openSheet = useNavigateToRadarSheet();
  const isActive = useAppSelector(({ auth }) => auth.settings.radar.active);
  const ground = useRadarColor();
  // Only the first entry counts; with no list or an empty one this is undefined and nothing is
  // drawn.
  const radar = useAppSelector((state) => selectActiveRadar(state)?.[0]);
  const isShown = useAppSelector((state) => isAuthorized(state) && selectRental(state).state !== 'ACTIVE');
  if (!isActive || !radar || !isShown) return null;

  const open = () => {
    dispatch(openRadarModal(true));
    dispatch(getActiveRadar());
    openSheet();
    // The stored pair has longitude first, while moveToLocation takes latitude first.
    const [longitude, latitude] = radar.position?.coordinates ?? [];
    // Compared with undefined because 0 is a real coordinate. Without a position the sheet still
    // opens and the camera stays.
    if (latitude === undefined || longitude === undefined) return;
    moveToLocation(latitude, longitude, true, true, CIRCLE.zoom, CIRCLE.shift);
  };
  return (
    <Notice
      icon="Radar"
      tile={{ ground, ink: getContrastingTextColor(ground) }}
      title={strings('Radar.modalTitle')}
      detail={radar.address}
      onPress={open}
      testID={RadarTestID.statusButton}
    >
      <Icon name="MoreHorizontal" size="5" color="icon.sub" />
    </Notice>
  );
}
