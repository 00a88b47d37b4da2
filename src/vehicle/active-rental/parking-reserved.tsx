/*
 * Shows the spot reserved for the vehicle at a docking station. `useReservedParking` joins the
 * ride's station id with the loaded stations and the operator's setting, and returns null when
 * there is nothing to show. Otherwise it gives the station, if known, and two actions: `open`
 * leads to the station's sheet, `lead` to a choice of navigation. The component turns these into a
 * row whose text opens the station and whose trailing button starts the directions.
 */
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { ActionRow } from '#/components/action-row';
import { Settings, useSettings } from '#/components/settings';
import { Icon, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { showNavigationPicker } from '#/foundation/places/navigation-picker';
import type { Rental } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useNavigateToDockingStationSheet } from '#/map/sheets';
import { useTrackVehicleSheetAction } from '../tracking';
import { useShownRental } from './view';

/** The place at a docking station that waits for the vehicle, and the ways to see it and to get there. */
export function useReservedParking(rental: Rental | undefined) {
  const dispatch = useAppDispatch();
  const { hasSetting } = useSettings();
  const { track } = useAnalytics();
  const trackAction = useTrackVehicleSheetAction();
  const openStation = useNavigateToDockingStationSheet();
  const reservedId = rental?.station?.reservedReturnStationId as number | string | null | undefined;
  const stations = useAppSelector(({ docking }) => docking.getDockingStations.dockingStations);
  // The id may come as a number or as a string, so both sides are compared as strings: 12 finds
  // the station '12'.
  const station = stations.find(({ id }) => String(id) === String(reservedId));
  const isOffered = hasSetting(Settings.DOCKING_STATIONS, (setting) => setting?.reserveSpot);
  // Until the stations are known, the place has no name. At a station that was taken down there is none.
  const isGone = !station && stations.length > 0;
  // Stands below the hooks, which must run on each render. The test against null keeps an id of 0.
  if (!rental || reservedId == null || isGone || !isOffered) return null;

  // Coordinates are stored with the longitude first, while the navigation picker below takes the
  // latitude first. Mixing them up would lead the rider to another part of the world.
  const [longitude, latitude] = station?.info?.position?.coordinates ?? [];
  // Compared with undefined because 0 is a valid coordinate, on the equator or the prime meridian.
  const isPlaceKnown = longitude !== undefined && latitude !== undefined;
  const lead = () => {
    // The row can be visible before the station is loaded; a tap on directions then does nothing
    // and isn't tracked.
    if (!isPlaceKnown) return;
    trackAction('parking_spot_directions', { rentalId: rental.id });
    void showNavigationPicker(latitude, longitude);
  };
  const open = () => {
    track(AnalyticsEvent.DockingStationOpened, {
      stationId: station?.id ?? reservedId,
      availableVehicleCount: station?.availability?.totalAvailableVehiclesCount,
      source: 'parking_reserved',
    });
    // Null replaces a station chosen earlier, which would otherwise stay selected while the sheet
    // opens for another id.
    dispatch(setSelectedDockingStation(station ?? null));
    openStation({ id: reservedId });
  };
  return { station, isPlaceKnown, lead, open };
}

export function ActiveRentalParkingReserved() {
  const styles = useStyles(sheet);
  const reserved = useReservedParking(useShownRental());
  if (!reserved) return null;
  const { station, lead, open } = reserved;
  return (
    <ActionRow
      icon="Parking"
      title={
        <Text variant="paragraph.medium" accessibilityRole="button" onPress={open}>
          {strings('ParkingReservation.parkingSpotReserved')}
        </Text>
      }
      subtitle={station?.name}
      hasButtons
      onPress={open}
      trailing={
        <PressableWithScale
          accessibilityRole="button"
          accessibilityLabel={strings('StationDetails.directions')}
          onPress={lead}
          style={styles.direction}
        >
          <Icon name="Direction" />
        </PressableWithScale>
      }
    />
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  direction: {
    padding: spacing['3'],
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.sm,
  },
}));
