/*
 * Runs the app against failing start requests, and checks that each failure raises an alert and is
 * classified as shown, so that the group needn't tell it again.
 */
import { openAlert, pressAlertButton } from '#/platform/alert';
import { openApp, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../sandbox/fleet/vehicles';
import { classifyGroupStartError } from './start-failure';
import { requestGroupRental } from './start-request';

test('why a vehicle of the group didn’t start is told once, by an alert or by the group', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
  const app = await openApp();
  await app.start();
  await app.signIn();
  await pass(5000);
  const { control } = app.operator;
  const vehicleId = vehiclesOf(control.tenant()).at(-1)!.id;

  const told: unknown[] = [];
  for (const fault of [{ lost: 'before' as const }, { status: 502, body: '' }, { status: 409 }]) {
    control.fail({ path: '/rentals', method: 'POST', ...fault });
    const request = { vehicleId, startRentalState: 'ACTIVE', type: 'PERSONAL' } as const;
    // The catch is attached at once, so that a rejection while the clock moves on is already
    // handled. The error becomes the promise's value.
    const failure = requestGroupRental(app.dispatch, 1, request).catch((error) => error);
    await pass(20_000);
    // Looks for the alert before the loop below closes it. That loop has to close them all, or an
    // old alert would count for the next fault.
    told.push([Boolean(openAlert()), classifyGroupStartError(await failure).kind]);
    for (let alert = openAlert(); alert; alert = openAlert()) pressAlertButton(alert.buttons[0]!.text);
  }
  expect(told).toEqual(Array(3).fill([true, 'shownElsewhere']));
  // This error never went through requestGroupRental, so no alert has told it.
  expect(classifyGroupStartError(new Error('timed out')).kind).toBe('notShown');
});
