import { startFakeBackend } from '#tests/backend';
import { BookingService } from './service';

test('a changed booking comes anew wherever it is shown, and a refused change asks for nothing', async () => {
  let isRefused = false;
  const { store, requests } = await startFakeBackend(({ method }) =>
    method === 'PATCH' && isRefused ? { status: 400, body: {} } : { body: [{ id: 42 }] },
  );
  const { getBookingById, getBookingCities, getBookingsByViewState, editBooking } = BookingService.endpoints;
  await store.dispatch(getBookingsByViewState.initiate('ACTIVE'));
  await store.dispatch(getBookingsByViewState.initiate('ACTIVE'));
  await store.dispatch(getBookingById.initiate(42));
  await store.dispatch(getBookingCities.initiate());
  const change = async () => {
    await store.dispatch(editBooking.initiate({ bookingId: 42, params: { endTime: 'later' } }));
    await new Promise((resolve) => setTimeout(resolve, 50));
    return requests()
      .map(({ method, path, body }) => `${method} ${path} ${body}`.trim())
      .slice(3);
  };
  const patch = 'PATCH /bookings/42 {"endTime":"later"}';
  const seen = await change();
  expect([seen[0], ...seen.slice(1).sort()]).toEqual([
    patch,
    'GET /bookings/42',
    'GET /bookings?view=ACTIVE',
  ]);
  isRefused = true;
  expect((await change()).slice(3)).toEqual([patch]);
});
