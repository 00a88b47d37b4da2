import type { Locator } from '@playwright/test';
import { expect, journey, type Scene, until } from './journey';

/** The most steps to a control. A rider who needs more has missed it, or it can't be reached. */
const MOST_STEPS = 40;

/** A rider without a finger and without a mouse. */
function keyboard({ page }: Scene) {
  const press = (key: string) => page.keyboard.press(key);
  /** Goes on to the control and presses it there, where it must be in sight and nothing may lie over it. */
  const use = async (control: Locator, key = 'Enter') => {
    await control.waitFor();
    const reached = control.and(page.locator(':focus'));
    for (let steps = 0; (await reached.count()) === 0; steps += 1) {
      if (steps === MOST_STEPS) throw new Error(`No keyboard comes to ${control}`);
      await press('Tab');
    }
    await expect(control).toBeInViewport({ ratio: 0.9 });
    await control.click({ trial: true });
    await press(key);
  };
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  /** Checks what a screen reader says by itself: the name of what has opened. */
  const hear = (role: 'dialog' | 'heading', name: string | RegExp) =>
    expect(page.getByRole(role, { name })).toBeFocused();
  return { press, use, button, hear };
}

/** What a sheet has covered comes back late, as on a busy phone. */
const comeBackLate = (covered: Locator) =>
  covered.evaluate(async (part) => {
    const findPlace = () => part.closest('[inert]');
    while (!findPlace()) await new Promise(requestAnimationFrame);
    const place = findPlace() as Element;
    place.removeAttribute = (name) =>
      void setTimeout(() => Element.prototype.removeAttribute.call(place, name), 1500);
  });

journey('By keyboard alone, a rider takes a vehicle, parks it and leaves it', async (scene) => {
  const { page, operator, signIn, open } = scene;
  const { press, use, button, hear } = keyboard(scene);
  const sent = (call: string) => operator.control.received(call).map(({ body }) => body);
  operator.control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  await signIn();
  await open();

  const nearest = page.getByTestId('map-nearby-vehicle-row').first();
  await use(nearest);
  await hear('dialog', /^F \d+ R$/);
  await comeBackLate(nearest);
  await press('Escape');
  await expect(nearest).toBeFocused();
  await press('Enter');
  await use(button('Reserve'));
  await hear('heading', 'Off you go');
  await use(button('Next'));
  await page
    .getByText(/^Reservation expires in/)
    .first()
    .waitFor();
  await hear('dialog', /^F \d+ R$/);
  await use(button('Start'));
  await use(button('NO'));
  await page.getByText('Active rental, Driving').waitFor();

  await use(button('Park'));
  // The focus is still on the same button, which was busy meanwhile.
  await expect(button('Drive')).toBeFocused();
  await press('Enter');
  await expect(button('Park')).toBeFocused();
  await use(button('End Rental'));
  await use(button('Yes, end rental'));
  await hear('heading', 'Confirm Parking');
  await use(button('Take a photo'));
  await hear('heading', 'Summary');
  await use(page.getByRole('radio', { name: '3 / 5' }), ' ');
  await use(button("Won't start"));
  await use(button('Done'));
  await use(button('No thanks!'));

  await until('the rating arrives', () => sent('POST /rentals/*/feedback').length > 0);
  expect(sent('POST /rentals/*/feedback')[0]).toEqual({ rating: 3, ratingDescription: "Won't start" });
  expect(sent('POST /rentals/*/operation')).toMatchObject(
    ['START', 'PARK', 'DRIVE', 'END'].map((operationType) => ({ operationType })),
  );
});

journey(
  'By keyboard alone, a rider books a car for Saturday, changes the booking and cancels it',
  async (scene) => {
    const { page, operator, signIn, open } = scene;
    const { press, use, button, hear } = keyboard(scene);
    const sent = (call: string) => operator.control.received(call);
    const confirm = async () => {
      await use(button('Confirm'));
      await hear('dialog', 'You have successfully booked');
      await press('Escape');
      await expect(page.getByRole('dialog')).toHaveCount(0);
      // The focus is on the list of bookings again.
      await expect(page.locator(':focus')).toBeInViewport();
    };
    await signIn();
    await open('/map?appMode=STATION_BASED');
    await use(button('Filters'));
    await page.keyboard.type('Central');
    await use(button(/^Central Station/));
    await use(button('Show on Map'));
    // The map flies to the station and then has it in its middle.
    const map = page.getByRole('region', { name: 'Map' });
    await expect(async () => {
      // On a busy machine, what the last press has opened may still be loading.
      if (await map.isVisible()) await use(map);
      await button(/^Compact car/).waitFor({ timeout: 5000 });
    }).toPass();

    await use(button(/^Compact car/));
    await expect(page.getByRole('dialog')).toHaveAccessibleName('Add pickup date & time');
    await use(button('Saturday 9 May'));
    const hour = page.getByRole('slider', { name: 'h', exact: true });
    const first = Number(await hour.getAttribute('aria-valuenow'));
    await use(hour, 'ArrowUp');
    await expect(hour).toHaveAttribute('aria-valuenow', `${first + 1}`);
    await use(button('Continue'));
    await hear('heading', 'Add return date & time');
    await use(button('Saturday 9 May'));
    await use(button('Continue'));
    await hear('heading', 'Booking summary');
    await confirm();

    // The operator confirms a booking a moment later.
    operator.clock.advance(10_000);
    await open('/bookings');
    await use(button('Ride History'));
    await use(page.getByRole('radio', { name: 'Upcoming Rides' }), ' ');
    await use(button('Edit').first());
    await use(button(/Currently Selected/));
    await hear('heading', 'Booking summary');
    await use(page.getByRole('checkbox', { name: /^Full protection/ }), ' ');
    await confirm();
    await use(button('Cancel').first());
    await use(button('YES'));
    await until('the booking is cancelled', () => sent('DELETE /bookings/*').length === 1);
    expect(sent('PATCH /bookings/*')).toHaveLength(1);
  },
  { at: '2026-05-07T08:00:00Z' },
);

journey('By keyboard alone, a rider looks into the menu and comes back to the map', async (scene) => {
  const { page, signIn, open } = scene;
  const { press, use, button } = keyboard(scene);
  await signIn();
  await open();
  await use(button('Menu'));
  await use(button('Skip'));
  const menu = page.getByRole('navigation', { name: 'Menu' });
  await expect(menu).toBeFocused();
  await press('Tab');
  await expect(menu.getByRole('button').first()).toBeFocused();
  // The map beside it can't be reached.
  await expect(button('Locate me')).toHaveCount(0);
  await press('Escape');
  await expect(button('Menu')).toBeFocused();
});
