import { vehiclesOf } from '../sandbox/fleet/vehicles';
import { expect, journey, type Scene, until } from './journey';
import { takeSmallPhone } from './small-phone';

const SCOOTER = 1;
const button = ({ page }: Scene, name: string) => page.getByRole('button', { name, exact: true });
const of = ({ page }: Scene, id: string) => page.getByTestId(`group-ride-${id}`);

function prepare({ operator: { control } }: Scene) {
  control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  control.setSetting('rental', { takePhotoAfterRental: false, endRentalConfirmation: false });
  control.setSetting('additions.insurance', { insurancePrompt: false });
  return vehiclesOf(control.tenant()).filter(({ categoryId }) => categoryId === SCOOTER);
}

async function acceptRules(scene: Scene) {
  await of(scene, 'rules-checkbox').tap();
  await of(scene, 'rules-continue-button').tap();
  await expect(of(scene, 'cancel-button')).toBeInViewport({ ratio: 1 });
}

/** Types codes until one is taken into the group. */
async function add(scene: Scene, ...codes: [code: string, answer: RegExp][]) {
  const { page } = scene;
  await of(scene, 'add-vehicle-button').tap();
  for (const [code, answer] of codes) {
    await page.getByTestId('scan-qr-enter-code-button').tap();
    await page.getByTestId('scan-qr-code-input').fill(code);
    await page.getByText(answer).first().waitFor();
  }
  await expect(of(scene, 'cancel-button')).toBeInViewport({ ratio: 1 });
}

async function end(scene: Scene, number: number, code: string) {
  await of(scene, `end-button-${number}`).tap();
  await scene.picture(`group end ${number}`);
  await button(scene, `End ${code}`).last().tap();
  await scene.page.getByTestId('rental-summary-done-button').tap();
}

journey('A rider takes a vehicle along for a friend, and parks and ends each', async (scene) => {
  const { page, signIn, open, picture, operator, expectErrors } = scene;
  const [, , one, other] = prepare(scene).map(({ code }) => code) as [string, string, string, string];
  await signIn();
  await open();
  await of(scene, 'map-button').tap();
  await picture('group rules');
  await acceptRules(scene);
  expectErrors(/404/);
  await add(scene, ['9999', /isn't one of our vehicles/], [one, /was added/]);
  await add(scene, [one, /already in your group/], [other, /was added/]);
  await picture('group waiting');
  expect(operator.control.received('POST /rentals')).toHaveLength(0);

  await of(scene, 'start-button-1').tap();
  // The tutorial comes only before the first ride.
  await page.getByTestId('tutorial-done-button').tap();
  await of(scene, 'riding-status-chip-1').waitFor();
  await of(scene, 'start-button-2').tap();
  await of(scene, 'riding-status-chip-2').waitFor();
  await picture('group riding');
  await of(scene, 'park-button-1').tap();
  await of(scene, 'parked-status-chip-1').waitFor();
  await of(scene, 'vehicle-chip-2').tap();
  await button(scene, `End ${other}`).waitFor();
  await picture('group one vehicle');
  await of(scene, 'all-chip').tap();

  await end(scene, 1, one);
  await of(scene, 'ended-status-chip-1').waitFor();
  await picture('group one ended');
  await end(scene, 2, other);
  // Nobody is asked for a review while friends still ride.
  await button(scene, 'No thanks!').tap();
  await of(scene, 'map-button').waitFor();
});

journey('A rider begins a group with the vehicle before them, and gives it up', async (scene) => {
  const { page, signIn, open, picture, operator } = scene;
  prepare(scene);
  await signIn();
  await open();
  await page.getByTestId('map-nearby-vehicle-row').filter({ hasText: 'Kick-scooter' }).first().tap();
  await of(scene, 'vehicle-sheet-button').tap();
  await acceptRules(scene);
  await of(scene, 'more-button-1').tap();
  await expect(of(scene, 'remove-from-group-button')).toBeInViewport({ ratio: 1 });
  // Back closes the menu, and asks nothing about the app.
  await page.keyboard.press('Escape');
  await of(scene, 'remove-from-group-button').waitFor({ state: 'detached' });
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await of(scene, 'more-button-1').tap();
  await picture('group menu');
  await of(scene, 'remove-from-group-button').tap();
  await of(scene, 'vehicle-row-1').waitFor({ state: 'detached' });
  await of(scene, 'cancel-button').tap();
  await picture('group cancel');
  await button(scene, 'Cancel group ride').last().tap();
  await of(scene, 'map-button').waitFor();
  expect(operator.control.received('POST /rentals')).toHaveLength(0);
});

journey('Vehicles that were booked together are fetched and given back together', async (scene) => {
  const { page, signIn, open, picture, operator } = scene;
  await takeSmallPhone(page);
  prepare(scene);
  operator.control.setFeature('new-vehicle-sheet-ui', false);
  operator.control.fail({ path: '/tutorials', body: [], times: 99 });
  await signIn('group');
  await open();
  await page.getByTestId('map-book-ahead-button').tap();
  await button(scene, 'Get Started').tap();
  await button(scene, 'Check in all').tap();
  const chips = page.getByRole('radiogroup').getByRole('radio');
  await expect(chips).toHaveCount(3);
  await chips.nth(1).tap();
  await expect(chips.nth(1)).toBeChecked();
  await picture('group booking riding');
  await page.getByTestId('map-menu-button').tap();
  await button(scene, 'Close').last().tap();
  await button(scene, 'Lock and unlock vehicles').tap();
  await button(scene, 'Lock').first().tap();
  await button(scene, 'Unlock').waitFor();
  await picture('group booking lock');
  await button(scene, 'Close').last().tap();
  await button(scene, 'Check out vehicles').tap();
  await picture('group booking check out');
  await button(scene, 'Check out').first().tap();
  await page.getByTestId('rental-summary-done-button').tap();
  await expect(chips).toHaveCount(2);
  await until('one has ended', () => {
    const operations = operator.control.received('POST /rentals/*/operation').map(({ body }) => body);
    return operations.map((body) => (body as { operationType: string }).operationType).join() === 'PARK,END';
  });
});
