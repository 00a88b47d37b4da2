import { vehiclesOf } from '../sandbox/fleet/vehicles';
import { approveAtBank } from './card-form';
import { expect, journey, type Scene } from './journey';
import { takeSmallPhone } from './small-phone';
import { stage } from './stage';
import { tapVehicle } from './town';
import { wordsIn } from './words';

const TENANT = 'Larkfield';
const EMAIL = 'ada@rider.example';
const MINUTE = 60_000;

/** A rider's first days at an operator with the older sheets, from a fresh phone to the bill. */
async function livesThroughIt(scene: Scene, locale: string) {
  const { page, operator, open, expectErrors } = scene;
  const { control, clock } = operator;
  const words = wordsIn(locale);
  const language = locale.slice(0, 2);
  const picture = (name: string) => scene.picture(`older day ${language} ${name}`);
  const id = (name: string) => page.getByTestId(name);
  const button = (key: string) => page.getByRole('button', { name: words(key), exact: true }).last();
  const pass = async (minutes: number) => {
    clock.advance(minutes * MINUTE);
    await page.clock.fastForward(minutes * MINUTE);
  };
  // Two rides and a booking take longer than other journeys.
  stage.setTimeout(300_000);
  // Tokens run out while time leaps.
  expectErrors(/401/);
  control.fail({ path: '/tutorials', body: [], times: 99 });
  const { uuid } = control.tenant(TENANT);
  await page.addInitScript((tenant) => localStorage.setItem('rider:activeTenant', tenant), uuid);

  await open();
  await id('map-mode-info-dialog-button').tap();
  await id('map-switch-to-on-demand-button').tap();
  await button('Login.enterEmail')
    .or(page.getByText(words('Login.enterEmail')))
    .last()
    .tap();
  await page.getByRole('textbox').last().pressSequentially(EMAIL);
  for (const consent of await page.getByRole('switch').all()) await consent.tap();
  await picture('account');
  await id('auth-next-button').tap();
  await page.getByText(EMAIL).waitFor();
  await page.keyboard.type(control.lastMessage(EMAIL)?.code ?? '');

  await id('onboarding-profile-manual-option').tap();
  await id('onboarding-first-name-input').pressSequentially('Ada');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Reed');
  await id('auth-next-button').tap();
  const ok = page.getByRole('alertdialog').getByRole('button').last();
  await approveAtBank(page, () => ok.tap());
  await ok.tap();

  await id('map-switch-to-on-demand-button').tap();
  await id('map-book-ahead-button').waitFor();
  // By then the map has drawn its vehicles.
  await picture('town');
  await tapVehicle(scene, TENANT);
  await picture('vehicle');
  await id('bottom-sheet-vehicle-info-reserve-button').tap();
  await id('reservation-timer-button').waitFor();
  const [ride] = control.received('POST /rentals');
  const { vehicleId } = (ride?.body ?? {}) as { vehicleId?: number };
  const held = vehiclesOf(control.tenant(TENANT)).find((one) => one.id === vehicleId);
  await id('bottom-sheet-vehicle-info-rent-button').tap();
  await id('scan-qr-enter-code-button').tap();
  await id('scan-qr-code-input').fill(held?.code ?? '');
  await id('rental-end-button').waitFor();
  await pass(12);
  await picture('ride');
  await id('map-menu-button').tap();
  await button('PointsOfInterest.close').tap();
  await button('Map.parkShort').tap();
  await button('Map.driveShort').tap();
  await id('rental-end-button').tap();
  await id('rental-summary-done-button').waitFor();
  await picture('summary');
  await id('rental-summary-done-button').tap();
  await button('Summary.noThanks').tap();

  await id('map-book-ahead-button').tap();
  await id('map-booking-filters-button').waitFor();
  await open('/map?appMode=STATION_BASED&bookingBranchId=12');
  const day = id('booking-calendar-day-2026-05-06');
  await day.tap();
  await day.tap();
  await id('booking-calendar-confirm-button').tap();
  await id('booking-dialog-personal-trip-option').tap();
  await id('booking-dialog-booking-type-next-button').tap();
  await id('booking-dialog-vehicle-0-select-button').waitFor();
  await picture('offers');
  await id('booking-dialog-vehicle-0-select-button').tap();
  // The next steps show what the vehicle has, and what can be added.
  const next = id('booking-dialog-next-button').last();
  const confirm = id('booking-dialog-confirm-button');
  await next.tap();
  await next.or(confirm).last().waitFor();
  if (!(await confirm.isVisible())) await next.tap();
  await confirm.waitFor();
  await picture('booking');
  await confirm.tap();
  await id('booking-dialog-result-confirm-button').tap();
  await id('bookings-close-button').tap();
  await pass((Date.parse('2026-05-06T07:02:00Z') - clock.now()) / MINUTE);
  await button('Map.pickupDialog.pickUp').waitFor();
  await picture('pick-up');
  await button('Map.pickupDialog.pickUp').tap();
  await id('rental-end-button').waitFor();
  await pass(90);
  await id('rental-end-button').tap();
  await id('rental-summary-done-button').tap();

  await id('map-switch-to-on-demand-button').tap();
  await id('map-menu-button').tap();
  await id('side-menu-bookings-item').tap();
  await picture('rides');
  await id('bookings-row-0-item').tap();
  await id('bookings-download-invoice-button').waitFor();
  await picture('bill');
  expect(control.received('POST /bookings')).toHaveLength(1);
}

journey(
  'A rider signs up at an operator with the older sheets, rides, books ahead, and reads the bill',
  (scene) => livesThroughIt(scene, 'en-GB'),
  { locale: 'en-GB', at: '2026-05-04T08:00:00Z' },
);

journey(
  'A rider lives through the same days in German, by night, on a small phone with large text',
  async (scene) => {
    await takeSmallPhone(scene.page);
    await scene.page.emulateMedia({ colorScheme: 'dark' });
    await livesThroughIt(scene, 'de-AT');
  },
  { locale: 'de-AT', at: '2026-05-04T19:00:00Z' },
);
