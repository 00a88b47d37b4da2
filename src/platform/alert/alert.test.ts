/*
 * Tests the queue of alerts through its public functions: alerts are raised, answered by the text
 * of a button and read back with `openAlert`. The queue lives in module variables, so it is
 * emptied after each test.
 */
import { forgetAlerts, openAlert, pressAlertButton, showAlert } from '#/platform/alert';

afterEach(forgetAlerts);

test('a second alert waits until the first is answered', () => {
  const answers: string[] = [];
  const question = (title: string) => ({
    title,
    buttons: ['No', 'Yes'].map((text) => ({ text, onPress: () => answers.push(`${title} ${text}`) })),
  });
  showAlert(question('End the ride?'));
  showAlert(question('Lock the car?'));

  expect(openAlert()).toMatchObject({ title: 'End the ride?', cancelable: false });
  pressAlertButton('Yes');
  expect(openAlert()?.title).toBe('Lock the car?');
  pressAlertButton('No');
  expect(openAlert()).toBeNull();
  expect(answers).toEqual(['End the ride? Yes', 'Lock the car? No']);
});

test('an alert raised by an answer comes after those that wait, and a failing answer holds nobody up', () => {
  const button = (onPress: () => void) => [{ text: 'OK', onPress }];
  // The handler runs when nothing is open but `second` waits: `third` joins behind it, and
  // `second` is shown at once.
  showAlert({ title: 'first', buttons: button(() => showAlert({ title: 'third' })) });
  showAlert({
    title: 'second',
    buttons: button(() => {
      throw new Error('broken');
    }),
  });
  pressAlertButton('OK');
  expect(openAlert()?.title).toBe('second');
  // The error reaches the caller, yet the next alert is up by then.
  expect(() => pressAlertButton('OK')).toThrow('broken');
  expect(openAlert()?.title).toBe('third');
});

test('an alert without buttons has an OK', () => {
  showAlert({ title: 'Done' });
  // An unknown button throws and leaves the alert open, so OK can still answer it.
  expect(() => pressAlertButton('Yes')).toThrow();
  pressAlertButton('OK');
  expect(openAlert()).toBeNull();
});

test('an alert that no longer holds is taken back, also before its turn, and an answered one is gone', () => {
  const takeBack = ['first', 'second', 'third'].map((title) => showAlert({ title }));
  takeBack[1]?.();
  takeBack[0]?.();
  expect(openAlert()?.title).toBe('third');
  pressAlertButton('OK');
  showAlert({ title: 'fourth' });
  // Its request is neither waiting nor open any more, so this call changes nothing.
  takeBack[2]?.();
  expect(openAlert()?.title).toBe('fourth');
});
