import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { selectBooking } from '#/backend/auth/selectors';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { ModalBottom, Text, Title } from '#/components/legacy';
import { FloatingButton } from '#/components/legacy/floating-button';
import { ink } from '#/components/legacy/ink';
import { DISCOUNTED, REWARDED } from '#/foundation/constants';
import { width } from '#/foundation/device/env';
import { getMapDirections } from '#/foundation/places/position';
import type { Rental } from '#/foundation/records';
import { type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { deepEqual } from '#/foundation/values';
import { getDirection, setNavigateToStart } from '#/rental/actions';
import { isRental } from '#/rental/ride-records';
import { selectIsStationMode } from '../app-mode';
import { looksAround } from '../layers/rental-route';
import { useKeepAboveSheet } from '../sheets';
import { selectIsExtendedSheet } from './conditions';
import { useChangeDialogs } from './host';

const ride = ({ map: { rental } }: RootState): Partial<Rental> => (isRental(rental) ? rental : {});

/** Riders for a company see its offer in the vehicle's sheet. */
function hasCompanyOffer(state: RootState) {
  const { businesses, memberships } = state.business.getAllBusinesses;
  const { state: rentalState, vehicle } = ride(state);
  const isSelectedHeld = rentalState === 'RESERVATION' && vehicle?.id === state.map.selectedSharingVehicle.id;
  return (
    Boolean(state.auth.settings['user.accounts']?.businessAccounts?.active) &&
    Boolean(businesses?.[0] || memberships?.[0]) &&
    rentalState !== 'ACTIVE' &&
    !isSelectedHeld
  );
}

/** How high the button stands, above whichever of the older sheets is open. */
export function selectButtonBottom(state: RootState) {
  const isRiding = ride(state).state === 'ACTIVE';
  const { selectedSharingVehicle, isOpenSharingModal } = state.map;
  const benefits = selectedSharingVehicle.benefits ?? [];
  const hasBenefit =
    !isRiding &&
    (benefits.includes(DISCOUNTED) ||
      (benefits.includes(REWARDED) && state.auth.settings.rewardStations.active));
  if (hasCompanyOffer(state)) return hasBenefit ? 440 : 360;
  if (hasBenefit) return 360;
  if (isRiding || isOpenSharingModal) return 280;
  // The button stands higher while riders choose the place to which a booked vehicle is brought: that takes the
  // map's lower edge.
  return selectIsStationMode(state) && selectBooking(state).properties.customBookingLocation ? 100 : 40;
}

function useButtonBottom(): SharedValue<number> {
  const wanted = useAppSelector(selectButtonBottom);
  const bottom = useSharedValue(wanted);
  useEffect(() => {
    bottom.value = withTiming(wanted, { duration: 300 });
  }, [wanted, bottom]);
  return bottom;
}

/**
 * Leads back to where the ride began: first on the map, then by the phone's own navigation. `bottom` is for a sheet
 * that carries the button.
 */
export function ButtonToStartLocation({ bottom: ownBottom }: { bottom?: number }) {
  const dispatch = useAppDispatch();
  const isGuided = useAppSelector(({ map }) => map.navigateToStart);
  const ends = useAppSelector(
    (state) => ({ start: ride(state).startPosition, vehicle: ride(state).vehicle?.position }),
    deepEqual,
  );
  const isRiding = useAppSelector((state) => ride(state).state === 'ACTIVE');
  const isExtended = useAppSelector(selectIsExtendedSheet);
  const inProgress = useAppSelector(({ map }) => map.getDirection.inProgress);
  const isAway = useAppSelector(looksAround);
  const change = useChangeDialogs();
  const bottom = useButtonBottom();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const aboveSheet = useKeepAboveSheet();

  useEffect(() => {
    if (!isGuided || isAway || !ends.start || !ends.vehicle) return;
    const [startLng, startLat] = ends.start.coordinates;
    const [endLng, endLat] = ends.vehicle.coordinates;
    dispatch(getDirection({ startLng, startLat, endLng, endLat }));
  }, [isGuided, isAway, ends]);

  const space = isRiding ? (isExtended ? 140 : 5) : 52;
  const place = hasSheets
    ? {
        bottom: RESTING,
        onLayout: aboveSheet.onLayout,
        customStyle: { wrapper: aboveSheet.style, button: styles.besideControls },
      }
    : {
        bottom: ownBottom ?? bottom,
        customStyle: { wrapper: { marginBottom: ownBottom === undefined ? space : 0 } },
      };
  return (
    <FloatingButton
      key={aboveSheet.key}
      left
      {...place}
      iconLeft="map-pin"
      iconRight={isRtlSet() ? 'arrows-left-long' : 'arrows-right-long'}
      text={strings(
        isGuided ? 'NavigateToStartPosition.openGoogleMaps' : 'NavigateToStartPosition.startLocation',
      )}
      inProgress={inProgress}
      onPress={() => (isGuided ? getMapDirections(ends.start) : change({ isGuideOpen: true }))}
    />
  );
}

export function NavigateToStartModal() {
  const dispatch = useAppDispatch();
  const change = useChangeDialogs();
  const close = () => change({ isGuideOpen: false });
  return (
    <ModalBottom
      isOpen
      backButtonClose
      closeModal={close}
      hasButton
      buttonText={strings('NavigateToStartPosition.startNavigation')}
      buttonOnPress={() => {
        close();
        dispatch(setNavigateToStart(true));
      }}
    >
      <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
        {strings('NavigateToStartPosition.takeMeHome')}
      </Title>
      <Text style={[styles.text, { color: ink() }]}>
        {strings('NavigateToStartPosition.startNavigationDesc')}
      </Text>
    </ModalBottom>
  );
}

const RESTING = 40;
/** The width that the controls at the other edge take. */
const CONTROLS = 88;

const styles = StyleSheet.create({
  besideControls: { maxWidth: width - CONTROLS },
  title: { fontSize: 20, fontWeight: '700', textAlign: 'center' },
  text: { fontSize: 16, lineHeight: 23, textAlign: 'center', marginVertical: 20 },
});
