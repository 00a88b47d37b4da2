import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { FlatList } from '.';

test('a list whose next page is missing leaves it to the rider to ask again', () => {
  const onEndReached = jest.fn();
  const list = (onRetryPage?: () => void) => (
    <FlatList
      data={['a ride']}
      renderItem={({ item }) => <Text>{item}</Text>}
      onEndReached={onEndReached}
      onRetryPage={onRetryPage}
      testID="rides"
    />
  );
  const grow = (height: number) => fireEvent(screen.getByTestId('rides'), 'contentSizeChange', 300, height);
  render(list());
  fireEvent(screen.getByTestId('rides'), 'layout', { nativeEvent: { layout: { width: 300, height: 600 } } });
  grow(500);
  expect(onEndReached).toHaveBeenCalledTimes(1);
  screen.rerender(list(() => {}));
  grow(560);
  expect(onEndReached).toHaveBeenCalledTimes(1);
});
