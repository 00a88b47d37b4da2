import { getCustomer } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import {
  initVerification,
  selectHasSubmittedDrivingLicenseVerification,
  setHasSubmittedDrivingLicenseVerification,
  uploadFile,
} from '#/onboarding/verification/state';
import { createOperator, openApp, pass, uninstallApp } from '#tests/app';

jest.spyOn(NavigationService, 'navigate').mockImplementation();

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function start(rider: string, navigation = {}) {
  const operator = createOperator({ vehicles: 20 });
  operator.control.setSetting('navigation', navigation);
  const app = await openApp(operator);
  await app.start();
  await app.signIn(rider);
  const { control } = operator;
  return { ...app, control, customer: control.rider(`${rider}@fernwick.example`)!.customer };
}
const picture = { type: 'image/png', uri: 'data:image/png;base64,AAAA' };

test('papers sent one after the other all arrive, and nobody else can see them', async () => {
  const { dispatch, control, customer, state } = await start('licence');
  control.fail({ path: '/files', delay: 3000 });
  dispatch(uploadFile({ photoName: 'LICENCE', ...picture }));
  dispatch(uploadFile({ photoName: 'ADDRESS', ...picture }));
  await pass(4000);
  expect(customer.fileIds).toHaveLength(2);
  expect(control.received('POST /files/').map(({ query }) => query)).toEqual([
    { public: 'false' },
    { public: 'false' },
  ]);
  expect(state().verification.uploadFile.inProgress).toBe(false);
});

test.each([
  ['the provider', true, 'ONFIDO_SDK'],
  ['people', false, undefined],
])('%s will look at the licence', async (_, veriff, type) => {
  const { dispatch, state } = await start('licence', { veriff });
  dispatch(initVerification());
  await pass();
  const { inProgress, response } = state().verification.verificationMethod;
  expect([inProgress, response?.type]).toEqual([false, type]);
});

test('a licence that the provider has decided on no longer counts as just sent', async () => {
  const { dispatch, state, customer } = await start('licence');
  const isWaiting = () => selectHasSubmittedDrivingLicenseVerification(state());
  dispatch(setHasSubmittedDrivingLicenseVerification(true));
  dispatch(getCustomer());
  await pass();
  expect(isWaiting()).toBe(true);
  customer.licenseVerificationState = 'RETRY';
  dispatch(getCustomer());
  await pass();
  expect(isWaiting()).toBe(false);
});
