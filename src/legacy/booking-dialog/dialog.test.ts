import { openBookingDialog, setBookingData } from '#/foundation/actions/map';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { bookingVehicle, getRentalRequirements } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';
import { chooseOffered } from './additions';
import { buildNoVehiclesAvailableParams } from './flow';
import { nextSection } from './status-bar';
import { priceLines } from './summary/prices';
import { toRequest } from './summary/request';
import { shownOffers } from './use-offers';

const offer = (categoryId: number, branchId: number, alternative = false) => ({
  categoryId,
  branchId,
  alternative,
});

test('another station only counts for what this one lacks', () => {
  const all = [offer(5, 12), offer(5, 11, true), offer(8, 11, true), offer(8, 14, true)];
  expect(shownOffers(all)).toEqual([all[0], all[2], all[3]]);
  expect(shownOffers(all, 5)).toEqual(all.slice(0, 2));
  expect(buildNoVehiclesAvailableParams(shownOffers(all), {})).toBeNull();
  expect(buildNoVehiclesAvailableParams(all.slice(1), {})).toMatchObject({ nearbyStationsCount: 2 });
});

test.each([
  ['FIRST_SECTION', {}, 'INFO_SECTION'],
  ['FLEX_SECTION', { bookingVehicleTypeScreen: true }, 'SECOND_SECTION_TYPE'],
  ['SECOND_SECTION_TYPE', { featuresDescriptionScreen: true }, 'FEATURES_SECTION'],
  ['SECOND_SECTION_TYPE', { showAdditionsScreen: true }, 'ADDITIONS_SECTION'],
  ['FEATURES_SECTION', { showAdditionsScreen: true }, 'ADDITIONS_SECTION'],
  ['ADDITIONS_SECTION', { showAdditionsScreen: true }, 'INFO_SECTION'],
  ['INFO_SECTION', {}, 'INFO_SECTION'],
])('after %s with %j comes %s', (section, shown, next) => {
  expect(nextSection(section, shown)).toBe(next);
});

const draft = {
  startTime: '2026-06-01T10:00:00+02:00',
  endTime: '2026-06-01T12:00:00+02:00',
  branchId: 12,
  vehicle: { categoryId: 5, branchId: 12 },
  additions: [{ code: 'CHILD_SEAT' }],
  preselectedAdditions: ['INSURANCE'],
};

test('a changed booking only loses its additions when the rider has seen them', () => {
  expect(toRequest(draft, [null, null])).toMatchObject({
    startTime: '2026-06-01T08:00:00.000Z',
    additions: ['INSURANCE'],
    rentalType: 'PERSONAL',
  });
  const seen = { ...draft, areAdditionsChosen: true };
  expect(toRequest(seen, [16, 48])).toMatchObject({
    additions: ['CHILD_SEAT'],
    startPosition: { type: 'Point', coordinates: [16, 48] },
  });
});

test.each([
  ['another vehicle without the seat', { preselectedAdditions: [] }, ['INSURANCE'], []],
  ['the same vehicle', { preselectedAdditions: [] }, ['CHILD_SEAT', 'INSURANCE'], ['CHILD_SEAT']],
  ['a changed booking', {}, ['INSURANCE'], ['INSURANCE']],
  ['a changed booking, and nothing on offer', {}, [], ['INSURANCE']],
])('what is booked beside %s', (_, changes, codes, booked) => {
  const before = { ...draft, ...changes };
  const offered = codes.map((code) => ({ code }));
  expect(toRequest({ ...before, ...chooseOffered(before, offered) }, [null, null]).additions).toEqual(booked);
});

test('the lines of a price add up', () => {
  const price = { grossPrice: '50', netPrice: 40, additions: [{ code: 'A', name: 'Seat', price: 4.5 }] };
  const amounts = (booked?: object) =>
    priceLines(price, true, booked as never).map(({ amount, tone }) => (tone ? [tone, amount] : amount));
  expect(amounts()).toEqual([45.5, 4.5, 50]);
  expect(amounts({ estimatedPrice: { gross: 60 } })).toEqual([60, 50, ['less', -10], 50]);
  expect(amounts({ rental: { estimatedPrice: { priceGross: 50 } } })).toEqual([50, 50, ['more', 0], 50]);
});

describe('against the operator', () => {
  beforeEach(async () => {
    jest.useFakeTimers({ doNotFake: ['setImmediate'], now: Date.parse('2026-05-20T10:00:00Z') });
    jest.spyOn(console, 'warn').mockImplementation();
    await uninstallApp();
  });

  async function start() {
    const app = await openApp();
    await app.start();
    await app.signIn();
    await pass(1000);
    const navigation = { navigate: jest.fn() };
    return {
      ...app,
      control: app.operator.control,
      navigation,
      async book() {
        app.dispatch(bookingVehicle({ ...toRequest(draft, [null, null]), navigation }));
        await pass(60_000);
      },
    };
  }

  test('a booking whose answer got lost is found, and one that never arrived is told', async () => {
    const { book, control, navigation, state } = await start();
    control.fail({ method: 'POST', path: '/bookings', lost: 'after' });
    await book();
    expect(navigation.navigate).toHaveBeenCalledTimes(1);
    expect([openAlert(), state().map.bookingVehicle.inProgress]).toEqual([null, false]);

    control.fail({ method: 'POST', path: '/bookings', lost: 'before' });
    await book();
    expect(navigation.navigate).toHaveBeenCalledTimes(1);
    expect(openAlert()).not.toBeNull();
  });

  test('a booking of which nobody knew what became is found when the rider books again', async () => {
    const { book, control, navigation } = await start();
    control.fail({ method: 'POST', path: '/bookings', lost: 'after' });
    control.fail({ method: 'GET', path: '/bookings/', lost: 'before', times: 3 });
    await book();
    expect([navigation.navigate.mock.calls, openAlert()?.title]).toEqual([[], 'Slow internet connection']);
    pressAlertButton('OK');
    await book();
    expect(navigation.navigate).toHaveBeenCalledTimes(1);
    expect(control.received('POST /bookings')).toHaveLength(1);
  });

  test('a booking that is confirmed late leaves alone what the rider composes meanwhile', async () => {
    const { dispatch, control, navigation, state } = await start();
    control.fail({ method: 'POST', path: '/bookings', delay: 5000 });
    dispatch(bookingVehicle({ ...toRequest(draft, [null, null]), navigation }));
    await pass(1000);
    const { startTime } = draft;
    dispatch(openBookingDialog({ id: 11 }));
    dispatch(setBookingData({ startTime }));
    await pass(10_000);
    expect(navigation.navigate).toHaveBeenCalledTimes(1);
    expect(state().map).toMatchObject({ openBookingDialog: true, bookingData: { startTime } });
  });

  test('requirements are known once the last answer is there, and a restart forgets the open dialog', async () => {
    const { dispatch, control, state, operator } = await start();
    control.fail({ path: '/rentals/requirements', delay: 5000 });
    dispatch(getRentalRequirements(12, 5));
    dispatch(getRentalRequirements(12, 6));
    await pass(1000);
    expect(state().map.rentalRequirements.inProgress).toBe(true);
    await pass(6000);
    expect(state().map.rentalRequirements).toMatchObject({ inProgress: false, running: 0 });

    dispatch(setBookingData({ editedBooking: { id: 7 } }));
    await pass(3000);
    const reopened = await openApp(operator);
    expect(reopened.state().map.bookingData.editedBooking).toBeNull();
  });
});
