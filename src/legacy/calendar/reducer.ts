import { estimateProlongation } from '#/backend/endpoints';
import type {
  BookingDraft,
  closeBookingDialog as closeDialog,
  setBookingData as setData,
} from '#/foundation/actions/map';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { toEpochMs } from '#/foundation/dates/time-spans';
import { bodyOf, isErrorCode } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { type AppDispatch, getState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import {
  type Availability,
  type CalendarState,
  changeZones,
  restart,
  selectDay,
  showAvailability,
  type Zones,
} from './state';
import { createDate } from './time-slots';

export type CalendarAction =
  | { type: 'SELECT_DATE' | 'SELECT_START_TIME' | 'SELECT_END_TIME'; payload: string }
  | { type: 'SET_ZONES'; payload: Zones }
  | { type: 'SET_AVAILABILITY_DATES'; payload: Availability }
  /** With `filter`, the period is only kept for the search, and nothing is booked. */
  | { type: 'FINISH'; filter: boolean }
  | { type: 'CANCEL' | 'CLEAR' };

export interface CalendarCallbacks {
  /** Called once the period is stored, with the step that follows. */
  onFinish(nextStep: 'ChooseBookingType' | 'InfoSection'): void;
  onCancel(): void;
}

interface ExtensionPrice {
  pricing?: { timePrice?: { timeTotalGross?: number; timeTotalNet?: number } };
  additions?: { code: string }[];
}

/** Whether the dialog still waits for the extension of this booking. */
const isExtending = (id: number) => {
  const { openBookingDialog, bookingData } = getState().map;
  return openBookingDialog && bookingData.editedBooking?.id === id;
};

/**
 * What follows from each tap. The function given back also tells the rider, the store and the operator, so it must
 * be called once for each action, and not by React.
 */
export function createReducer(
  callbacks: CalendarCallbacks | undefined,
  dispatch: AppDispatch,
  setBookingData: typeof setData,
  closeBookingDialog: typeof closeDialog,
) {
  let latestQuestion = 0;

  async function extend(id: number, { vehicle }: BookingDraft, endTime: string) {
    latestQuestion += 1;
    const question = latestQuestion;
    const isWanted = () => question === latestQuestion && isExtending(id);
    try {
      const end = new Date(endTime).toISOString().replace(/\.\d+/, '');
      const price: ExtensionPrice = bodyOf(await estimateProlongation(id, end));
      if (!isWanted()) return;
      const { timeTotalGross: grossPrice, timeTotalNet: netPrice } = price.pricing?.timePrice ?? {};
      dispatch(
        setBookingData({
          vehicle: { ...vehicle, ...price, grossPrice, netPrice },
          ...(price.additions && { additions: price.additions, areAdditionsChosen: true }),
        }),
      );
      callbacks?.onFinish('InfoSection');
    } catch (error) {
      if (isWanted() && !isErrorCode(error, 'RATE_LIMITED')) explainFailure(error);
    }
  }

  function finish(state: CalendarState, isFilter: boolean) {
    const { startingDay, endingDay, prolongationData, bookingData } = state;
    if (!startingDay || !endingDay) return;
    const startTime = prolongationData
      ? bookingData.startTime
      : createDate(startingDay, state.startingTime, state.timeZoneId);
    const endTime = createDate(endingDay, state.endingTime, state.endTimeZoneId);
    if ((toEpochMs(endTime) ?? 0) <= (toEpochMs(startTime) ?? 0)) {
      showAlert({
        title: strings('Booking.timeSelectionError.title'),
        message: strings('Booking.timeSelectionError.description'),
      });
      return;
    }
    dispatch(setBookingData({ startTime, endTime }));
    if (isFilter) return;
    analytics.track(AnalyticsEvent.BookingDatesSelected, { startTime, endTime, flow: 'legacy' });
    const id = prolongationData && bookingData.editedBooking?.id;
    if (id) void extend(id, bookingData, endTime);
    else callbacks?.onFinish('ChooseBookingType');
  }

  return (state: CalendarState, action: CalendarAction): CalendarState => {
    switch (action.type) {
      case 'SELECT_DATE': {
        const chosen = selectDay(state, action.payload);
        if (chosen) return chosen;
        showAlert({
          title: strings('Booking.noMoreTimeSlots.title'),
          message: strings('Booking.noMoreTimeSlots.description'),
        });
        return restart(state);
      }
      case 'SELECT_START_TIME':
        return state.startingTime === action.payload ? state : { ...state, startingTime: action.payload };
      case 'SELECT_END_TIME':
        return state.endingTime === action.payload ? state : { ...state, endingTime: action.payload };
      case 'SET_ZONES':
        return changeZones(state, action.payload);
      case 'SET_AVAILABILITY_DATES':
        return showAvailability(state, action.payload);
      case 'FINISH':
        finish(state, action.filter);
        return state;
      case 'CANCEL':
        dispatch(closeBookingDialog());
        callbacks?.onCancel();
        return state;
      case 'CLEAR':
        return restart(state);
      default:
        return state;
    }
  };
}
