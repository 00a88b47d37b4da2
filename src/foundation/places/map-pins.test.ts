/*
 * Checks which pin image a vehicle category gets in a given state, and whether it is a shared one.
 */
import { getMapPinIcons } from './map-pins';

// `BICYCLE` has no folder and `noFilterMatch` no file, and either gap leaves the icon empty.
test.each([
  [{ type: 'CAR' }, 'reward.active', false, 'https://assets.example/map_pins/Car/reward-active.png', true],
  [{ type: 'BOOKING' }, 'active', true, 'https://assets.example/map_pins/Station/station.png', true],
  [
    { type: 'CAR', 'icon.map.selected': 'https://own.example/pin.png' },
    'selected',
    false,
    'https://own.example/pin.png',
    false,
  ],
  [{ type: 'BICYCLE' }, 'selected', false, '', false],
  [{ type: 'CAR' }, 'noFilterMatch', false, '', false],
])('the pin of %j when "%s"', (properties, state, stationStyle, icon, defaultIcon) => {
  expect(getMapPinIcons(properties, state, stationStyle)).toEqual({ icon, defaultIcon });
});
