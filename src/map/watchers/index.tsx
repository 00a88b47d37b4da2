import { useEffect } from 'react';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { logoutUser } from '#/foundation/actions/auth';
import { useAppSelector } from '#/foundation/store';
import { listenerMiddleware } from '#/foundation/workflow/listeners';
import { useGroupRideWatcher } from '#/group-ride/watcher';
import { selectIsPickUpSheetVisible } from '#/rental/sheet-selectors';
import { type MapActions, useSheetNavigation } from '../sheets';
import { useVehicleDeepLinkWatcher } from './linked-vehicle';
import { useActiveRentalWatcher } from './rental';
import { useReservationExpiryWatcher } from './reservation';

/** A booked vehicle that can be picked up has its sheet open. */
function usePickUpSheetWatcher() {
  const { navigate, dismiss } = useSheetNavigation();
  const isDue = useAppSelector(selectIsPickUpSheetVisible);
  useEffect(() => {
    if (isDue) navigate('PickUpBookedVehicle');
    else dismiss('PickUpBookedVehicle');
  }, [isDue, navigate, dismiss]);
}

function useLogoutActionWatcher() {
  const { dismissAll } = useSheetNavigation();
  useEffect(
    () => listenerMiddleware.startListening({ actionCreator: logoutUser, effect: dismissAll }),
    [dismissAll],
  );
}

type Props = Pick<MapActions, 'openVehicle'>;

/** Holds, rides and pick-ups bring up their sheets by themselves. In this order: a ride comes before a hold. */
function SheetWatchers({ openVehicle }: Props) {
  usePickUpSheetWatcher();
  useReservationExpiryWatcher();
  useGroupRideWatcher();
  useActiveRentalWatcher();
  useVehicleDeepLinkWatcher({ openVehicle });
  return null;
}

/** All that makes the map act on its own. The older sheets see to themselves. */
export function MapWatchers(props: Props) {
  const { dismissAll } = useSheetNavigation();
  const hasSheets = useNewVehicleSheetUiEnabled();
  useLogoutActionWatcher();
  // The app starts with the features that the operator had switched on last time. Sheets that opened by them would
  // stay open.
  useEffect(() => {
    if (!hasSheets) dismissAll();
  }, [hasSheets, dismissAll]);
  return hasSheets && <SheetWatchers {...props} />;
}
