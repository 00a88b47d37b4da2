import { closeBookingDialog, setBookingData } from '#/foundation/actions/map';
import { resetClock, setClock } from '#/foundation/dates/clock';
import { openAlert } from '#/platform/alert';
import { createReducer } from './reducer';
import { type CalendarSettings, type CalendarState, createInitialState } from './state';

const VIENNA = 'Europe/Vienna';
// 9:05 in Vienna.
beforeEach(() => setClock(() => Date.parse('2024-06-20T07:05:00Z')));
afterEach(resetClock);

const noBooking = { startTime: '', endTime: '', additions: [] };
const extended = {
  startTime: '2024-06-20T06:00:00Z',
  endTime: '2024-06-20T10:30:00Z',
  additions: [],
  editedBooking: {
    id: 7,
    startingDay: '2024-06-20',
    prolong: { minProlongationDate: '2024-06-20T10:30:00Z', maxProlongationDate: '2024-06-21T16:00:00Z' },
    extendable: true,
  },
};
const edited = { ...noBooking, editedBooking: { id: 7, startingDay: '2024-06-25', endingDay: '2024-06-27' } };

function open(bookingData: object = noBooking, settings: CalendarSettings = {}, zones = [VIENNA]) {
  const dispatch = jest.fn();
  const onFinish = jest.fn();
  const callbacks = { onFinish, onCancel: jest.fn() };
  const reduce = createReducer(callbacks, dispatch, setBookingData, closeBookingDialog);
  let state: CalendarState = createInitialState({}, 14, settings, bookingData as never, ...zones);
  const send = (action: Parameters<typeof reduce>[1]) => {
    state = reduce(state, action);
    return state;
  };
  const tap = (day: string) => send({ type: 'SELECT_DATE', payload: day });
  return { send, tap, dispatch, onFinish };
}

test('two taps and a time make a period', () => {
  const settings = { preselectedStartingTime: '10:00', preselectedEndingTime: '10:10' };
  const { tap, send, dispatch, onFinish } = open(noBooking, settings);
  tap('2024-06-22');
  expect(tap('2024-06-21')).toMatchObject({ startingDay: '2024-06-22', endingDay: undefined });
  const chosen = tap('2024-06-24');
  expect(chosen).toMatchObject({ startingTime: '10:00', endingTime: '23:00', showTimeSlots: true });
  expect(tap('2024-06-28')).toBe(chosen);
  send({ type: 'SELECT_END_TIME', payload: '18:00' });
  send({ type: 'FINISH', filter: false });
  const period = { startTime: '2024-06-22T10:00:00+02:00', endTime: '2024-06-24T18:00:00+02:00' };
  expect(dispatch.mock.calls).toEqual([[setBookingData(period)]]);
  expect(onFinish).toHaveBeenCalledWith('ChooseBookingType');
  expect(send({ type: 'CLEAR' })).toMatchObject({ startingDay: undefined, showTimeSlots: false });
});

test('in the night in which the clock skips an hour, nobody can choose that', () => {
  setClock(() => Date.parse('2027-03-26T10:00:00Z'));
  const { tap } = open();
  tap('2027-03-27');
  expect(tap('2027-03-28').endingTimeSlots.slice(0, 3)).toEqual(['00:00', '01:00', '03:00']);
});

test('a return before the pick-up is told, and nothing is written down', () => {
  const { tap, send, dispatch } = open();
  tap('2024-06-22');
  tap('2024-06-22');
  send({ type: 'SELECT_START_TIME', payload: '12:00' });
  send({ type: 'SELECT_END_TIME', payload: '12:00' });
  send({ type: 'FINISH', filter: false });
  expect(openAlert()?.title).toBe('Time selection error');
  expect(dispatch).not.toHaveBeenCalled();
});

test('a changed booking shows its days until another is tapped, and again after that', () => {
  const { tap, send } = open(edited);
  expect(tap('2024-06-22').markedDates['2024-06-26']).toBeUndefined();
  expect(send({ type: 'CLEAR' }).markedDates['2024-06-26']).toMatchObject({ rangeDay: true });
});

test('an extension only moves the end, also when its pick-up lies behind', () => {
  // No pick-up is left today.
  setClock(() => Date.parse('2024-06-20T21:10:00Z'));
  const settings = { preselectedStartingTime: '20:00' };
  const { tap } = open(extended, settings);
  expect(tap('2024-06-21').endingTimeSlots.at(-1)).toBe('18:00');

  setClock(() => Date.parse('2024-06-20T07:05:00Z'));
  const today = open(extended, settings);
  expect(today.tap('2024-06-20').endingTimeSlots[0]).toBe('13:00');
  today.send({ type: 'SELECT_END_TIME', payload: '19:00' });
  today.send({ type: 'FINISH', filter: true });
  const period = { startTime: extended.startTime, endTime: '2024-06-20T19:00:00+02:00' };
  expect(today.dispatch.mock.calls).toEqual([[setBookingData(period)]]);
});

describe('where the trip ends by another clock', () => {
  const LONDON = 'Europe/London';
  const free = (date: string, startTime = '00:00', endTime = '23:59') => ({
    [date]: {
      partiallyAvailableDay: startTime + endTime !== '00:0023:59',
      availableSlots: [{ startTime, endTime }],
    },
  });
  const load = (availabilityDates: object) => ({
    type: 'SET_AVAILABILITY_DATES' as const,
    payload: {
      availabilityDates,
      calendarFilters: {},
      filterComponent: false,
      bookingData: noBooking,
    } as never,
  });
  const span = ({ endingTimeSlots }: CalendarState) => `${endingTimeSlots[0]}-${endingTimeSlots.at(-1)}`;

  test.each([
    ['an hour ahead', [LONDON, VIENNA], '00:00-19:00', '2024-06-23T18:00:00+02:00'],
    ['an hour behind', [VIENNA, LONDON], '00:00-17:00', '2024-06-23T18:00:00+01:00'],
  ])('%s, the return is offered and booked by that clock', (_, zones, expected, endTime) => {
    const { send, tap, dispatch } = open(noBooking, {}, zones);
    send(load({ ...free('2024-06-22'), ...free('2024-06-23', '00:00', '18:00') }));
    tap('2024-06-22');
    expect(span(tap('2024-06-23'))).toBe(expected);
    send({ type: 'SELECT_END_TIME', payload: '18:00' });
    send({ type: 'FINISH', filter: false });
    expect(dispatch.mock.calls[0][0].payload.endTime).toBe(endTime);
  });

  test('a vehicle that is free until midnight comes back after it', () => {
    const { send, tap } = open(noBooking, {}, [LONDON, VIENNA]);
    const taken = { '2024-06-23': { disableDay: true } };
    send(load({ ...free('2024-06-22'), ...taken }));
    tap('2024-06-22');
    expect(span(tap('2024-06-23'))).toBe('00:00-01:00');
  });

  test('a vehicle that is free from the last hour of a day comes back on the next one', () => {
    const { send, tap } = open(noBooking, { timeGap: 30 }, [LONDON, VIENNA]);
    send(load({ ...free('2024-06-22', '23:30'), ...free('2024-06-23') }));
    tap('2024-06-22');
    expect(span(tap('2024-06-23'))).toBe('00:30-23:30');
  });

  test('an extension begins with the end that the rider knows, and ends before the next booking', () => {
    const on = (day: string) => span(open(extended, {}, [LONDON, VIENNA]).tap(day));
    expect([on('2024-06-20'), on('2024-06-21')]).toEqual(['13:00-23:00', '00:00-18:00']);
  });

  test('another return station leaves the first day chosen', () => {
    const { send, tap } = open(noBooking, {}, [LONDON]);
    tap('2024-06-22');
    const payload = { timeZoneId: LONDON, endTimeZoneId: VIENNA };
    const { startingDay, endTimeZoneId } = send({ type: 'SET_ZONES', payload });
    expect([startingDay, endTimeZoneId]).toEqual(['2024-06-22', VIENNA]);
  });

  test('who comes back from the later steps to a station with another clock chooses both days anew', () => {
    const { send, tap } = open(noBooking, {}, [LONDON]);
    tap('2024-06-22');
    tap('2024-06-23');
    send({ type: 'SET_ZONES', payload: { timeZoneId: VIENNA, endTimeZoneId: VIENNA } });
    expect(tap('2024-06-25')).toMatchObject({ startingDay: '2024-06-25', endingDay: undefined });
  });
});

test('at midnight, yesterday closes under an open calendar', () => {
  const { send } = open();
  setClock(() => Date.parse('2024-06-20T22:05:00Z'));
  const payload = {
    availabilityDates: {},
    calendarFilters: {},
    filterComponent: false,
    bookingData: noBooking,
  };
  const { markedDates } = send({ type: 'SET_AVAILABILITY_DATES', payload });
  expect(markedDates['2024-06-20']).toMatchObject({ disableDay: true });
});

test('the period that was searched for is only proposed once', () => {
  const { send } = open();
  const calendarFilters = { startTime: '2024-06-22T08:00:00Z', endTime: '2024-06-23T08:20:00Z' };
  const availabilityDates = { '2024-06-22': { disableDay: false } };
  const payload = { availabilityDates, calendarFilters, filterComponent: false, bookingData: noBooking };
  const load = () => send({ type: 'SET_AVAILABILITY_DATES', payload });
  // 10:20 isn't on offer.
  expect(load()).toMatchObject({ startingTime: '10:00', endingTime: '23:00', showTimeSlots: true });
  send({ type: 'CLEAR' });
  expect(load()).toMatchObject({ showTimeSlots: false });
});
