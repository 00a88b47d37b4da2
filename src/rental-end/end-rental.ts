import { useRef } from 'react';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { RootRoute } from '#/backend/routes';
import { useTriggeredTutorial } from '#/backend/tutorials';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { NavigationService } from '#/foundation/navigation';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useActiveRental, useSheetNavigation, useSheetRouteParams } from '#/map/sheets';
import { getEndRentalRequirements, rentalOperation } from '#/rental/actions';
import { askInRide } from '#/rental/ask-in-ride';
import { givenForEnd } from '#/rental/given-for-end';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { selectIsRideChanging, selectIsRideEndChecked } from '#/rental/selectors';
import { useNextPhase } from './park-drive';

interface Options {
  /** The rider has confirmed the end already. */
  skipConfirmationAlert?: boolean;
  /** Where the rider tapped, for the operators' reports. */
  source?: string;
}

interface Ways {
  rentalId: number;
  phase: ReturnType<typeof useNextPhase>;
  end(): void;
  changePhase(): void;
}

/** Asks whether to end the ride. Some riders only want to park the vehicle for a while, or to drive on. */
const askWhetherToEnd = ({
  rentalId,
  phase: { isShut, isDriving, isAllowed, label },
  end,
  changePhase,
}: Ways) =>
  askInRide(rentalId, {
    title: strings('Map.endRentalTitle'),
    message: '',
    buttons: [
      { text: strings('Map.endRentalYes'), onPress: end },
      { text: strings('Map.endRentalNo'), style: 'cancel' },
      ...(isAllowed
        ? [{ text: isShut ? label : strings(isDriving ? 'Map.justPark' : 'Map.drive'), onPress: changePhase }]
        : []),
    ],
  });

/** Leads from the rider's wish to end a ride to the check whether it may end here, which goes on from there. */
export function useEndRentalFor(
  rentalId?: number | null,
  { skipConfirmationAlert = false, source }: Options = {},
) {
  const dispatch = useAppDispatch();
  const sheets = useSheetNavigation();
  const { track } = useAnalytics();
  const { activeRental: rental } = useActiveRental(rentalId);
  const category = useSelectedVehicleCategory(rental?.vehicle?.categoryId);
  const phase = useNextPhase(rental);
  const { findTriggeredTutorial } = useTriggeredTutorial();
  const { endRentalConfirmation, takePhotoAfterRental } = useAppSelector(selectRentalSettings);
  const isChanging = useAppSelector(selectIsRideChanging);
  const isChecked = useAppSelector(selectIsRideEndChecked);
  const isAsking = useRef(false);

  const isBusy = () => {
    const state = getState();
    return isAsking.current || selectIsRideChanging(state) || selectIsRideEndChecked(state);
  };

  async function endRental() {
    if (!rental || isBusy()) return;
    const { id } = rental;
    track(AnalyticsEvent.RentalEndTapped, { rentalId: id, ...(source && { source }) });
    if (category?.appProperties?.charging) {
      const state = givenForEnd(id).isPluggedIn ? 'finish' : 'start';
      NavigationService.navigate(RootRoute.BookingChargingProcess, { state, rentalId: id });
      return;
    }
    isAsking.current = true;
    const tutorial = await findTriggeredTutorial('END_RENTAL', rental.vehicle?.categoryId).finally(() => {
      isAsking.current = false;
    });

    const check = () => {
      dispatch(setSelectedDockingStation(null));
      dispatch(getEndRentalRequirements({ rental, navigation: NavigationService, takePhotoAfterRental }));
    };
    const end = () => {
      if (tutorial) sheets.navigate('RentalTutorial', { tutorial, callbackFunction: check });
      else check();
    };
    if (skipConfirmationAlert || !endRentalConfirmation) return end();

    const { nextOperation: operation } = phase;
    const changePhase = () => {
      track(AnalyticsEvent.ParkDriveToggled, { rentalId: id, operation, source: 'end_rental_prompt' });
      dispatch(rentalOperation({ rentalId: id, state: operation }));
    };
    askWhetherToEnd({ rentalId: id, phase, end, changePhase });
  }

  return { endRental, inProgress: isChanging || isChecked };
}

/** Ends the ride of the open sheet. */
export const useEndRental = (options?: Options) =>
  useEndRentalFor(useSheetRouteParams('ActiveRental').rentalId, options);
