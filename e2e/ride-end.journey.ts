import { vehiclesOf } from '../sandbox/fleet/vehicles';
import { expect, journey, type Scene, until } from './journey';

const preview = 'bottom-sheet-vehicle-preview';

/** Opens the scanner from the map and holds the code of such a vehicle before it. */
async function scan({ page, operator, open, picture }: Scene, categoryId: number) {
  operator.control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  const vehicle = vehiclesOf(operator.control.tenant()).find((one) => one.categoryId === categoryId)!;
  await open();
  await page.getByTestId('map-scan-button').tap();
  await page.getByTestId('scan-qr-scan-frame').waitFor();
  await picture('scan a code');
  const sticker = `https://fernwick.example/v/${vehicle.code}`;
  await page.evaluate((text) => window.riderApp?.showCode?.(text), sticker);
  // Cars are introduced first.
  if (categoryId === 5) await page.getByTestId('tutorial-done-button').tap();
  await page.getByTestId(`${preview}-rent-button`).tap();
  return vehicle;
}

/** Answers what stands between the tap on "Start" and the first ride. */
async function answerFirstQuestions({ page }: Scene) {
  await page.getByRole('button', { name: 'NO', exact: true }).tap();
  await page.getByTestId('tutorial-done-button').tap();
}

async function endRide({ page }: Scene) {
  await page.getByTestId('active-rental-end-button').tap();
  await page.getByRole('button', { name: 'Yes, end rental' }).tap();
}

journey('A rider scans a moped, leaves it with a photo and rates the ride', async (scene) => {
  const { page, operator, signIn, picture } = scene;
  const sent = (call: string) => operator.control.received(call);
  await signIn();
  await scan(scene, 2);
  await answerFirstQuestions(scene);
  await endRide(scene);

  const shutter = page.getByTestId('take-photo-shutter-button');
  await shutter.waitFor();
  await picture('end with a photo');
  await shutter.tap();
  await page.getByRole('radio', { name: '3 / 5' }).tap();
  await page.getByRole('button', { name: "Won't start" }).tap();
  await picture('end with a rating');
  await page.getByTestId('rental-summary-done-button').tap();
  await page.getByText('Rate us').waitFor();
  await picture('end rate the app');
  await page.getByRole('button', { name: 'No thanks!' }).tap();

  await until('the rating arrives', () => sent('POST /rentals/*/feedback').length > 0);
  expect(sent('POST /rentals/*/feedback')[0]?.body).toEqual({ rating: 3, ratingDescription: "Won't start" });
  expect(sent('POST /rentals/*/operation').map(({ body }) => body)).toEqual([
    expect.objectContaining({ operationType: 'END', fileId: expect.anything() }),
  ]);
});

journey('A van is looked at before the ride and photographed from all sides after it', async (scene) => {
  const { page, operator, signIn, picture, expectErrors } = scene;
  const sent = (call: string) => operator.control.received(call);
  operator.control.setSetting('rental', { parkingReport: true });
  await signIn();
  expectErrors(/./);
  operator.control.fail({ method: 'GET', path: '/rentals/*/damages', status: 503 });
  await scan(scene, 6);
  await answerFirstQuestions(scene);

  // A vehicle whose damages can't be had doesn't look undamaged.
  const again = page.getByRole('button', { name: 'Try again' });
  await again.waitFor();
  await picture('van damages missing');
  await again.tap();
  await page.getByRole('button', { name: 'Front wheel' }).tap();
  await page.getByText('Damage 1 of 2').waitFor();
  await page.getByText('Photos (2)').waitFor();
  await picture('van damages of a wheel');
  await page.keyboard.press('Escape');
  await page.getByText('Damage 1 of 2').waitFor({ state: 'detached' });
  await picture('van before the ride');
  await page.getByTestId('damage-report-confirm-button').tap();

  await endRide(scene);
  const { faults } = operator.state;
  operator.control.fail({ path: '/files/', status: 500, times: 99 });
  for (const corner of ['front right', 'front left', 'rear left', 'rear right']) {
    await page.getByText(`a photo of the ${corner} corner`).waitFor();
    await picture(`van ${corner}`);
    await page.getByTestId('vehicle-condition-capture-take-photo-button').tap();
    await page.getByTestId('vehicle-condition-capture-shutter-button').tap();
  }
  await page.getByText('Failed to upload photos').waitFor();
  await picture('van photos failed');

  // On a dead line the rider leaves. The next end sends the photos that are taken already.
  faults.splice(0);
  operator.control.fail({ path: '/files/', delay: 60_000, times: 99 });
  await page.getByRole('button', { name: 'Try again' }).tap();
  await page.getByText('Uploading photos...').waitFor();
  await page.getByRole('button', { name: 'Close' }).tap();
  faults.splice(0);
  await endRide(scene);
  await page.getByTestId('parking-report-spot-input').fill('Beside the fountain');
  await picture('van where it stands');
  operator.control.fail({ path: '/rentals/*/operation', status: 409 });
  await page.getByTestId('parking-report-confirm-button').tap();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();

  // The next end takes the photos and the note that were given already.
  await endRide(scene);
  await expect(page.getByTestId('parking-report-spot-input')).toHaveValue('Beside the fountain');
  await page.getByTestId('parking-report-confirm-button').tap();
  await page.getByTestId('rental-summary-done-button').waitFor();
  await picture('van summary');
  expect(sent('POST /rentals/*/files')[0]?.body).toHaveLength(4);
  expect(sent('POST /rentals/*/operation').at(-1)?.body).toMatchObject({
    operationType: 'END',
    parkingReport: { note: 'Beside the fountain' },
  });
});

journey('Only the code on the reserved vehicle starts it', async (scene) => {
  const { page, operator, open, signIn, picture, expectErrors } = scene;
  const moped = vehiclesOf(operator.control.tenant()).find((one) => one.categoryId === 2)!;
  operator.control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  operator.control.setSetting('rental', { qrUnlock: true });
  operator.control.setSetting('additions.insurance', { insurancePrompt: false });
  await signIn();
  await open(`/vehicle/${moped.code}`);
  await page.getByTestId(`${preview}-reserve-button`).tap();
  await page.getByTestId('tutorial-done-button').tap();
  await page.getByTestId('active-reservation-handle-banner').waitFor();

  expectErrors(/404|409/);
  const typeCode = async (code: string) => {
    await page.getByTestId(`${preview}-rent-button`).tap();
    await page.getByTestId('scan-qr-enter-code-button').tap();
    await page.getByTestId('scan-qr-code-input').fill(code);
  };
  await typeCode('0000');
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  operator.control.fail({ path: '/rentals/*/operation', delay: 8000 });
  await typeCode(moped.code);
  await picture('unlocking by a code');
  await page.getByTestId('active-rental-end-button').waitFor();
  await page.getByTestId('scan-qr-scan-frame').waitFor({ state: 'detached' });
  expect(operator.control.received('POST /rentals/*/operation').map(({ body }) => body)).toEqual([
    { operationType: 'START', vehicleCode: '0000' },
    { operationType: 'START', vehicleCode: moped.code },
  ]);
});

journey('A car is plugged in before its ride ends', async (scene) => {
  const { page, operator, signIn, picture, expectErrors } = scene;
  await signIn();
  await scan(scene, 5);
  await answerFirstQuestions(scene);
  await page.getByTestId('active-rental-end-button').tap();
  await page.getByRole('heading', { name: 'Charging', exact: true }).waitFor();
  await picture('charge a car');
  await page.getByRole('button', { name: 'Start' }).tap();
  const next = page.getByRole('button', { name: 'Next' });
  for (const title of ['Charging Card', 'Plugin the Charging Cable', 'Return Charging Card']) {
    await page.getByRole('heading', { name: title, exact: true }).waitFor();
    await picture(`charge ${title}`);
    await next.tap();
  }
  await page.getByRole('heading', { name: 'Good to Go' }).waitFor();
  await picture('charge good to go');
  expectErrors(/503/);
  operator.control.fail({ path: '/rentals/*/check/end', status: 503 });
  await page.getByRole('button', { name: 'End Rental' }).tap();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  // The car hangs on its cable: nobody plugs it in twice.
  await page.getByTestId('active-rental-end-button').tap();
  await page.getByRole('heading', { name: 'Good to Go' }).waitFor();
  await page.getByRole('button', { name: 'End Rental' }).tap();
  await page.getByTestId('take-photo-shutter-button').tap();
  await until('the ride ends', () => operator.control.received('POST /rentals/*/operation').length > 0);
});
