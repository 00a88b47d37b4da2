/*
 * Tests the toasts through their provider, with fake timers and a mocked phone. `Screen` hands the
 * context out to the tests, which show toasts through it and then read the store or the rendered
 * screen. The store is a module-wide object that outlives each render, so it is emptied after
 * every test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as accessibility from '#/platform/accessibility';
import { TranslationsProvider } from '../kit-texts';
import { removeToast, toastStore } from './store';
import { calculateDepths } from './toast-list';
import { ToastProvider, useToast } from './toast-provider';

jest.mock('#/platform/accessibility');
const phone = jest.mocked(accessibility);
// Keeps its real implementation, because the toast spreads the result into its props and the tests
// look for what that hides or shows.
phone.besideScreen.mockImplementation(jest.requireActual('#/platform/accessibility').besideScreen);
/**
 * Plays the phone's part: it calls the listener that was subscribed last.
 */
const tellScreenReader = (on: boolean) => phone.subscribeScreenReader.mock.lastCall?.[0](on);

let toast: ReturnType<typeof useToast>;
function Screen() {
  toast = useToast();
  return null;
}

/** The rider's screen, once the phone has said whether it reads aloud. */
async function open(readsAloud = false) {
  // Has to stand before the render, since the list asks the phone as soon as it mounts.
  phone.isScreenReaderOn.mockResolvedValue(readsAloud);
  phone.subscribeScreenReader.mockReturnValue(() => {});
  render(
    <TranslationsProvider translations={{ toastError: 'Error', toastDismiss: 'Close' }}>
      <ToastProvider>
        <Screen />
      </ToastProvider>
    </TranslationsProvider>,
  );
  // Lets the phone's promise settle. Until then no toast has a timer.
  await act(async () => {});
}
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));
const waiting = () =>
  toastStore
    .getSnapshot()
    .toasts.filter(({ visible }) => visible)
    .map(({ message }) => message);

beforeEach(() => {
  jest.useFakeTimers();
  // Forgets the recorded calls but keeps the implementations, so `besideScreen` needs setting just
  // once.
  jest.clearAllMocks();
});
afterEach(() => {
  // Removal makes a new array in the store, so this loop runs undisturbed over the old one.
  for (const { id } of toastStore.getSnapshot().toasts) removeToast(id);
});

test('each toast leaves after its own time, whatever comes later', async () => {
  await open();
  act(() => {
    toast.showInfo('five seconds');
    toast.showInfo('two seconds', { duration: 2000 });
    toast.showInfo('stays', { duration: 'forever' });
  });
  pass(1999);
  // A new toast sets all timers anew. The one of two seconds has 1 ms left and must not start
  // again from 2000.
  act(() => void toast.showInfo('later'));
  expect(waiting()).toEqual(['five seconds', 'two seconds', 'stays', 'later']);
  pass(1);
  expect(waiting()).toEqual(['five seconds', 'stays', 'later']);
  // Now at 5000 ms; "later" came at 1999 and has until 6999.
  pass(3000);
  expect(waiting()).toEqual(['stays', 'later']);
  pass(60_000);
  expect(waiting()).toEqual(['stays']);
  // Longer than the fade of 180 ms, after which a toast removes itself.
  pass(200);
  // A toast that has faded away leaves no trace.
  expect(toastStore.getSnapshot().toasts).toHaveLength(1);
});

test('whoever has toasts read out has all the time for them', async () => {
  await open(true);
  act(() => {
    toast.showError('No vehicle');
    toast.showSuccess('Vehicle added');
  });
  // The translations given in `open` have no word for success, so that message stands alone.
  expect(phone.announce.mock.calls).toEqual([['Error: No vehicle'], ['Vehicle added']]);
  pass(60_000);
  expect(waiting()).toHaveLength(2);
  // Both toasts are long overdue by now, so their timers start with 0 ms left.
  act(() => tellScreenReader(false));
  pass(0);
  expect(waiting()).toEqual([]);
});

test('the rider closes the front toast and then sees the one below', async () => {
  await open();
  act(() => {
    toast.showError('first');
    toast.showError('second');
  });
  expect(screen.queryByText('first')).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  // Throws if nothing matches, which makes it a check in itself.
  screen.getByText('first');
  act(() => toast.hideToast());
  expect(waiting()).toEqual([]);
  // With no visible toast left, hiding one must do nothing rather than throw.
  act(() => toast.hideToast());
});

test('the sixth toast at one edge pushes out the first there', async () => {
  await open();
  act(() => {
    toast.showInfo('below', { position: 'bottom' });
    for (const message of ['1', '2', '3', '4', '5', '6']) toast.showInfo(message);
  });
  // The edges are counted apart, so "below" stays although it is the oldest of all.
  expect(waiting()).toEqual(['below', '2', '3', '4', '5', '6']);
});

test('a toast lies as deep as visible ones have come after it at its edge', () => {
  const record = (id: string, changes = {}) =>
    ({ id, message: id, type: 'info', visible: true, createdAt: 0, ...changes }) as const;
  const toasts = [
    record('old'),
    record('below', { position: 'bottom' }),
    record('fading', { visible: false }),
    record('new', { position: 'top' }),
  ];
  // From the newest back: "new" has nothing on it, "fading" has "new", "below" is alone at its
  // edge, and "old" has just "new", as the fading one doesn't count.
  expect(calculateDepths(toasts, 'top')).toEqual({ new: 0, fading: 1, old: 1, below: 0 });
});
