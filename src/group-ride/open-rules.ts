/*
 * Holds the two ways into a group: the rules, opened for acceptance, and the scanner for one more
 * vehicle. useAddGroupVehicle picks between them by the store's state, and falls back to
 * useOpenGroupRideRules while no group is set up.
 */
import { useCallback } from 'react';
import { useToast } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { NavigationService } from '#/foundation/navigation';
import { getState, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useActiveRental, useAuthorizedAction, useSheetNavigation } from '#/map/sheets';
import { useGroupCapacity } from './capacity';
import type { GroupRideRulesParams } from './rules-screen';
import { selectIsGroupBusy, selectIsGroupSetUp } from './state';

/** Leads to the rules, which a rider accepts before leading a group. */
export function useOpenGroupRideRules() {
  const authorized = useAuthorizedAction();
  const { track } = useAnalytics();
  const isRiding = useActiveRental().activeRentals.length > 0;
  // Tracking stands inside the authorized action, so a tap is reported only when that action runs.
  return useCallback(
    (source: string, params?: Pick<GroupRideRulesParams, 'seed' | 'scanFirst'>) =>
      authorized(() => {
        const { GroupRideTapped, GroupRideTappedDuringRental } = AnalyticsEvent;
        track(isRiding ? GroupRideTappedDuringRental : GroupRideTapped, { source });
        NavigationService.navigate('GroupRideRules', { mode: 'accept', source, ...params });
      }),
    [authorized, track, isRiding],
  );
}

/** Leads from the group to the scanner for its next vehicle. */
export function useAddGroupVehicle() {
  const { track } = useAnalytics();
  const { showError } = useToast();
  const sheets = useSheetNavigation();
  const openRules = useOpenGroupRideRules();
  const { fullLimit } = useGroupCapacity();
  const isBusy = useAppSelector(selectIsGroupBusy);
  const add = () => {
    // Reads the store at the moment of the tap, because isBusy holds the value of the last render
    // and a second quick tap could come before the next one.
    const state = getState();
    if (selectIsGroupBusy(state)) return;
    // Only undefined lets the add go on. A limit stops it with a toast, whether or not the group
    // is set up.
    if (fullLimit !== undefined) {
      showError(strings('GroupRide.groupFullToast', { limit: fullLimit }));
      track(AnalyticsEvent.GroupVehicleAddFailed, { reason: 'group_full' });
    } else if (selectIsGroupSetUp(state)) {
      // The sheet turns to the whole group first, so that this view is already there when the
      // camera closes.
      sheets.navigate('ActiveRental', { view: 'all' });
      NavigationService.navigate('Camera', { purpose: 'groupAdd' });
    } else openRules('group_add_vehicle');
  };
  return { add, isBusy };
}
