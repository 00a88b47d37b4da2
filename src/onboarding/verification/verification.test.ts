import { Blob, resolveObjectURL } from 'node:buffer';
import { URL as NodeURL } from 'node:url';
import { act, renderHook } from '@testing-library/react-native';
import { createElement, type PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { getCustomer, logoutUser } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import * as external from '#/onboarding/verification/external';
import * as identity from '#/onboarding/verification/identity';
import {
  initVerification,
  selectHasSubmittedDrivingLicenseVerification,
  setHasSubmittedDrivingLicenseVerification,
  uploadFile,
} from '#/onboarding/verification/state';
import { useIdVerification } from '#/onboarding/verification/watchers';
import { openAlert } from '#/platform/alert';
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
  dispatch(uploadFile({ paper: 'licence', photoName: 'LICENCE', ...picture }));
  dispatch(uploadFile({ paper: 'address', photoName: 'ADDRESS', ...picture }));
  await pass(4000);
  expect(customer.fileIds).toHaveLength(2);
  expect(control.received('POST /files/').map(({ query }) => query)).toEqual([
    { public: 'false' },
    { public: 'false' },
  ]);
  expect(state().verification.uploadFile.inProgress).toBe(false);
});

test('a check by a partner can be announced, called off and forgotten', async () => {
  const { dispatch, state } = await start('demo');
  const isRequired = () => external.selectIsVerificationRequired(state());
  dispatch(external.setVerificationUrl('https://partner.example/check'));
  expect([external.selectVerificationUrl(state()), isRequired()]).toEqual([
    'https://partner.example/check',
    false,
  ]);
  dispatch(external.enableVerification());
  expect(isRequired()).toBe(true);
  dispatch(external.disableVerification());
  expect(isRequired()).toBe(false);
  dispatch(external.updateVerificationStatus('VERIFIED'));
  dispatch(external.resetVerificationState());
  dispatch(external.enableVerification());
  expect([external.selectVerificationUrl(state()), isRequired()]).toEqual(['', true]);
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

test('an identity that was just sent counts as being checked until the operator has heard of it', async () => {
  const { dispatch, state, store, customer } = await start('demo');
  const ask = async (idVerificationState: string) => {
    customer.idVerificationState = idVerificationState;
    dispatch(getCustomer());
    await act(() => pass());
    return identity.selectVerificationStatus(state());
  };
  const wrapper = ({ children }: PropsWithChildren) => createElement(Provider, { store, children });
  await renderHook(useIdVerification, { wrapper });
  expect(await ask('UNVERIFIED')).toBe('UNVERIFIED');
  await act(async () => dispatch(identity.updateVerificationStatus('PROCESSING')));
  expect(await ask('UNVERIFIED')).toBe('PROCESSING');
  expect(await ask('RETRY')).toBe('RETRY');
  // The next check can be refused as well before the app has heard that it was under way.
  await act(async () => dispatch(identity.updateVerificationStatus('PROCESSING')));
  expect(await ask('RETRY')).toBe('PROCESSING');
  await act(() => pass(10 * 60_000));
  expect(await ask('RETRY')).toBe('RETRY');
});

describe('a photo of a paper isn’t on the phone any more', () => {
  // What a phone keeps as files, a browser keeps as object addresses.
  const { createObjectURL, revokeObjectURL } = NodeURL;
  const paper = () => createObjectURL(new Blob(['a paper'], { type: 'image/jpeg' }));
  beforeEach(() => void Object.assign(URL, { revokeObjectURL }));
  const send = (uri: string) =>
    uploadFile({ paper: 'address', photoName: 'ADDRESS', type: 'image/jpeg', uri });

  test.each([
    ['once it has arrived', { delay: 0 }],
    ['once the operator has refused it', { status: 503 }],
  ])('%s', async (_, fault) => {
    const { dispatch, control, state } = await start('licence');
    const photo = paper();
    control.fail({ path: '/files', ...fault });
    dispatch(send(photo));
    expect([state().verification.papers.address, Boolean(resolveObjectURL(photo))]).toEqual([
      'sending',
      true,
    ]);
    await pass(1000);
    expect(state().verification.papers.address).toBe('status' in fault ? undefined : 'sent');
    expect(Boolean(openAlert())).toBe('status' in fault);
    expect(resolveObjectURL(photo)).toBeUndefined();
  });

  test('once its rider has signed out, though it still waited to be sent', async () => {
    const { dispatch, intercept } = await start('licence');
    const photos = [paper(), paper()];
    intercept(() => new Promise(() => {}));
    for (const photo of photos) dispatch(send(photo));
    await pass();
    dispatch(logoutUser());
    await pass();
    expect(photos.map(resolveObjectURL)).toEqual([undefined, undefined]);
  });
});
