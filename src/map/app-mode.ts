import { useCallback } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { CUSTOM_LOCATION, FREE_FLOATING, STATION_BASED } from '#/foundation/constants';
import { notes } from '#/foundation/notes';
import { type RootState, useAppDispatch } from '#/foundation/store';
import { isEmpty } from '#/foundation/values';
import { type AppMode, closeChooseEndStation, setModeApp, setModeDialogChecked } from '#/rental/actions';
import { selectAppMode, selectIsRentalActive } from '#/rental/selectors';

/** Set once the rider has read what it means to book at a station. */
export const MODE_INFO_SEEN = 'isModeInfoDialogSeen';

/** Changes between vehicles around the rider and booking at stations. True: explain the stations first. */
export function useSetAppMode() {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  return useCallback(
    async (mode: Exclude<AppMode, 'CUSTOM_LOCATION'>) => {
      track(AnalyticsEvent.AppModeButtonClick, { mode });
      dispatch(setModeDialogChecked());
      const isNew = mode === STATION_BASED && !(await notes.read(MODE_INFO_SEEN));
      dispatch(closeChooseEndStation());
      dispatch(setModeApp(mode));
      return isNew;
    },
    [dispatch, track],
  );
}

export const selectIsStationMode = (state: RootState) => {
  const mode = selectAppMode(state);
  return mode === STATION_BASED || mode === CUSTOM_LOCATION;
};

/**
 * Where the operator has both free-floating vehicles and stations, an arrow in the menu's place leads back from
 * the stations.
 */
export const selectCanSwitchToOnDemand = (state: RootState) => {
  const { booking, freeFloating } = state.auth.settings.booking;
  return (
    booking === true && freeFloating === true && selectIsStationMode(state) && !selectIsRentalActive(state)
  );
};

export const selectIsOnDemand = (state: RootState) => selectAppMode(state) === FREE_FLOATING;

/** The station that the older booking dialog is about. */
export const selectChosenStation = ({ map }: RootState) =>
  isEmpty(map.selectedBranch) ? null : map.selectedBranch;
