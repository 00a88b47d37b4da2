import { expect, journey, tapOnceSeen, until } from './journey';

const noNewsletter = { receiveNews: { enabled: false } };

journey(
  'A rider gives a held vehicle back and says why',
  async ({ page, operator, open, signIn, picture }) => {
    const countdown = page.getByTestId('active-reservation-handle-banner');
    const { received } = operator.control;
    const feedback = () => received().some(({ path }) => path.endsWith('/feedback'));
    operator.control.setSetting('rental', {
      cancelReservationFeedback: true,
      cancelReservationFeedbackMaxDistance: 0,
    });

    await signIn('holding');
    await open();
    await countdown.waitFor();
    await picture('hold');
    await page.getByTestId('active-reservation-cancel-button').tap();
    const done = page.getByTestId('active-reservation-cancel-confirm-button');
    await expect(done).toBeDisabled();
    await page.getByTestId('reservation-1-cancellation-tag-button').tap();
    await page.getByTestId('reservation-0-cancellation-tag-button').tap();
    await picture('hold reasons');
    await done.tap();
    await until('the operator knows why', feedback);
    await countdown.waitFor({ state: 'detached' });
    await picture('hold given back');

    // The question comes only now: nothing is held, and nothing else lies over the map.
    await page.getByTestId('newsletter-decline-button').tap();
    await until('the operator knows the answer', () => received('PATCH /customers').length > 0);
  },
);

journey('A rider holds a vehicle longer, and gives it up elsewhere', async (scene) => {
  const { page, operator, open, signIn, picture } = scene;
  const countdown = page.getByTestId('active-reservation-handle-banner');
  operator.control.setSetting('user.newsletter.options', noNewsletter);

  await signIn('holding');
  await open();
  await countdown.waitFor();
  await countdown.getByRole('button', { name: 'Extend' }).tap();
  await page.getByTestId('reservation-1-extension-interval-button').tap();
  await picture('hold longer');
  await page.getByTestId('reservation-extension-buy-button').tap();
  await expect(countdown).toHaveText(/[34]\d:\d\d/);
  await picture('hold extended');

  operator.control.endRides(operator.control.rider('holding@fernwick.example')!);
  await countdown.waitFor({ state: 'detached' });
});

journey(
  'By night, a rider whose free time is spent holds the vehicle with bought minutes',
  async ({ page, operator, open, signIn, picture, expectErrors }) => {
    expectErrors(/409/);
    operator.control.setSetting('user.newsletter.options', noNewsletter);
    operator.control.setRules({ holdSeconds: 6 });
    await page.emulateMedia({ colorScheme: 'dark' });
    await signIn();
    await open();
    const vehicle = page.getByTestId('map-nearby-vehicle-row').first();
    await tapOnceSeen(vehicle);
    const reserve = page.getByTestId('bottom-sheet-vehicle-preview-reserve-button');
    await reserve.tap();
    await page.getByTestId('tutorial-done-button').tap();
    const countdown = page.getByTestId('active-reservation-handle-banner');
    await countdown.waitFor();
    await countdown.waitFor({ state: 'detached' });
    await tapOnceSeen(vehicle);
    await reserve.tap();
    await page.getByText('Buy time').last().tap();
    await page.getByTestId('reservation-1-extension-interval-button').tap();
    await picture('hold again');
    const price = page.getByTestId('reservation-1-extension-interval-button').getByText(/€/);
    const [ink, ground] = await price.evaluate((text) => {
      const isClear = (element: Element) => getComputedStyle(element).backgroundColor === 'rgba(0, 0, 0, 0)';
      let panel: Element = text;
      while (isClear(panel) && panel.parentElement) panel = panel.parentElement;
      return [getComputedStyle(text).color, getComputedStyle(panel).backgroundColor];
    });
    expect(ink).not.toBe(ground);
    await page.getByTestId('reservation-extension-buy-button').tap();
    await until('the hold', () => operator.control.received('POST /rentals').length === 3);
    await expect(countdown).toHaveText(/\d\d:\d\d/);
  },
);

journey('Terms that were left are asked for again', async ({ page, open, signIn, picture }) => {
  await signIn('terms');
  await open();
  await page.getByTestId('terms-acceptance-screen').waitFor();
  await picture('terms again');
  await open();
  await page.getByTestId('terms-acceptance-screen').waitFor();
});
