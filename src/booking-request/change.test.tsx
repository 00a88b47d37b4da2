import { act, fireEvent, screen } from '@testing-library/react-native';
import { NavigationService } from '#/foundation/navigation';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { pass } from '#tests/app';
import { openStation, press, textOf } from '#tests/booking-flow';
import { book, bookingsBy } from '../../sandbox/bookings/bookings';

const MOPED = 2;
const CAR = 5;

/** Opens a booking at Central Station to change it. */
async function openChange(vehicleCategoryId: number, additions: string[], seat: 'Include' | 'Charge') {
  jest.spyOn(console, 'warn').mockImplementation();
  const { operator } = await openStation({ stationId: 12, at: '2026-05-04T08:00:00Z' });
  const { control } = operator;
  await act(async () => NavigationService.remove('BookingRequestNavigator'));
  control.pull('Extras', 'Child seat', seat);
  const rider = control.rider('demo@fernwick.example')!;
  const { id: bookingId } = book(rider, {
    ...{ branchId: 12, vehicleCategoryId, additions },
    ...{ startTime: '2026-05-06T08:00:00Z', endTime: '2026-05-06T12:00:00Z' },
  });
  await act(() => pass(6000));
  const edit = { bookingId, mode: 'edit' } as const;
  await act(async () => NavigationService.navigate('BookingRequestNavigator', { edit }));
  await act(() => pass(2000));
  return {
    control,
    booked: () => bookingsBy(rider).find(({ id }) => id === bookingId)?.additions,
    async goBack() {
      await act(async () => NavigationService.back());
      await act(() => pass(2000));
    },
  };
}

const tickProtection = async () => {
  await act(async () => fireEvent.press(screen.getByRole('checkbox', { name: /Full protection/ })));
  await act(() => pass(2000));
};

test.each([
  ['a moped', 'a car with its free child seat', MOPED, [], 'Include'],
  ['a car with a child seat that costs', 'a moped', CAR, ['CHILD_SEAT'], 'Charge'],
] as const)('%s keeps what was chosen for it during a look at %s', async (_, _other, vehicle, own, seat) => {
  const { booked, goBack } = await openChange(vehicle, [...own], seat);
  await press('vehicle-0-card');
  await tickProtection();
  await goBack();
  await press('vehicle-1-card');
  await tickProtection();
  await goBack();
  await press('vehicle-0-card');
  await press('summary-confirm-button');
  expect([openAlert()?.message, booked()?.toSorted()]).toEqual([undefined, [...own, 'INSURANCE']]);
});

test('a booked addition that is no longer on offer stays, and its price is named', async () => {
  const { control, booked, goBack } = await openChange(CAR, ['CHILD_SEAT'], 'Charge');
  control.pull('Extras', 'Child seat', 'Withdraw');
  await press('vehicle-0-card');
  expect(textOf('summary-add-ons-count-label')).toBe('1 add ons active');
  await press('summary-price-details-button');
  expect(textOf('price-details-additions-section')).toMatch(/Child seat €2/);
  await goBack();
  await press('summary-confirm-button');
  expect(booked()).toEqual(['CHILD_SEAT']);
});

test('an addition that goes off offer before the rider confirms is refused once', async () => {
  const { control, booked } = await openChange(CAR, [], 'Include');
  await press('vehicle-0-card');
  await tickProtection();
  control.pull('Extras', 'Full protection', 'Withdraw');
  await press('summary-confirm-button');
  expect(openAlert()?.message).toMatch(/doesn't come with what you chose/);
  await act(async () => pressAlertButton('OK'));
  await press('summary-confirm-button');
  expect(booked()).toEqual(['CHILD_SEAT']);
});
