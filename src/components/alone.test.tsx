import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { EachAlone } from './alone';

let benefits: string[] | null = null;
const Vehicles = () => <Text>{benefits!.join()}</Text>;

test('what can’t be drawn leaves its place empty until its records have come anew', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  await render(
    <EachAlone>
      <Vehicles />
      <Text>Ride</Text>
    </EachAlone>,
  );
  expect(screen.getByText('Ride')).toBeTruthy();

  benefits = ['cheaper'];
  await act(() => jest.advanceTimersByTime(30_000));
  expect(screen.getByText('cheaper')).toBeTruthy();
});
