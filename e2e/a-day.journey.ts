import { expect, journey, type Scene, tapOnceSeen } from './journey';
import { takeSmallPhone } from './small-phone';
import { stage } from './stage';
import { tapUntilAsked } from './town';
import { wordsIn } from './words';

const PHONE = '+436601234567';
const THURSDAY = '2026-05-07T08:00:00Z';
const SATURDAY = Date.parse('2026-05-09T06:50:00Z');
const preview = 'bottom-sheet-vehicle-preview';

/** Lives through a rider's first day, from the first start to the bill. */
async function liveThroughDay({ page, operator, open, picture, expectErrors }: Scene, locale: string) {
  // This journey is several in one, and may take longer.
  stage.slow();
  const { control, clock } = operator;
  const words = wordsIn(locale);
  const at = (testID: string) => page.getByTestId(testID);
  const button = (key: string) => page.getByRole('button', { name: words(key), exact: true });
  const agree = () => page.getByRole('alertdialog').getByRole('button').tap();
  const look = (name: string) => picture(`a day ${locale.slice(0, 2)} ${name}`);
  control.setSetting('navigation', { verification: true, veriff: true });

  await open();
  await tapUntilAsked({ page, operator });
  await look('01 welcome');
  await page.getByRole('button', { name: words('Login.enterPhone') }).tap();
  const number = page.getByRole('textbox', { name: words('Login.enterPhone') });
  await number.pressSequentially(PHONE.replace('+43', '0'));
  await page.getByRole('switch').tap();
  await look('02 phone number');
  await at('auth-next-button').tap();
  await page.getByText(PHONE).waitFor();
  await page.keyboard.type(control.lastMessage(PHONE)?.code ?? '');
  await at('terms-acceptance-accept-button').tap();
  await at('onboarding-first-name-input').pressSequentially('Ada');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Reed');
  await look('03 name');
  await at('auth-next-button').tap();

  await button('DrivingLicense.addDrivingLicense').tap();
  await page.getByRole('button', { name: 'Complete' }).tap();
  await expect(button('DrivingLicense.addDrivingLicense')).toBeDisabled();
  await look('04 licence');
  // The provider looks at the licence for a minute.
  clock.advance(60_000);
  await at('onboarding-close-button').last().tap();
  await look('05 menu');
  await page
    .getByRole('button', { name: words('PointsOfInterest.close') })
    .last()
    .tap();

  await tapOnceSeen(at('map-nearby-vehicle-row').first());
  await at(`${preview}-reserve-button`).tap();
  // The first ride needs a way to pay. By Saturday, the sign-in has to be renewed.
  expectErrors(/401|403/);
  await at('tutorial-done-button').tap();
  await agree();
  await at('wallet-add-card-button').tap();
  await at('payment-methods-credit-card-row').tap();
  await page.getByRole('button', { name: 'Add card' }).tap();
  await agree();
  await look('06 wallet');
  await at('wallet-close-button').tap();
  await at(`${preview}-reserve-button`).tap();
  await at('active-reservation-handle-banner').waitFor();
  await look('07 reserved');
  await at(`${preview}-rent-button`).tap();
  await button('InsurancePrompt.decline').tap();

  await at('active-rental-end-button').waitFor();
  clock.advance(12 * 60_000);
  await page.clock.fastForward(12 * 60_000);
  await button('VehicleSheets.park').tap();
  await button('VehicleSheets.drive').waitFor();
  await look('08 parked');
  await button('VehicleSheets.drive').tap();
  await button('VehicleSheets.park').waitFor();
  await at('active-rental-end-button').tap();
  await button('Map.endRentalYes').tap();
  await at('take-photo-shutter-button').tap();
  await at('rental-summary-done-button').waitFor();
  await look('09 summary');
  await at('rental-summary-done-button').tap();
  await button('Summary.noThanks').tap();
  await at('newsletter-decline-button').tap();
  await button('Tutorial.skip').tap();

  await at('map-book-ahead-button').tap();
  await at('map-mode-info-dialog-button').tap();
  await page.evaluate(() => window.riderApp?.followLink?.('map?appMode=STATION_BASED&bookingBranchId=12'));
  await at('booking-request-vehicle-1-card').tap();
  const next = at('booking-request-confirm-button');
  const chooseSaturday = async () => {
    await at('booking-request-day-2026-05-09').last().tap();
    await next.tap();
  };
  await chooseSaturday();
  await page.getByText(words('BookingRequest.tripParameters.addReturnDateAndTime')).waitFor();
  await look('10 return');
  await chooseSaturday();
  const confirm = at('booking-request-summary-confirm-button');
  await expect(confirm).toBeEnabled();
  await look('11 booking');
  await confirm.tap();
  await page.getByText(words('Booking.bookingResultModal.successTitle')).waitFor();
  await look('12 booked');
  await button('Booking.bookingResultModal.ok').tap();

  // The operator confirms a booking a moment later.
  clock.advance(10_000);
  await open('/bookings');
  await at('bookings-filters-button').tap();
  await at('bookings-filter-upcoming-rides-option').tap();
  await button('Bookings.edit').tap();
  // The booked vehicle comes first in the list.
  await at('booking-request-vehicle-0-card').tap();
  await page.getByRole('checkbox').last().tap();
  await expect(confirm).toBeEnabled();
  await look('13 change');
  await confirm.tap();
  await page.getByText(words('Booking.bookingResultModal.successTitle')).waitFor();

  clock.set(SATURDAY);
  await page.clock.setSystemTime(SATURDAY);
  await open();
  await button('Map.pickupDialog.pickUp').waitFor();
  await look('14 pick up');
  await button('Map.pickupDialog.pickUp').tap();
  await at('active-rental-end-button').waitFor();
  await look('15 car');

  clock.advance(7 * 60 * 60_000);
  control.endRides(control.rider(PHONE)!);
  await at('rental-summary-done-button').waitFor();
  await look('16 car summary');
  await open('/bookings');
  await at('bookings-row-0-item').waitFor();
  await look('17 rides');
  await at('bookings-row-0-item').tap();
  await page.getByText(words('Bookings.subtotal')).waitFor();
  await look('18 bill');
}

const english = 'en-GB';
journey('A rider’s day from installing to the bill', (scene) => liveThroughDay(scene, english), {
  at: THURSDAY,
  locale: english,
});

const german = 'de-AT';
journey(
  'A rider’s day in German, by night',
  async (scene) => {
    await scene.page.emulateMedia({ colorScheme: 'dark', reducedMotion: 'reduce' });
    scene.operator.control.setSetting('theme', { darkMode: true });
    await liveThroughDay(scene, german);
  },
  { at: THURSDAY, locale: german },
);

const arabic = 'ar-EG';
journey(
  'A rider’s day in Arabic, on a small phone with large text',
  async (scene) => {
    await takeSmallPhone(scene.page);
    await liveThroughDay(scene, arabic);
  },
  { at: THURSDAY, locale: arabic },
);
