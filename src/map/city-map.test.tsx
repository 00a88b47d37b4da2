import { fireEvent, render } from '@testing-library/react-native';
import type { Vehicle } from '#/foundation/records';
import { CityMap } from './city-map';

const vehicle = (id: number, stateOfCharge: number): Vehicle => ({
  id,
  code: `FW${id}`,
  categoryId: 1,
  branchId: 1,
  position: { type: 'Point', coordinates: [-24.6, 46.1] },
  stateOfCharge,
});

test('a tapped vehicle shows its code and charge until the ground is tapped', () => {
  const screen = render(
    <CityMap
      styleUrl="/style"
      vehicles={[vehicle(1, 12), vehicle(2, 64)]}
      categories={[{ id: 1, name: 'Bikes', appProperties: { type: 'BIKE', name: 'City bike' } }]}
      center={[-24.6, 46.1]}
    />,
  );
  const source = screen.getByTestId('vehicles');
  const feature = source.props.data.features[1];
  fireEvent(source, 'press', { feature, coordinates: [0, 0] });
  expect(screen.getByText('City bike')).toBeTruthy();
  expect(screen.getByText('FW2')).toBeTruthy();
  expect(screen.getByText('64%')).toBeTruthy();
  fireEvent(screen.getByTestId('city-map'), 'press', { coordinates: [0, 0] });
  expect(screen.queryByTestId('vehicle-card')).toBeNull();
});
