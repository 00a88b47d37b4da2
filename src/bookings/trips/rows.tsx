import type { ReactNode } from 'react';
import { StyleSheet, TouchableWithoutFeedback, View } from 'react-native';
import { FlashList, FlatList } from '#/design';
import { useAppNavigation } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import { getState } from '#/foundation/store';
import { ListItemRentals } from '../ride-card';
import { bookingsRowTestID } from '../test-ids';

const keyOf = ({ id }: { id: number }) => `${id}`;

interface PastRidesProps {
  rides: readonly Rental[];
  onEndReached(): void;
}

/** The list of past rides. There can be years of them, so only the rows in sight exist. */
export const PastRides = ({ rides, onEndReached }: PastRidesProps) => (
  <FlashList
    data={rides}
    keyExtractor={keyOf}
    renderItem={({ item, index }) => <PastRide ride={item} index={index} />}
    itemSpacing="4"
    onEndReached={onEndReached}
    onEndReachedThreshold={1}
    showsVerticalScrollIndicator={false}
    contentContainerStyle={styles.list}
  />
);

function PastRide({ ride, index }: { ride: Rental; index: number }) {
  const navigation = useAppNavigation();
  const open = () => {
    const branch = getState().map.branch.find(({ id }) => id === ride.branchId);
    navigation.navigate('RideDetails', { ride, branch });
  };
  return (
    <TouchableWithoutFeedback accessibilityRole="button" onPress={open}>
      <View testID={bookingsRowTestID(index)}>
        <ListItemRentals data={ride} />
      </View>
    </TouchableWithoutFeedback>
  );
}

interface RowsProps<Item> {
  bookings: readonly Item[];
  renderRow(booking: Item, index: number): ReactNode;
  onEndReached?(): void;
}

export const Rows = <Item extends { id: number }>({ bookings, renderRow, onEndReached }: RowsProps<Item>) => (
  <FlatList
    data={bookings}
    keyExtractor={keyOf}
    renderItem={({ item, index }) => <>{renderRow(item, index)}</>}
    itemSpacing="4"
    onEndReached={onEndReached}
    onEndReachedThreshold={1}
    showsVerticalScrollIndicator={false}
    contentContainerStyle={styles.list}
  />
);

const styles = StyleSheet.create({ list: { padding: 16 } });
