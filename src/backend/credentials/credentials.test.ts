/*
 * Checks what is left after a failure: of secure storage whose calls reject, and of a sign-in that
 * ends with an error. The first test reads the collected crash reports, the second the credentials
 * in the store.
 */
import { loginApple, loginUserFail } from '#/foundation/actions/auth';
import { handles } from '#/platform/browser/handles';
import { secureStorage } from '#/platform/secure-storage';
import { signIn, startFakeBackend } from '#tests/backend';
import { KeychainStorage } from '.';

afterEach(() => jest.restoreAllMocks());

test('a secure store that fails is reported by key, never by value, and never stops its caller', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  // The list is shared and the comparison below is exact, so earlier reports have to go.
  handles.crashReports.length = 0;
  const broken = () => Promise.reject(new Error('locked'));
  jest.spyOn(secureStorage, 'setItem').mockImplementation(broken);
  jest.spyOn(secureStorage, 'getItem').mockImplementation(broken);
  jest.spyOn(secureStorage, 'clear').mockImplementation(broken);

  expect(await KeychainStorage.setItem('TOKEN', 's3cret')).toBe(false);
  // The failed write before doesn't mark the key as undeleted, so this read does reach the storage
  // and gives a report of its own.
  expect(await KeychainStorage.getItem('TOKEN')).toBeNull();
  await KeychainStorage.clearAll();

  expect(handles.crashReports.map(({ fingerprint, tags }) => [fingerprint, tags?.keychainKey])).toEqual([
    [['keychain-error', 'setItem'], 'TOKEN'],
    [['keychain-error', 'getItem'], 'TOKEN'],
    [['keychain-error', 'clearAll'], undefined],
  ]);
  // Searches the whole reports, as the value could also slip in through a message.
  expect(JSON.stringify(handles.crashReports)).not.toContain('s3cret');
});

test('a failed sign-in leaves nobody signed in; a started one keeps who is', async () => {
  const { store } = await startFakeBackend();
  const credentials = () => store.getState().credentials;
  signIn(store, 60, 900);
  const { accessToken } = credentials();
  store.dispatch(loginApple());
  expect(credentials()).toMatchObject({ accessToken, inProgress: true });
  store.dispatch(loginUserFail(new Error('Wrong password')));
  expect(credentials()).toMatchObject({
    accessToken: '',
    refreshToken: '',
    inProgress: false,
    errors: { message: 'Wrong password' },
  });
});
