import type { CategoryAppProperties, VehicleCategory, VehiclePart } from '../../src/foundation/records';
import { reply, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import { picture } from '../engine/pictures';
import type { Tenant } from '../tenants/tenant';

interface CategoryPlan {
  id: number;
  parentId?: number;
  name: string;
  view: string;
  /** How many of a hundred vehicles belong to the category. */
  share: number;
  /** Cents to unlock, for a minute and for a kilometre. */
  prices: [unlock: number, minute: number, kilometer: number];
  app?: CategoryAppProperties;
  shared?: VehicleCategory['sharedProperties'];
}

const everyCommand = ['reservation', 'locate'];

/** Map pins for vehicles that earn a reward or cost less; only some categories have them. */
const benefitPins = (folder: string) => ({
  'icon.map.reward': picture(`map_pins/${folder}/reward`),
  'icon.map.promotion': picture(`map_pins/${folder}/promotion`),
});

/**
 * A part of the vehicle and where it lies on the picture, from the upper left corner as shares of its width
 * and height. The app reads positions in the measure of the operators' own tool, which this turns around.
 */
const part = (code: string, across: number, down: number): VehiclePart => ({
  code,
  name: `Damage.${code}`,
  posX: Math.round((across * 358.4 - 17.5) * 1.2),
  posY: Math.round((240 - (8 + down * 224 - 17.5)) * 1.4),
});

/** The reasons for which riders give a held vehicle back. */
const cancellationTags = [
  'distanceToWalk',
  'couldNotFindVehicle',
  'vehicleDidNotTurnOn',
  'dirty',
  'time',
].map((reason) => `CancellationTag.${reason}`);

/** One category for each way in which the app treats a vehicle differently. */
const plans: CategoryPlan[] = [
  {
    id: 1,
    name: 'Kick-scooter',
    view: 'kickscooter',
    share: 30,
    prices: [100, 22, 0],
    app: { type: 'KICKSCOOTER', commands: everyCommand, ...benefitPins('Kickscooter') },
    shared: {
      cancellationTags,
      concurrentRentalCount: 3,
      parts: [
        part('handlebarLeft', 0.61, 0.19),
        part('lightFront', 0.7, 0.28),
        part('wheelFront', 0.73, 0.78),
        part('wheelBack', 0.27, 0.78),
        part('mudguard', 0.27, 0.68),
        part('bell', 0.66, 0.19),
      ],
    },
  },
  {
    id: 2,
    name: 'Moped',
    view: 'moped',
    share: 20,
    prices: [0, 29, 0],
    app: { type: 'SCOOTER', commands: everyCommand, tailbox: 'true', ...benefitPins('Scooter') },
    shared: {
      parts: [
        part('mirror', 0.63, 0.09),
        part('lightFront', 0.72, 0.3),
        part('wheelFront', 0.78, 0.74),
        part('wheelBack', 0.3, 0.74),
        part('toolBox', 0.23, 0.3),
        part('coverBack', 0.4, 0.56),
      ],
      vehicleCategoryFeatures: [
        { icon: 'helmet', title: 'Two helmets' },
        { icon: 'battery', title: '60 km on one charge' },
      ],
    },
  },
  {
    id: 3,
    parentId: 2,
    name: 'Moped Plus',
    view: 'moped',
    share: 5,
    prices: [0, 35, 0],
    app: { name: 'Moped Plus', requestCleanlinessRatingAtRentalStart: true },
  },
  {
    id: 4,
    name: 'City bike',
    view: 'bike',
    share: 15,
    prices: [50, 9, 0],
    app: { type: 'BIKE', commands: everyCommand },
    shared: { concurrentRentalCount: 4 },
  },
  {
    id: 5,
    name: 'Compact car',
    view: 'car',
    share: 14,
    prices: [0, 26, 25],
    app: {
      type: 'CAR',
      commands: everyCommand,
      charging: {},
      startRentalRequirements: ['deposit', 'unplugCharger'],
      ...benefitPins('Car'),
    },
    shared: {
      cancellationTags,
      concurrentBookingCount: 3,
      vehicleCategoryFeatures: [{ icon: 'seat', title: 'Four seats' }],
    },
  },
  {
    id: 6,
    name: 'Van',
    view: 'van',
    share: 5,
    prices: [200, 36, 35],
    app: {
      type: 'CAR',
      commands: ['locate'],
      requireDamageReportAtRentalStart: true,
      requireConditionCaptureAtRentalEnd: true,
      startRentalRequirements: ['qrScan', 'faceTouchId'],
    },
    shared: {
      parts: [
        part('lightFront', 0.9, 0.55),
        part('wheelFront', 0.76, 0.74),
        part('wheelBack', 0.23, 0.74),
        part('coverBack', 0.09, 0.32),
        part('panelRight', 0.45, 0.45),
        part('mirror', 0.68, 0.37),
      ],
    },
  },
  {
    id: 7,
    name: 'E-bike with smart lock',
    view: 'bike',
    share: 6,
    prices: [100, 15, 0],
    app: { type: 'BIKE', commands: everyCommand, bluetooth: 'SUPPORTED' },
  },
  {
    id: 8,
    name: 'Cargo bike',
    view: 'cargo',
    share: 3,
    prices: [150, 18, 0],
    app: {
      type: 'BICYCLE',
      commands: everyCommand,
      bluetooth: 'MANDATORY',
      // The app has pins of its own for every other type.
      ...Object.fromEntries(
        ['default', 'active', 'selected', 'reserved'].map((state) => [
          `icon.map.${state}`,
          picture(`map_pins/Bike/${state}`),
        ]),
      ),
    },
    shared: { disallowedRentalOperations: ['PARK'] },
  },
  {
    id: 9,
    name: 'Off-grid scooter',
    view: 'kickscooter',
    share: 2,
    prices: [100, 20, 0],
    app: { type: 'KICKSCOOTER', commands: everyCommand, bluetooth: 'OFFLINE' },
  },
];

export const categoriesOf = kept((_tenant: Tenant): VehicleCategory[] =>
  plans.map(({ id, parentId, name, view, app, shared }) => ({
    id,
    parentId: parentId ?? null,
    name,
    description: 'For trips around town.',
    appProperties: { name, image: picture(`vehicles/${view}`), ...app },
    sharedProperties: { imageUrl: picture(`vehicles/${view}`), ...shared },
  })),
);

/** Draws a category at random, each as often as its share says. */
export function drawCategory(random: () => number): number {
  let left = random() * plans.reduce((sum, { share }) => sum + share, 0);
  for (const { id, share } of plans) {
    left -= share;
    if (left < 0) return id;
  }
  return 1;
}

export const pricesOf = (categoryId: number) =>
  (plans.find(({ id }) => id === categoryId) ?? plans[0])?.prices ?? [0, 0, 0];

export const categories: Subsystem = {
  front(routes) {
    // Every branch offers all categories but the van, which only the whole list shows.
    routes.get('/vehicles/categories', (c) => {
      const all = categoriesOf(c.var.tenant);
      return reply(c, c.req.query('branchId') ? all.filter(({ id }) => id !== 6) : all);
    });
  },
};
