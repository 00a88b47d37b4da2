import { expect, journey, until } from './journey';

journey('A rider picks up the car that they have booked, and keeps it longer', async (scene) => {
  const { page, operator, open, signIn, picture } = scene;
  await signIn('booked');
  await open();
  await page.getByTestId('map-book-ahead-button').tap();
  await page.getByRole('button', { name: 'Get Started' }).tap();
  const checkIn = page.getByRole('button', { name: 'Check in' });
  await checkIn.waitFor();
  await picture('pick up');
  await expect(checkIn).toBeEnabled();
  await checkIn.tap();
  // The tutorial comes only before the first ride.
  await page.getByTestId('tutorial-done-button').tap();
  await until('the car is picked up', () =>
    operator.control
      .received()
      .some(({ method, path }) => method === 'POST' && /^\/bookings\/\d+$/.test(path)),
  );
  await checkIn.waitFor({ state: 'detached' });
  await picture('picked up');

  await page.getByRole('button', { name: 'Extend Booking' }).tap();
  await page.getByRole('radio', { name: /30 min/ }).tap();
  await page.getByRole('button', { name: 'Extend', exact: true }).tap();
  await page.getByText('You have successfully edited').waitFor();
  await picture('picked up for longer');
  expect(operator.control.received('PATCH /bookings/*')).toHaveLength(1);
});
