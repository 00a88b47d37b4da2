import { useEffect } from 'react';
import { closeBookingDialog, setBookingState } from '#/foundation/actions/map';
import { analytics, useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { FIRST_SECTION } from '#/foundation/constants';
import { NavigationService, useAppNavigation } from '#/foundation/navigation';
import { dispatch, getState, useAppSelector } from '#/foundation/store';
import { type DialogStep, getBookingFlowMode } from './flow';

const flow = 'legacy';

/** What all steps have in common: they are reported, and don't outlive the dialog, whoever closes it. */
export function useStep(step: DialogStep) {
  const { track } = useAnalytics();
  useEffect(() => {
    track(AnalyticsEvent.BookingStepViewed, { step, flow });
  }, [step]);

  const isOpen = useAppSelector(({ map }) => map.openBookingDialog);
  useEffect(() => {
    // Closing has emptied the booking: a step that stayed would offer to confirm nothing.
    if (!isOpen) NavigationService.remove(step === 'BookingCalendar' ? 'BookingStack' : step);
  }, [isOpen, step]);
}

/** For the way back in a step's header. */
export const returnToSection = (section: string) => void dispatch(setBookingState(section));

function abandon(lastScreen: DialogStep) {
  const mode = getBookingFlowMode(getState().map.bookingData.editedBooking);
  analytics.track(AnalyticsEvent.BookingFlowAbandoned, { lastScreen, mode, flow });
  dispatch(closeBookingDialog());
  dispatch(setBookingState(FIRST_SECTION));
}

/** Closes the dialog when the rider gives up, on whatever step. */
export function closeDialog(lastScreen: DialogStep) {
  abandon(lastScreen);
  NavigationService.navigate('Map');
}

/**
 * Who steps back out of the dialog's first screen has closed it: the next station must open it again. Another
 * vehicle for a trip begins without the calendar.
 */
export function useClosedByBack(step: 'BookingCalendar' | 'ChooseVehicleType') {
  const navigation = useAppNavigation();
  useEffect(
    () =>
      navigation.addListener('beforeRemove', () => {
        const isFirst = step === 'BookingCalendar' || !NavigationService.isOpen('BookingStack');
        if (isFirst && getState().map.openBookingDialog) abandon(step);
      }),
    [navigation, step],
  );
}
