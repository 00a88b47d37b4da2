import type * as records from '../src/foundation/records';
import { openWallet } from './card-form';
import { expect, journey, type Scene } from './journey';

/** The members without which a record is none. The compiler sees to it that each table below has all, and no other. */
type Needed<Known> = { [member in keyof Known as undefined extends Known[member] ? never : member]: true };

const rental = { id: true, state: true, vehicle: true } satisfies Needed<records.Rental>;
const vehicle = {
  id: true,
  code: true,
  categoryId: true,
  branchId: true,
  position: true,
} satisfies Needed<records.Vehicle>;
const branch = { id: true, name: true } satisfies Needed<records.Branch>;
const category = { id: true, name: true } satisfies Needed<records.VehicleCategory>;
const customer = { id: true } satisfies Needed<records.Customer>;
const group = { id: true, code: true } satisfies Needed<records.BusinessGroup>;
const charger = { id: true } satisfies Needed<records.OCPIStation>;

/** What a call answers, by the last word of its path, and what the app stores, by its names for it. */
const kinds: Record<string, object> = {
  additions: { code: true } satisfies Needed<records.RentalAddition>,
  balances: { value: true } satisfies Needed<records.Balance>,
  bookings: { id: true, state: true, startTime: true, endTime: true } satisfies Needed<records.Booking>,
  branches: branch,
  branch,
  categories: category,
  customers: customer,
  customer,
  groups: group,
  'groups-management': group,
  'next-step': { type: true } satisfies Needed<records.OnboardingStep>,
  'on-demand-pricing-options': {} satisfies Needed<records.PricingOption>,
  operation: rental,
  payment: { id: true, type: true } satisfies Needed<records.PaymentSource>,
  'physical-stations': { id: true, name: true } satisfies Needed<records.DockingStation>,
  pois: { id: true } satisfies Needed<records.PointOfInterest>,
  promotions: {} satisfies Needed<records.PromotionArea>,
  rentals: rental,
  allRentals: rental,
  rental,
  stations: charger,
  termsandconditions: {} satisfies Needed<records.Terms>,
  tutorials: { id: true, trigger: true, slides: true } satisfies Needed<records.CustomTutorial>,
  'vehicle-cards': { id: true } satisfies Needed<records.VehicleCard>,
  vehicles: vehicle,
  vehicle,
};

/** The same with null in each list, and in place of whatever a record of this kind can do without. */
function withNulls(value: unknown, kind = ''): unknown {
  // A place is two numbers.
  if (typeof value !== 'object' || !value || kind === 'coordinates') return value;
  if (Array.isArray(value)) return [null, ...value.map((item) => withNulls(item, kind))];
  const needed = kinds[kind];
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [
      name,
      needed && !(name in needed) ? null : withNulls(member, name),
    ]),
  );
}

/** Among settings, null in place of a record leaves what the app has built in. */
const settingsWithNulls = (settings: { key: string; value: object }[]) => [
  null,
  ...settings.map(({ key, value }) => ({
    key,
    value: Object.fromEntries(
      Object.entries(value).map(([name, member]) => [
        name,
        Array.isArray(member) ? withNulls(member) : typeof member === 'object' ? null : member,
      ]),
    ),
  })),
];

/** The operator sends null wherever there is nothing, as many do. */
const sendNulls = ({ page }: Scene) =>
  page.route(/\/(front|smart-stations|tenants)\b/, async (route) => {
    const response = await route.fetch();
    const body = await response.json().catch(() => undefined);
    const { pathname } = new URL(route.request().url());
    // Whether the ride may end here is what was asked.
    if (!body || !response.ok() || pathname.endsWith('/check/end')) return route.fulfill({ response });
    const word = pathname.split('/').findLast((part) => /^[a-z]/.test(part));
    const json = word === 'settings' ? settingsWithNulls(body) : withNulls(body, word);
    return route.fulfill({ response, json });
  });

async function endRide({ page, picture }: Scene, name: string) {
  const end = page.getByTestId('active-rental-end-button');
  await expect(end).toBeInViewport({ ratio: 1, timeout: 30_000 });
  await picture(name);
  await end.tap();
  await page.getByTestId('rental-summary-done-button').waitFor();
}

journey(
  'A rider sees and ends a ride though the operator sends null for all that is not there',
  async (scene) => {
    const { signIn, open, operator } = scene;
    operator.control.setSetting('rental', { takePhotoAfterRental: false, endRentalConfirmation: false });
    await sendNulls(scene);
    await signIn('riding');
    await open();
    await endRide(scene, 'ride nulls');
  },
);

journey('A rider sees and ends a ride though an older app has stored such answers', async (scene) => {
  const { page, signIn, open, operator } = scene;
  operator.control.setSetting('rental', { takePhotoAfterRental: false, endRentalConfirmation: false });
  await signIn('riding');
  await open();
  await expect(page.getByTestId('active-rental-end-button')).toBeInViewport({ ratio: 1, timeout: 30_000 });
  const key = 'rider:persist:root';
  const isStored = (key: string) => /allRentals\W+id/.test(localStorage.getItem(key) ?? '');
  await page.waitForFunction(isStored, key);
  const stored = JSON.parse((await page.evaluate((key) => localStorage.getItem(key), key)) ?? '');
  for (const slice of ['auth', 'map']) stored[slice] = JSON.stringify(withNulls(JSON.parse(stored[slice])));
  await page.goto('/pages/portal');
  await page.evaluate(([key, text]) => localStorage.setItem(key, text), [key, JSON.stringify(stored)]);
  await open();
  await endRide(scene, 'ride nulls stored');
});

journey('Visitors of an operator who offers no way to sign in hear whom to ask', async (scene) => {
  const { page, open, operator, picture } = scene;
  operator.control.setSetting('logins', { active: false, socialLogins: { active: false } });
  await open('/login');
  await page.getByText('contact help@fernwick.example').waitFor();
  await picture('no way to sign in');
});

journey(
  'Riders of an operator whose payment provider nobody knows hear that they can’t add a card',
  async (scene) => {
    const { page, signIn, operator, picture } = scene;
    operator.control.setSetting('payment.methods', { provider: 'SEASHELLS' });
    await signIn();
    await openWallet(scene);
    await page.getByTestId('wallet-add-card-button').tap();
    await page.getByRole('button', { name: 'Credit Card' }).tap();
    await page.getByText('No payment methods available.').waitFor();
    await picture('no way to pay');
  },
);
