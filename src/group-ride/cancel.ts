import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useActiveRental, useSheetNavigation } from '#/map/sheets';
import { showAlert } from '#/platform/alert';
import { useGroupActionLock } from './action-lock';
import { isRunningRow, isWaitingRow } from './rows';
import { groupReset, selectIsGroupSetUp } from './state';
import { useGroupRows } from './use-group-rows';

export function useLeaveGroupSetup() {
  const dispatch = useAppDispatch();
  const sheets = useSheetNavigation();
  const isRiding = useActiveRental().activeRentals.length > 0;
  return () => {
    dispatch(groupReset());
    if (isRiding) sheets.navigate('ActiveRental', { rentalId: null });
    else sheets.dismiss('ActiveRental');
  };
}

/** Gives a group up before anything runs: vehicles that wait are held for nobody and cost nothing. */
export function useCancelGroupRide() {
  const { track } = useAnalytics();
  const isSetUp = useAppSelector(selectIsGroupSetUp);
  const rows = useGroupRows();
  const { isBusy } = useGroupActionLock();
  const leave = useLeaveGroupSetup();
  const waiting = rows.filter(isWaitingRow);
  // A vehicle that was started costs money even before its ride is listed.
  const isVisible = isSetUp && !rows.some(isRunningRow) && !waiting.some(({ vehicle }) => vehicle.rentalId);
  const canCancel = isVisible && !isBusy;
  const cancel = () => {
    if (!canCancel) return;
    showAlert({
      title: strings('GroupRide.cancelConfirm.title'),
      message: strings('GroupRide.cancelConfirm.message'),
      cancelable: true,
      buttons: [
        { text: strings('GroupRide.cancelConfirm.keepGroup'), style: 'cancel' },
        {
          text: strings('GroupRide.cancelGroupRide'),
          style: 'destructive',
          onPress: () => {
            track(AnalyticsEvent.GroupRideCancelled, { waitingCount: waiting.length });
            leave();
          },
        },
      ],
    });
  };
  return { isVisible, canCancel, cancel };
}
