/*
 * Lets the rider pick a return station and hands it to the station-and-dates screen as its
 * `endStation` param. The pick is reported to analytics just before navigating.
 */
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { StationPicker } from '../booking-dialog/station-picker';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /**
     * The params as a whole may be undefined, so the screen reads them with `?.` and can open
     * without a pick-up station.
     */
    EndStationSelectionScreen: { startStationId?: number } | undefined;
  }
}

export function EndStationSelectionScreen({ route }: { route: RouteOf<'EndStationSelectionScreen'> }) {
  const { track } = useAnalytics();
  const navigation = useAppNavigation();
  return (
    <StationPicker
      startStationId={route.params?.startStationId}
      onPick={(endStation) => {
        const { id: stationId, name: stationName } = endStation;
        track(AnalyticsEvent.ReturnLocationSelected, { stationId, stationName, flow: 'legacy' });
        // The screen below keeps its own pick-up station.
        navigation.navigate('StationAndDateSelectionScreen', { endStation } as never);
      }}
    />
  );
}
