/*
 * Draws the details of the charger selected in the store, and keeps its ports and the way to it
 * current for as long as they are on screen. The component reads the selected charger and gives
 * its id to a polling hook, which asks for the ports and the directions at once and then at a
 * fixed interval. Nothing comes back from those requests directly: the component redraws when the
 * selected charger in the store changes.
 */
import { useEffect } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { OpeningTimeEntry } from '#/bookings/opening-hours';
import { BottomSheetScrollView } from '#/components/bottom-sheet';
import { getDirectionAndDistance } from '#/foundation/places/position';
import type { OCPIStation } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { openExternalURL } from '#/foundation/urls';
import { getOCPIStationPorts } from '#/rental/actions';
import { isRental } from '#/rental/ride-records';
import { OpeningTime } from '../opening-time';
import { Address, Counter, PhoneNumber, Title } from '../station-info';
import { ChargingPorts, type Port } from './ports';

/**
 * Each added field is optional because the selected point is merely cast to this type, so the
 * drawing code has to cope with any of them missing.
 */
interface Charger extends OCPIStation {
  address?: string;
  phoneNumber?: string;
  availablePortCount?: number;
  totalPortCount?: number;
  openingInformation?: { openingTimeEntries?: OpeningTimeEntry[] };
  ports?: Port[];
}

/**
 * Milliseconds between two refreshes, so four a minute.
 */
const REFRESH = 15_000;

/**
 * Shows the way to the charger from the vehicle that the rider has, which they want to charge, else from where
 * they are.
 */
function showWay({ position }: OCPIStation) {
  const { rental, isEnabledLocation } = getState().map;
  if (!position || !isEnabledLocation) return;
  // Coordinates come longitude first: [13.4, 52.5] becomes longitude 13.4 and latitude 52.5. With
  // no rental or no vehicle position, the empty array leaves both undefined and null is passed on
  // as the custom position.
  const [longitude, latitude] = (isRental(rental) && rental.vehicle?.position?.coordinates) || [];
  const isKnown = longitude !== undefined && latitude !== undefined;
  getDirectionAndDistance({ position }, { customPosition: isKnown ? { longitude, latitude } : null });
}

/**
 * Asks again and again for the charger's free ports, since drivers come and go, and for the way of a rider who
 * walks there.
 */
function useFreshCharger(id?: OCPIStation['id']) {
  const dispatch = useAppDispatch();
  const isLocated = useAppSelector(({ map }) => map.isEnabledLocation);
  useEffect(() => {
    if (id === undefined) return;
    const refresh = () => {
      // Read from the store on each tick, because the closure of a running timer would keep the
      // charger as it was when the effect started.
      const charger = getState().map.OCPIStations.selectedPoint;
      if (!charger) return;
      dispatch(getOCPIStationPorts(charger));
      showWay(charger);
    };
    // An interval first fires after its full delay, so the first refresh is made by hand.
    refresh();
    const timer = setInterval(refresh, REFRESH);
    // Clearing the timer keeps a single one running when the id changes. The location flag is a
    // dependency so that switching location on brings the way at once instead of at the next tick.
    return () => clearInterval(timer);
  }, [id, isLocated]);
}

/** A public charger, for both generations of sheets. */
export function OCPIStationContent() {
  const charger = useAppSelector(({ map }) => map.OCPIStations.selectedPoint as Charger | null);
  const { bottom } = useSafeAreaInsets();
  useFreshCharger(charger?.id);
  if (!charger) return null;
  const { name = '', address, position, phoneNumber, ports = [], openingInformation } = charger;
  // The counter needs a number of free ports and a total above zero: 0 of 4 is shown, 0 of 0 is
  // not.
  const { availablePortCount, totalPortCount } = charger;
  return (
    <BottomSheetScrollView
      containerProps={{ style: { paddingHorizontal: 26, paddingTop: 8, paddingBottom: 30 + bottom } }}
    >
      <Title
        name={name}
        RightComponent={
          typeof availablePortCount === 'number' && totalPortCount ? (
            <Counter count={availablePortCount} maxCount={totalPortCount} />
          ) : null
        }
      />
      {address ? <Address address={address} position={position} /> : null}
      <ChargingPorts ports={ports} />
      {phoneNumber ? (
        <PhoneNumber phoneNumber={phoneNumber} onPress={() => void openExternalURL(`tel:${phoneNumber}`)} />
      ) : null}
      {openingInformation?.openingTimeEntries && (
        <OpeningTime timeEntries={openingInformation.openingTimeEntries} />
      )}
    </BottomSheetScrollView>
  );
}
