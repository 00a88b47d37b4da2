import { configureStore } from '@reduxjs/toolkit';
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { Provider } from 'react-redux';
import { useColorScheme } from '#/design';
import { Colors, createPalette } from '#/design/theming/legacy-palette';
import type { RootState } from '#/foundation/store';

/** Dark as an operator would set it: the screens of this kit don't follow the phone. */
const byDay = { primary: '#0A7C66', activeButton: '#0A7C66', active: '#0A7C66' };
const byNight = { primary: '#3EE0B8', activeButton: '#0A7C66', active: '#3EE0B8', background: '#23323F' };

/** The ground of the older screens, around samples of their kit, with a rider who holds a vehicle. */
export function Operator({ children }: PropsWithChildren) {
  const isDark = useColorScheme() === 'dark';
  // The kit reads the palette while it draws, and everything below is drawn after this.
  Colors.colors = createPalette({ ...(isDark ? byNight : byDay) } as object, isDark);
  return (
    <Provider store={store}>
      <View style={{ backgroundColor: Colors.colors.BACKGROUND, margin: -16, padding: 16, gap: 16 }}>
        {children}
      </View>
    </Provider>
  );
}

const pricingDetails = { onDemandExtendedReservationPricingDetails: {} };
const state = {
  map: {
    rental: { id: 7, state: 'RESERVATION', pricingOption: { pricingDetails } },
    rentalOperation: {},
    cancelReservation: {},
  },
  auth: { settings: { 'reservation.extension': { active: true } } },
};
const store = configureStore({ reducer: () => state as unknown as RootState });
