import { configureStore } from '@reduxjs/toolkit';
import { createContext, type PropsWithChildren, use, useContext, useMemo } from 'react';
import { View } from 'react-native';
import { Provider } from 'react-redux';
import { useColorScheme } from '#/design';
import { readColors } from '#/design/theming/apply-colors';
import { Colors, createPalette } from '#/design/theming/legacy-palette';
import type { RootState } from '#/foundation/store';
import { Wish } from './gallery';

/** An operator's colours by day and by night: the screens of this kit don't follow the phone. */
const byDay = { primary: '#0A7C66', activeButton: '#0A7C66', active: '#0A7C66' };
const byNight = { primary: '#3EE0B8', activeButton: '#0A7C66', active: '#3EE0B8', background: '#23323F' };

const Palette = createContext(createPalette());
// The kit reads the one palette of the app's operator while it draws. Here, each part of the page has its own.
Object.defineProperty(Colors, 'colors', { get: () => use(Palette) });

/** The ground of the older screens, around samples of their kit, with a rider who holds a vehicle. */
export function Operator({ children }: PropsWithChildren) {
  const isDark = useColorScheme() === 'dark';
  const wish = useContext(Wish);
  const palette = useMemo(() => {
    const own = isDark ? byNight : byDay;
    return createPalette(
      readColors(wish ? { primary: wish, active: wish, activeButton: wish } : own),
      isDark,
    );
  }, [isDark, wish]);
  return (
    <Provider store={store}>
      <Palette value={palette}>
        <View style={{ backgroundColor: palette.BACKGROUND, margin: -16, padding: 16, gap: 16 }}>
          {children}
        </View>
      </Palette>
    </Provider>
  );
}

const pricingDetails = { onDemandExtendedReservationPricingDetails: {} };
const state = {
  map: {
    rental: {
      id: 7,
      state: 'RESERVATION',
      vehicle: { licensePlate: 'FW 128' },
      pricingOption: { pricingDetails },
    },
    vehiclesCategories: {},
    bluetooth: {},
    rentalOperation: {},
    cancelReservation: {},
  },
  auth: {
    settings: { 'reservation.extension': { active: true }, 'support.methods': { phone: '+43 123' } },
  },
};
const store = configureStore({ reducer: () => state as unknown as RootState });
