import { configureStore } from '@reduxjs/toolkit';
import { render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { defaultSettings } from '#/backend/settings/default-settings';
import { mergeSettings } from '#/backend/settings/merge-settings';
import type { Branch } from '#/foundation/records';
import { SymbolLayer } from '#/platform/map';
import { BookingPointer } from './station-pins';

jest.mock('#/platform/map', () => ({
  Images: () => null,
  ShapeSource: 'ShapeSource',
  SymbolLayer: jest.fn(() => null),
}));
jest.mock('#/components/features', () => ({ useBookingFlow: () => 'new' }));

test('stations have pins also at operators that name no size for them', async () => {
  const properties = { markerSizeBooking: null, markerSizeBookingNewBookingFlow: null };
  const settings = mergeSettings(defaultSettings(), [{ key: 'booking', value: { properties } }] as never);
  const state = { auth: { settings }, map: { selectedBranch: {}, bookingFilters: {} } };
  const station = { id: 1, position: { type: 'Point', coordinates: [16, 48] } } as Branch;
  await render(
    <Provider store={configureStore({ reducer: () => state })}>
      <BookingPointer branches={[station]} />
    </Provider>,
  );
  const { style } = jest.mocked(SymbolLayer).mock.calls[0]![0];
  expect(JSON.stringify(style?.iconSize)).not.toContain('null');
});
