import { expectOnce, onAnyDay, type Rider } from './any-day';
import { signInByPhone } from './by-phone';

/** Without the slides that follow the last step: those have journeys of their own. */
function signIn(rider: Rider, phone: string) {
  rider.operator.control.fail({ path: '/tutorials', body: [], times: 9 });
  return signInByPhone(rider, phone);
}

const phoneOf = ({ operator }: Rider, name: string) =>
  operator.control.rider(`${name}@fernwick.example`)?.customer.phone ?? '';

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
  await page.getByRole('button', { name: 'OK' }).tap();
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
  await press(page.getByRole('button', { name: 'Continue with Fernwick Rail' }));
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
