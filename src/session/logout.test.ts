import { act, renderHook } from '@testing-library/react-native';
import { useResend } from '#/auth/resend';
import { persistTutorialSeenForUser } from '#/backend/tutorials';
import { createSignInWithPhone, logoutUser, signInWithPhone } from '#/foundation/actions/auth';
import { END_ASYNC_PAYMENT } from '#/foundation/constants';
import { writeStoredTime } from '#/foundation/dates/stored-time';
import { secureStorage } from '#/platform/secure-storage';
import { storage } from '#/platform/storage';
import { getActiveRental } from '#/rental/actions';
import { bluetoothDataStorage } from '#/rental/bluetooth/lock-data';
import { openApp, pass, uninstallApp } from '#tests/app';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

/** All texts in a record, however deep, that could tell one rider from another. */
const textsIn = (value: unknown): string[] => {
  if (typeof value === 'string') return value.length > 5 ? [value] : [];
  return typeof value === 'object' && value ? Object.values(value).flatMap(textsIn) : [];
};

test('after signing out the phone holds nothing of the rider', async () => {
  const written = new Map<string, typeof storage | typeof secureStorage>();
  for (const place of [storage, secureStorage]) {
    const { setItem } = place;
    jest.spyOn(place, 'setItem').mockImplementation((key, text) => {
      written.set(key, place);
      return setItem(key, text);
    });
  }
  const onPhone = async () => {
    const entries = [...written].map(async ([key, place]) => [key, await place.getItem(key)] as const);
    return (await Promise.all(entries)).filter(([, text]) => text !== null);
  };

  const { operator, start, dispatch, state } = await openApp();
  const { customer } = operator.control.rider('riding@fernwick.example')!;
  // The rider's usual name and town also stand in the operator's own texts; these don't.
  Object.assign(customer, { firstName: 'Ottilie', lastName: 'Quast', city: 'Unterfeld', country: 'Norway' });
  const phone = customer.phone ?? '';
  await start();
  dispatch(createSignInWithPhone({ phoneNumber: phone }));
  await pass();
  const { result, unmount } = renderHook(() => useResend(phone, async () => true));
  await act(() => result.current.resend());
  unmount();
  dispatch(signInWithPhone(phone, operator.control.lastMessage(phone)?.code ?? ''));
  await pass(5000);
  dispatch(getActiveRental());
  await pass(5000);
  expect(state().map.allRentals).toHaveLength(1);
  await bluetoothDataStorage.save(1, { deviceType: 'INVERS', deviceName: 'Lock 7731' } as never);
  await writeStoredTime(END_ASYNC_PAYMENT, Date.now() + 600_000);
  // An earlier version stored the tutorial under this key.
  await storage.setItem(`isTutorialSeen[${customer.id}_1]`, '{"seen":true}');
  await persistTutorialSeenForUser(1);
  const { accessToken, refreshToken } = state().credentials;
  const own = textsIn([customer, state().map.allRentals, accessToken, refreshToken, 'Lock 7731']);
  expect(JSON.stringify(await onPhone())).toContain(phone);

  dispatch(logoutUser());
  await pass(5000);
  const left = await onPhone();
  expect(left.map(([key]) => key)).not.toContain(END_ASYNC_PAYMENT);
  expect(left.filter(([key]) => key.includes(`${customer.id}`))).toEqual([]);
  expect(left.map(([, text]) => text)).toContain('{"seen":true,"skippedForever":true}');
  const found = own.filter((text) => JSON.stringify(left).includes(text));
  expect([...new Set(found)]).toEqual([]);
});
