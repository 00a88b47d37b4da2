/*
 * Shows one of two instruction screens, depending on the route's `state`: first the way to the
 * charging slides, later the button that ends the ride. Ending goes back to the map, notes that
 * the car is plugged in and then dispatches the check of what the ride's end requires. The
 * `rentalId` travels through the route parameters from screen to screen, so that the ride picked
 * at the beginning is the one that ends.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { InstructionScreen } from '#/bookings/pick-up/instruction';
import { ButtonSubmit } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { BOOKING_CHARGING_PROCESS_STATES } from '#/foundation/constants';
import { NavigationService, useAppNavigation, useRoute } from '#/foundation/navigation';
import { getState, useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { getEndRentalRequirements } from '#/rental/actions';
import { givenForEnd } from '#/rental/given-for-end';
import { findOperatedRental } from '#/rental/ride-records';
import { selectAllRentals, selectIsRideEndChecked, selectRental } from '#/rental/selectors';

const { START, FINISH } = BOOKING_CHARGING_PROCESS_STATES;

interface ChargingProcessParams {
  /** "start" before the vehicle is plugged in, "finish" after it. */
  state?: string;
  /** The ride to end; without it, the current one. */
  rentalId?: number;
}

/**
 * Adds this screen's parameters to the app's shared route types. They may be undefined, which is
 * why the code below reads them with a fallback.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    BookingChargingProcess: ChargingProcessParams | undefined;
  }
}

/**
 * Adds a field to the record that `givenForEnd` keeps per ride.
 */
declare module '#/rental/given-for-end' {
  interface GivenForEnd {
    /** The car hangs on its charging cable. */
    isPluggedIn?: boolean;
  }
}

/**
 * The back button exists on the finish screen alone and returns to the slides with the same ride;
 * closing goes back one screen in either state.
 */
export const bookingChargingProcessNavigationOptions = ({
  navigation,
  route: { params },
}: ScreenProps<ChargingProcessParams>) =>
  screenHeader({
    back:
      params?.state === FINISH
        ? { onPress: () => navigation.navigate('BookingChargingScreens', { rentalId: params.rentalId }) }
        : undefined,
    close: { onPress: () => navigation.goBack() },
  });

/**
 * Returns the handler for the button. It reads the store when pressed, not when drawn, so a ride
 * that has changed while the screen was open is seen as it is now.
 */
function useEndChargedRental(rentalId?: number) {
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  return () => {
    const state = getState();
    const rental = findOperatedRental(rentalId, selectRental(state), selectAllRentals(state));
    // Comes before the checks, so the rider gets back to the map even if there is no ride left to
    // end.
    navigation.navigate('Map');
    // A second press while the end is already being checked must not start another check.
    if (!rental || selectIsRideEndChecked(state)) return;
    // Has to be noted before the dispatch below, so that it is already there when the requirements
    // are looked at.
    givenForEnd(rental.id).isPluggedIn = true;
    const { takePhotoAfterRental } = selectRentalSettings(state);
    dispatch(getEndRentalRequirements({ rental, navigation: NavigationService, takePhotoAfterRental }));
  };
}

/** Leads to the charging cable before the ride on a vehicle that must be charging ends, and ends it after that. */
export function BookingChargingProcess() {
  const { state, rentalId } = useRoute('BookingChargingProcess').params ?? {};
  const navigation = useAppNavigation();
  const endRental = useEndChargedRental(rentalId);
  // The last valid step, undefined until one has come.
  const [shown, setShown] = useState<string>();
  // Sets the state during rendering, which React allows as long as it settles: once `shown` equals
  // `state` the condition is false. With "start" shown, a missing or unknown `state` changes
  // nothing, and the start screen stays.
  if (state !== shown && (state === START || state === FINISH)) setShown(state);

  const { BACKGROUND, SUCCESS } = Colors.colors;
  if (shown === START) {
    return (
      <InstructionScreen
        icon="phone-charger"
        title={strings('Bookings.chargingProcess.initialScreen.title')}
        description={strings('Bookings.chargingProcess.initialScreen.description')}
      >
        <ButtonSubmit
          text={strings('Bookings.chargingProcess.start')}
          call={() => navigation.navigate('BookingChargingScreens', { rentalId })}
        />
      </InstructionScreen>
    );
  }
  if (shown === FINISH) {
    return (
      <InstructionScreen
        icon="check"
        iconColor={inkOn(BACKGROUND, SUCCESS)}
        title={strings('Bookings.chargingProcess.finishScreen.title')}
        description={strings('Bookings.chargingProcess.finishScreen.description')}
      >
        <ButtonSubmit text={strings('Bookings.chargingProcess.endRental')} call={endRental} />
      </InstructionScreen>
    );
  }
  // Reached when no valid step has come yet: a plain background instead of instructions that might
  // be wrong.
  return <View style={{ flex: 1, backgroundColor: BACKGROUND }} />;
}
