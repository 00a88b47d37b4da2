/*
 * Serves the short slide shows that the app displays at certain moments, such as the first start
 * or a sign-up. The list is fixed and the same for all operators; a single rule of the operator
 * decides whether those for the start of the app are included.
 */
import type { CustomTutorial } from '../../src/foundation/records';
import { reply, type Subsystem } from '../engine/http';
import { picture } from '../engine/pictures';

/**
 * Without an image name the image stays undefined, and picture isn't called.
 */
const slide = (title: string, description: string, image?: string) => ({
  title,
  description,
  image: image && picture(`vehicles/${image}`),
  translationKeys: {},
});

/**
 * Each trigger list names the moments for a tutorial, and one tutorial can have several.
 */
const all: CustomTutorial[] = [
  {
    id: 1,
    trigger: ['APP_START'],
    singleView: true,
    slides: [
      slide('Welcome aboard', 'Every vehicle on the map is free. Tap one to see what a ride costs.', 'bike'),
    ],
  },
  {
    id: 2,
    trigger: ['SIGNUP'],
    singleView: true,
    slides: [
      slide('Hold it first', 'A vehicle waits fifteen minutes for you, for nothing.', 'kickscooter'),
      slide(
        'Park with care',
        'Leave the pavement free. You can end your ride anywhere in the marked area.',
        'moped',
      ),
    ],
  },
  {
    id: 3,
    trigger: ['VEHICLE_SELECTION'],
    vehicleCategoryIds: [5],
    singleView: false,
    doNotShowAgain: true,
    slides: [slide('Your first car?', 'You find the charging card in the glove box.', 'car')],
  },
  {
    id: 4,
    trigger: ['FIRST_RENTAL', 'START_RENTAL'],
    slides: [slide('Off you go', 'Put on a helmet and check the brakes before you ride off.', 'moped')],
  },
  {
    id: 5,
    trigger: ['START_RESERVATION'],
    singleView: true,
    slides: [slide('Held for you', 'Nobody else can take this vehicle until the time runs out.', 'car')],
  },
  {
    id: 12,
    trigger: ['MENU'],
    singleView: false,
    doNotShowAgain: true,
    slides: [
      slide('How it works', 'Find, unlock, ride, park.', 'moped'),
      slide('Questions?', 'We are there day and night.'),
    ],
  },
];

export const tutorials: Subsystem = {
  front(routes) {
    // With welcomeTutorial on, the whole list goes out. With it off, a tutorial that has APP_START
    // among its triggers is dropped entirely, even if it had others as well.
    routes.get('/tutorials', (c) =>
      reply(
        c,
        all.filter(({ trigger }) => c.var.tenant.rules.welcomeTutorial || !trigger.includes('APP_START')),
      ),
    );
  },
};
