import { configureStore } from '@reduxjs/toolkit';
import { type PropsWithChildren, useContext, useLayoutEffect, useMemo, useRef } from 'react';
import { View } from 'react-native';
import { Provider } from 'react-redux';
import type { MainColors } from '#/backend/settings/tenant-settings';
import { useColorScheme } from '#/design';
import { readColors } from '#/design/theming/apply-colors';
import { overwriteColors, theming, toggleMode } from '#/design/theming/state';
import { TextScale, Wish } from './gallery';

const byDay = { primary: '#0A7C66', active: '#FFB800' } as MainColors;
const byNight = { primary: '#3EE0B8', active: '#FFB800' } as MainColors;

/** The ground of the booking screens, around samples of their kit. */
export function BookingTheme({ children }: PropsWithChildren) {
  const mode = useColorScheme();
  const wish = useContext(Wish);
  const store = useMemo(() => {
    const created = configureStore({ reducer: { theming: theming.reducer } });
    created.dispatch(toggleMode(mode));
    const own = mode === 'dark' ? byNight : byDay;
    created.dispatch(overwriteColors(readColors(wish ? { primary: wish, active: wish } : own)));
    return created;
  }, [mode, wish]);
  const { background } = store.getState().theming.theme.colors.contextual;
  const ground = useRef<View>(null);
  const scale = useContext(TextScale);
  useLayoutEffect(() => enlargeTexts(ground.current as unknown as HTMLElement, scale), [scale]);
  return (
    <Provider store={store}>
      <View ref={ground} style={{ backgroundColor: background[0], margin: -16, padding: 16, gap: 16 }}>
        {children}
      </View>
    </Provider>
  );
}

/** Enlarges the texts as a phone does it: every text and field but those of the icon font. */
function enlargeTexts(ground: HTMLElement, scale: number) {
  const texts = [...ground.querySelectorAll<HTMLElement>('[dir=auto], input')];
  const looks = texts.map((text) => ({ ...getComputedStyle(text) }));
  texts.forEach((text, index) => {
    const { fontFamily, fontSize, lineHeight } = looks[index] as CSSStyleDeclaration;
    if (scale === 1 || fontFamily.includes('RiderIcons')) return;
    text.style.fontSize = `${Number.parseFloat(fontSize) * scale}px`;
    const height = Number.parseFloat(lineHeight) * scale;
    if (height) text.style.lineHeight = `${height}px`;
  });
}
