import { createContext, useEffect, useMemo, useRef } from 'react';
import type { ScrollView, View } from 'react-native';
import { isKeyboardVisible, subscribeKeyboard } from '#/platform/keyboard';

interface ScreenScroll {
  /** Brings a view of the screen's content, such as a focused field, to the top once the keyboard is up. */
  scrollNodeToTop(node: View | null): void;
}

/** Scrolls the `Screen` around the caller; null outside of any. */
export const ScreenScrollContext = createContext<ScreenScroll | null>(null);

const SPACE_ABOVE = 12;

/**
 * A scroll view with the method that gives the view around its content. React Native's own types leave it
 * out.
 */
type WithContent = ScrollView & { getInnerViewRef(): View | null };

export function useScreenScroll() {
  const scrollView = useRef<WithContent>(null);
  const stopWaiting = useRef(() => {});
  useEffect(() => () => stopWaiting.current(), []);

  const scroll = useMemo((): ScreenScroll => {
    const move = (node: View) => {
      const content = scrollView.current?.getInnerViewRef();
      if (!content) return;
      const scrollTo = (_x: number, top: number) =>
        scrollView.current?.scrollTo({ y: Math.max(0, top - SPACE_ABOVE), animated: true });
      node.measureLayout(content, scrollTo, () => {});
    };
    return {
      scrollNodeToTop(node) {
        if (!scrollView.current || !node) return;
        stopWaiting.current();
        if (isKeyboardVisible()) {
          move(node);
          return;
        }
        stopWaiting.current = subscribeKeyboard(({ visible }) => {
          if (!visible) return;
          stopWaiting.current();
          move(node);
        });
      },
    };
  }, []);
  return { scrollView, scroll };
}
