/*
 * Tests `useScreenScroll` without a real screen: the keyboard module is mocked, and the scroll
 * view and the fields are plain objects with just the methods that the hook calls. `openScreen`
 * builds all this and returns the controls for a test, which focuses fields, reports the keyboard
 * and looks at the calls of `scrollTo`.
 */
import { renderHook } from '@testing-library/react-native';
import type { View } from 'react-native';
import * as keyboard from '#/platform/keyboard';
import { useScreenScroll } from './screen-scroll';

type Report = Parameters<typeof keyboard.subscribeKeyboard>[0];

/** A screen with a field at 300 and one at 5 points, on a phone with a keyboard. */
function openScreen() {
  const listeners = new Set<Report>();
  jest.spyOn(keyboard, 'isKeyboardVisible').mockReturnValue(false);
  jest.spyOn(keyboard, 'subscribeKeyboard').mockImplementation((report) => {
    listeners.add(report);
    return () => void listeners.delete(report);
  });
  const scrollTo = jest.fn();
  const { result, unmount } = renderHook(useScreenScroll);
  const { scrollView, scroll } = result.current;
  // The hook renders no scroll view here, and `scrollNodeToTop` returns at once while this ref is
  // null.
  scrollView.current = { getInnerViewRef: () => ({}), scrollTo } as unknown as typeof scrollView.current;
  const field = (top: number) =>
    ({ measureLayout: (_: View, found: (x: number, y: number) => void) => found(0, top) }) as unknown as View;
  const showKeyboard = () => {
    for (const report of [...listeners]) report({ visible: true, endY: 500 });
  };
  return { focus: (top: number) => scroll.scrollNodeToTop(field(top)), showKeyboard, scrollTo, unmount };
}

test('the field focused last comes into view once the keyboard is up', () => {
  const { focus, showKeyboard, scrollTo } = openScreen();
  focus(900);
  focus(300);
  expect(scrollTo).not.toHaveBeenCalled();
  showKeyboard();
  showKeyboard();
  // The second focus ended the wait for the field at 900, and the first report ended the wait for
  // the other. So there is one call, to 300 - 12 = 288.
  expect(scrollTo.mock.calls).toEqual([[{ y: 288, animated: true }]]);

  jest.spyOn(keyboard, 'isKeyboardVisible').mockReturnValue(true);
  // With the keyboard up already the hook moves at once; 5 - 12 = -7 is raised to 0.
  focus(5);
  expect(scrollTo).toHaveBeenLastCalledWith({ y: 0, animated: true });
});

test('a screen that was left moves nothing', () => {
  const { focus, showKeyboard, scrollTo, unmount } = openScreen();
  focus(300);
  unmount();
  showKeyboard();
  expect(scrollTo).not.toHaveBeenCalled();
});
