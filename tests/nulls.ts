import type * as records from '../src/foundation/records';

/** The members without which a record is none. The compiler sees to it that each table below has all, and no other. */
type Needed<Known> = { [member in keyof Known as undefined extends Known[member] ? never : member]: true };

const rental = { id: true, state: true } satisfies Needed<records.Rental>;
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
export function withNulls(value: unknown, kind = ''): unknown {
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

interface Setting {
  key: string;
  value: object;
}
/** Among settings, null in place of a record leaves what the app has built in. */
const settingsWithNulls = (settings: Setting[]) => [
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

/** An answer of the kind of operator that sends null wherever there is nothing. */
export function answerWithNulls(path: string, body: unknown) {
  // Whether the ride may end here is what was asked.
  if (path.endsWith('/check/end')) return body;
  const word = path.split('/').findLast((part) => /^[a-z]/.test(part));
  return word === 'settings' ? settingsWithNulls(body as Setting[]) : withNulls(body, word);
}
