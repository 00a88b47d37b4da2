import { useEffect, useRef, useState } from 'react';
import { usePickUpStep } from '#/bookings/pick-up/steps';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { reportFlowFailure } from '#/foundation/crash-reports/flow-failure';
import { showErrorAlert } from '#/foundation/failure/error-alert';
import { NavigationService, useAppNavigation, useRoute } from '#/foundation/navigation';
import type { CustomTutorial, RentalType } from '#/foundation/records';
import { getState } from '#/foundation/store';
import { delay, isEmpty } from '#/foundation/values';
import { type AddVehicleToGroupByCode, GROUP_ADD_FAILURE_TOAST_MS } from '#/group-ride/add-vehicle';
import { useSheetNavigation } from '#/map/sheets';
import { toPaymentMode, trackPaymentModeSelected } from '#/payment/analytics';
import { hideKeyboard } from '#/platform/keyboard';
import { findInsurance } from '#/rental/insurance';
import { isRental } from '#/rental/ride-records';
import { useInsuranceOptionPrompt, usePaymentTypePrompt } from '#/rental-start/prompts';
import { runRentalFlow } from '#/rental-start/run-rental-flow';
import { useRentalTutorials } from '#/rental-start/tutorials';
import { handleQRCodeForBooking } from './booking-pick-up';
import { useFindVehicle } from './find-vehicle';
import { findHoldToStart, StartFailure, useStartByCode } from './requests';
import { RentState } from './scan-animation';
import { type ScanInput, trackScanBy } from './track-scan';

/** Milliseconds. */
const SEEN = 1000;

interface OpenTutorial {
  tutorial: CustomTutorial;
  callbackFunction(): void;
}

const trackChoice = (type: RentalType) => trackPaymentModeSelected(toPaymentMode(type));

/** The category of a vehicle that the app knows by its code. */
function findCategoryId(code: string) {
  const { getAllVehicles, selectedSharingVehicle: selected } = getState().map;
  const listed = getAllVehicles.vehicles.find((vehicle) => vehicle.code === code);
  return listed?.categoryId ?? (selected.code === code ? selected.categoryId : undefined);
}

/** Thrown when an earlier request of the rider is still on its way: they may scan again. */
const underWay = new Error('Another request is under way');

/**
 * Leads from a vehicle's code to what the rider wanted: a look at it, a ride on it, a booked one, or one more for
 * the group.
 */
export function useUnlock(addToGroup?: AddVehicleToGroupByCode) {
  const { params } = useRoute('Camera');
  const navigation = useAppNavigation();
  const pickUpStep = usePickUpStep('Camera');
  const sheets = useSheetNavigation();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const findVehicle = useFindVehicle();
  const startByCode = useStartByCode();
  const askWhoPays = usePaymentTypePrompt(trackChoice);
  const offerInsurance = useInsuranceOptionPrompt();
  const { presentFirstRentalTutorial, findTriggeredTutorial } = useRentalTutorials();
  const [rentState, setRentState] = useState<RentState>(RentState.SCANNING);
  const [tutorial, setTutorial] = useState<OpenTutorial>();
  const rejectedCode = useRef<string>(undefined);
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  /** Closes the scanner, but no other screen when the answer comes after the rider has left. */
  const close = () => {
    if (!isOpen.current) return;
    if (navigation.isFocused()) navigation.goBack();
    else NavigationService.remove('Camera');
  };
  const scanAgain = () => setRentState(RentState.SCANNING);

  const join = async (add: AddVehicleToGroupByCode, code: string, input: ScanInput) => {
    rejectedCode.current = undefined;
    const result = await add(code, input === 'manual' ? 'code' : 'scan');
    if (result.ok) return close();
    scanAgain();
    // Terms can be accepted at once, and then the same code may be scanned again.
    if (result.reason === 'terms_required') return;
    rejectedCode.current = code;
    await delay(GROUP_ADD_FAILURE_TOAST_MS);
    if (rejectedCode.current === code) rejectedCode.current = undefined;
  };

  const start = async (code: string, type: RentalType | undefined, input: ScanInput) => {
    const trackScan = trackScanBy(input);
    const findOffer = () => findInsurance({ vehicleCode: code });
    const isInsured = Boolean(await offerInsurance(findOffer, params?.withInsurance === true));

    const createRental = async () => {
      setRentState(RentState.RENTING);
      try {
        const vehicle = await startByCode({ code, type, isInsured });
        if (!vehicle) throw underWay;
        trackScan('success', 'start_rental', { vehicle });
        setRentState(RentState.RENTED);
        delay(SEEN).then(close);
        return undefined;
      } catch (error) {
        if (!(error instanceof StartFailure)) {
          scanAgain();
          throw error;
        }
        // The workflow has told the rider why.
        if (!error.started) trackScan('failure', 'start_rental', { reason: error.message });
        close();
        throw error;
      }
    };
    await runRentalFlow({
      createRental,
      startReservation: createRental,
      // The older sheet of a ride opens by itself.
      openActiveRentalSheet: () => hasSheets && sheets.navigate('ActiveRental'),
      categoryRequestsCleanlinessRating: false,
      openCleanlinessRatingSheet: () => {},
      setIsLoading: () => {},
      async presentFirstRentalTutorial(proceed) {
        const isOpen = await presentFirstRentalTutorial(() => proceed().catch(() => {}));
        // The scanner is ready again for a rider who goes back to it.
        if (isOpen) scanAgain();
        return isOpen;
      },
      findPreRentalTutorial: () => findTriggeredTutorial('START_RENTAL', findCategoryId(code)),
      openTutorialSheet: (shown, proceed) =>
        setTutorial({ tutorial: shown, callbackFunction: () => void proceed().catch(() => {}) }),
    });
  };

  const unlock = async (code: string, input: ScanInput) => {
    setRentState(RentState.READ);
    hideKeyboard();
    if (params?.purpose === 'groupAdd' && addToGroup) return join(addToGroup, code, input);
    const { selectedSharingVehicle, rental, allRentals, activeBooking } = getState().map;
    // Who has a booking may also take another vehicle: only its own pick-up wants the booked one.
    if (params?.nextScreens || params?.pickUpVehicle) {
      // Once an earlier step has had the vehicle handed over, it is that of a ride. The rider may have others.
      const isRidden = params.vehiclePickedUp && isEmpty(activeBooking.booking);
      const ridden = allRentals.find(({ vehicle }) => vehicle?.code === code) ?? rental;
      const booked = isRidden ? ridden : activeBooking.booking;
      if (booked && !isEmpty(booked))
        return handleQRCodeForBooking(booked, code, pickUpStep, trackScanBy(input), scanAgain);
    }
    if (isEmpty(selectedSharingVehicle) && !isRental(rental)) {
      await findVehicle(code, trackScanBy(input), () => isOpen.current);
      return close();
    }
    const type = findHoldToStart(getState()) ? undefined : await askWhoPays();
    try {
      await start(code, type, input);
    } catch (error) {
      if (error instanceof StartFailure || error === underWay) return;
      reportFlowFailure(error, { flow: 'rental', step: 'start' });
      showErrorAlert();
      close();
    }
  };

  const closeTutorial = () => {
    setTutorial(undefined);
    scanAgain();
  };
  return {
    rentState,
    setRentState,
    unlock,
    close,
    tutorial,
    closeTutorial,
    isRejected: (code: string) => code === rejectedCode.current,
  };
}
