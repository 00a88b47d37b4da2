import { categoriesOf } from '../sandbox/fleet/categories';
import { busyVehicles, vehiclesOf } from '../sandbox/fleet/vehicles';
import { currentRides } from '../sandbox/rides/rides';
import type { BluetoothMode } from '../src/foundation/records';
import type { LockTrouble } from '../src/platform/browser/handles';
import { expect, journey, type Scene, tapOnceSeen } from './journey';

const button = ({ page }: Pick<Scene, 'page'>, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

/** The categories whose vehicles have a lock of this maker. */
const makers = { iLockIt: 7, Segway: 8, INVERS: 9 };

/** Gives every vehicle in town such a lock. They may do whatever a scooter may. */
function fillTown({ operator }: Scene, categoryId: number, bluetooth: BluetoothMode) {
  const tenant = operator.control.tenant();
  for (const vehicle of vehiclesOf(tenant)) vehicle.categoryId = categoryId;
  for (const category of categoriesOf(tenant)) {
    category.sharedProperties = {};
    category.appProperties = { ...category.appProperties, bluetooth };
  }
  operator.control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  operator.control.setSetting('rental', { takePhotoAfterRental: false, endRentalConfirmation: false });
}

/** Goes from the map to the running ride. */
async function startRide(scene: Scene) {
  const { page, signIn, open } = scene;
  await signIn();
  await open();
  await tapOnceSeen(page.getByTestId('map-nearby-vehicle-row').first());
  await page.getByTestId('bottom-sheet-vehicle-preview-rent-button').tap();
  await button(scene, 'NO').tap();
  await page.getByTestId('tutorial-done-button').tap();
}

const troubles: LockTrouble[] = ['jammed', 'away', 'silent', 'breaks off', 'slow'];
/**
 * The rides with the trouble of each one's first step; the others follow. Together, they meet each trouble at each
 * step.
 */
const rides = [
  ['iLockIt', 'MANDATORY', 0],
  ['iLockIt', 'SUPPORTED', 1],
  ['Segway', 'MANDATORY', 2],
  ['Segway', 'SUPPORTED', 3],
  ['INVERS', 'MANDATORY', 4],
  ['INVERS', 'SUPPORTED', 0],
] as const;
/** Milliseconds after which the buttons must work again, however the lock behaves. */
const PATIENCE = 45_000;

for (const [maker, mode, first] of rides) {
  const isNeeded = mode === 'MANDATORY';
  const title = `A lock of ${maker} has a bad day, and ${isNeeded ? 'must' : 'may'} be turned by the phone`;
  const ride = async (scene: Scene) => {
    const { page, operator, picture } = scene;
    const end = page.getByTestId('active-rental-end-button');
    const summary = page.getByTestId('rental-summary-done-button');
    const setTrouble = (lockTrouble: LockTrouble | null) =>
      page.evaluate((now) => Object.assign(window.riderApp ?? {}, { lockTrouble: now }), lockTrouble);
    /** Turns the lock as the operator does, where the phone couldn't. */
    const turn = (place: 'open' | 'closed') =>
      page.evaluate((now) => {
        const { locks = {} } = window.riderApp ?? {};
        for (const name of Object.keys(locks)) locks[name] = now;
      }, place);
    const steps = [
      { name: 'START', tap: () => startRide(scene), place: 'open', next: button(scene, 'Park') },
      { name: 'PARK', tap: () => button(scene, 'Park').tap(), place: 'closed', next: button(scene, 'Drive') },
      { name: 'DRIVE', tap: () => button(scene, 'Drive').tap(), place: 'open', next: button(scene, 'Park') },
      { name: 'END', tap: () => end.tap(), place: 'closed', next: summary },
    ] as const;
    const expected: string[] = [];
    fillTown(scene, makers[maker], mode);
    await page.addInitScript((lockTrouble) => {
      window.riderApp = { lockTrouble };
    }, troubles[first]);

    for (const [index, { name, tap, place, next }] of steps.entries()) {
      const trouble = troubles[(first + index) % troubles.length] ?? null;
      if (index) await setTrouble(trouble);
      await tap();
      const isMoved = trouble === 'slow' || isNeeded || name === 'START';
      if (trouble !== 'slow') {
        // The lock is found by its id: the open alert hides it from roles and names.
        await page.locator('#rider-locks button').waitFor();
        const began = await page.evaluate(() => Date.now());
        const help = page.locator('[aria-modal=true]').getByRole('button', { name: 'Call Support' });
        while (!(await help.isVisible())) await page.clock.fastForward(2000);
        await expect(isMoved ? end : next).toBeEnabled();
        expect((await page.evaluate(() => Date.now())) - began).toBeLessThan(PATIENCE);
        if (!index) await picture(`lock ${maker} ${trouble}`);
        await setTrouble(null);
        if (!isMoved) await turn(place);
        await button(scene, name === 'START' ? "Alright, let's try again" : 'OK').tap();
        if (isNeeded && name !== 'START') await tap();
      }
      await expect(next).toBeEnabled({ timeout: PATIENCE });
      if (isMoved) await button(scene, new RegExp(`^Lock .* ${place}$`)).waitFor();
      if (name === 'PARK' || name === 'DRIVE') expected.push(`${name} ${isMoved ? 'BLE' : 'API'}`);
    }
    const heard = operator.control.received('POST /rentals/*/operation').map(({ body }) => {
      const { operationType, communicationChannel = '' } = body as Record<string, string>;
      return `${operationType} ${communicationChannel}`.trim();
    });
    expect(heard).toEqual([...expected, 'END']);
  };
  journey(title, ride, { at: '2026-05-04T10:00:00Z' });
}

journey('A rider without internet closes the vehicle', async (scene) => {
  const { page, operator, picture, expectErrors } = scene;
  fillTown(scene, makers.INVERS, 'OFFLINE');
  await startRide(scene);
  await button(scene, 'Park').waitFor();
  await expect.poll(() => operator.control.received('/vehicles/*/bluetooth/generate-tokens').length).toBe(1);

  expectErrors(/ERR_|Failed to load|offline/i);
  await page.context().setOffline(true);
  await button(scene, 'Unlock').tap();
  await button(scene, /Lock .* open/).waitFor();
  await button(scene, 'Lock').tap();
  await button(scene, /Lock .* closed/).waitFor();
  await picture('lock without internet');
  expect(currentRides(operator.control.rider('demo@fernwick.example')!)).toHaveLength(1);
});

for (const kit of ['current', 'older']) {
  journey(`A vehicle that closed for a park which got lost opens again, on ${kit} sheets`, async (scene) => {
    const { page, operator, signIn, open, picture, expectErrors } = scene;
    fillTown(scene, makers.INVERS, 'MANDATORY');
    if (kit === 'older') {
      await signIn('riding');
      operator.control.setFeature('new-vehicle-sheet-ui', false);
      await open();
      // This phone hasn't seen the ride begin: whether its vehicle is open, it can't know.
      await button(scene, 'Unlock').tap();
    } else await startRide(scene);

    expectErrors(/./);
    await button(scene, 'Park').waitFor();
    operator.control.fail({ method: 'POST', path: '/rentals/*/operation', lost: 'before', times: 9 });
    await button(scene, 'Park').tap();
    await page.getByText('The vehicle is already locked.').waitFor({ timeout: PATIENCE });
    await picture(`lock closed for nothing ${kit}`);
    await page.getByRole('alertdialog').getByRole('button', { name: 'Unlock' }).tap();
    await button(scene, /^Lock .* open$/).waitFor();
  });
}

journey('A cargo bike that was out of reach at its start opens once its rider is there', async (scene) => {
  const { page, operator, signIn, open, picture, expectErrors } = scene;
  // To the operator this ride isn't parked, so there is nothing to drive on from.
  expectErrors(/409/);
  operator.control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  operator.control.fail({ path: '/tutorials', body: [], times: 99 });
  const tenant = operator.control.tenant();
  const bike = vehiclesOf(tenant).find(
    ({ id, categoryId }) => categoryId === makers.Segway && !busyVehicles(tenant).has(id),
  );
  await page.addInitScript(() => {
    window.riderApp = { lockTrouble: 'away' };
  });
  await signIn();
  await open(`/vehicle/${bike?.code}`);
  await page.getByTestId('bottom-sheet-vehicle-preview-rent-button').tap();
  await button(scene, 'NO').tap();
  await button(scene, 'OK').tap({ timeout: PATIENCE });
  await page.evaluate(() => Object.assign(window.riderApp ?? {}, { lockTrouble: null }));
  await expect(button(scene, 'Unlock')).toBeInViewport({ ratio: 1 });
  await picture('lock still closed');
  await button(scene, 'Unlock').tap();
  await button(scene, /^Lock .* open$/).waitFor();
  await button(scene, 'Unlock').waitFor({ state: 'detached' });
});
