import { expectOnce, onAnyDay } from './any-day';
import { leaveAndReturn } from './away';
import { phoneOf, signInPastSlides as signIn } from './by-phone';
import { journey, type Scene } from './journey';

onAnyDay('A new rider accepts the terms, tells a name and is on the map', async (rider) => {
  const { page, operator, press, picture } = rider;
  const phone = '+436601234567';
  await signIn(rider, phone);

  await page.getByText('Read and accept the terms to finish creating your account.').waitFor();
  const accept = page.getByTestId('terms-acceptance-accept-button');
  await page.getByRole('link', { name: 'Fernwick terms and conditions' }).waitFor();
  await page.goBack();
  await accept.waitFor();
  await picture('the terms');
  await press(accept);

  await page.getByTestId('onboarding-first-name-input').pressSequentially('Ada Maria');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Reed');
  await picture('a name');
  await press(page.getByTestId('auth-next-button'));
  await page.getByText('You have edited your profile successfully').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.getByTestId('city-map').waitFor();

  expectOnce(rider, 'POST /termsandconditions', 'PATCH /customers');
  const { firstName, lastName } = operator.control.rider(phone)?.customer ?? {};
  if (`${firstName} ${lastName}` !== 'Ada Maria Reed') throw new Error(`Known as ${firstName} ${lastName}`);
});

onAnyDay('A rider with several open steps lets another company tell who they are', async (rider) => {
  const { page, press, picture } = rider;
  await signIn(rider, phoneOf(rider, 'choice'));
  await page.getByRole('button', { name: 'Enter profile data manually' }).waitFor();
  await picture('several ways on');

  const opened = page.waitForEvent('popup');
  await press(page.getByRole('button', { name: 'Continue with Island Rail' }));
  const provider = await opened;
  await provider.getByRole('button', { name: 'Connect' }).click();
  await provider.getByText('You can close this page').waitFor();
  await provider.close();

  await press(page.getByTestId('onboarding-profile-manual-option'));
  await page.getByTestId('onboarding-street-input').pressSequentially('Linden Street');
  await press(page.getByTestId('auth-next-button'));
  await page.getByTestId('city-map').waitFor();
  expectOnce(rider, 'PATCH /customers');
});

/** Makes the operator refuse whatever the app asks for next, until the rider accepts its new terms. */
async function refuseForNewTerms({ page, operator }: Scene) {
  await page.getByTestId('city-map').waitFor();
  operator.control.publishTerms();
  operator.control.fail({ path: '/userevents', status: 403, errorCode: 'U602' });
  await leaveAndReturn(page);
  await page.getByText("Fernwick's new terms and conditions have applied since").waitFor();
}

onAnyDay('A request refused for new terms opens them over the map', async (rider) => {
  const { page, operator, press, picture, signIn, open } = rider;
  await signIn();
  await open();
  rider.expectErrors(/403/);
  await refuseForNewTerms(rider);
  await picture('new terms');
  await press(page.getByRole('button', { name: 'Accept new terms' }));
  await page.getByTestId('terms-acceptance-screen').waitFor({ state: 'detached' });
  await page.getByTestId('city-map').waitFor();
  expectOnce(rider, 'POST /termsandconditions');

  await refuseForNewTerms(rider);
  // The rider taps once: a second tap would reach what the map has at that place.
  await page.getByRole('button', { name: 'Later' }).tap();
  await page.getByTestId('terms-acceptance-screen').waitFor({ state: 'detached' });
  await page.getByTestId('city-map').waitFor();
  if (operator.control.received('POST /termsandconditions').length > 1) throw new Error('Accepted unasked');
});

journey('Terms that can’t be saved wait on the screen, also without a connection', async (scene) => {
  const { page, operator, signIn, open } = scene;
  const accept = page.getByRole('button', { name: 'Accept new terms' });
  await signIn();
  await open();
  scene.expectErrors(/403|500|ERR_INTERNET_DISCONNECTED/);
  await refuseForNewTerms(scene);

  await page.context().setOffline(true);
  const offline = page.getByText("No connection. Try again when you're back online.");
  await offline.waitFor();
  await accept.tap();
  if (operator.control.received('POST /termsandconditions').length) throw new Error('Sent to nobody');
  await page.context().setOffline(false);
  await offline.waitFor({ state: 'detached' });

  operator.control.fail({ method: 'POST', path: '/termsandconditions', status: 500 });
  await accept.tap();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.getByText("That didn't save. Please try again.").waitFor();
  operator.control.fail({ method: 'POST', path: '/termsandconditions', empty: true });
  await accept.tap();
  await page.getByTestId('terms-acceptance-screen').waitFor({ state: 'detached' });
});

journey('A rider who has to be of age tells the date of birth', async (scene) => {
  const { page, operator, picture } = scene;
  const phone = '+436601234567';
  operator.control.setRules({ onboarding: [{ type: 'profile_birthdate' }] });
  await signIn(scene, phone);

  const day = page.getByTestId('onboarding-birthday-day-input');
  await day.waitFor();
  await page.keyboard.type('31022015');
  await page.getByText('Please enter a valid date.').waitFor();
  // These keys delete all of the year, all of the month, and the last digit of the day.
  for (let digits = 7; digits > 0; digits--) await page.keyboard.press('Backspace');
  if ((await day.inputValue()) !== '3') throw new Error(`Left of the day: ${await day.inputValue()}`);
  await page.keyboard.type('0122015');
  await page.getByText('You must be at least 18 years old to use our services.').waitFor();
  await picture('too young');
  for (let digits = 2; digits > 0; digits--) await page.keyboard.press('Backspace');
  await page.keyboard.type('01');
  await page.getByTestId('auth-next-button').tap();
  await page.getByTestId('city-map').waitFor();
  const birthdate = operator.control.rider(phone)?.customer.birthdate;
  if (birthdate !== '2001-12-30T00:00:00.000Z') throw new Error(`Born on ${birthdate}`);
});

journey('An address that couldn’t be saved stays, and can be left out', async (scene) => {
  const { page, operator } = scene;
  const street = page.getByTestId('onboarding-street-input');
  const next = page.getByTestId('auth-next-button');
  scene.expectErrors(/500/);
  await signIn(scene, phoneOf(scene, 'address'));
  await street.pressSequentially('Linden Street');
  await page.keyboard.press('Enter');
  await page.keyboard.type('12');
  await page.getByTestId('onboarding-city-input').pressSequentially('Fernwick');
  await page.keyboard.press('Enter');
  await page.getByText('Complete your input before continuing').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.getByTestId('onboarding-postcode-input').pressSequentially('1010');
  operator.control.fail({ method: 'PATCH', path: '/customers', status: 500 });
  await next.tap();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  if ((await street.inputValue()) !== 'Linden Street') throw new Error('The street is lost');
  await page.getByText('Skip').tap();
  await page.getByTestId('city-map').waitFor();
  if (operator.control.received('POST /onboarding/skip').length !== 1) throw new Error('Not skipped once');
});
