import type { ReactNode } from 'react';
import { StyleSheet, TouchableWithoutFeedback, View } from 'react-native';
import { FlashList, FlatList } from '#/design';
import { useAppNavigation } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import { getState } from '#/foundation/store';
import { ListItemRentals } from '../ride-card';
import { bookingsRowTestID } from '../test-ids';

const keyOf = ({ id }: { id: number }) => `${id}`;

/** How a list gets its next page: by itself at its end, and by the rider when that has failed. */
export interface Paging {
  onEndReached(): void;
  onRetryPage?(): void;
}

interface PastRidesProps extends Paging {
  rides: readonly Rental[];
}

/** The list of past rides. There can be years of them, so only the rows in sight exist. */
export const PastRides = ({ rides, ...paging }: PastRidesProps) => (
  <FlashList
    data={rides}
    keyExtractor={keyOf}
    renderItem={({ item, index }) => <PastRide ride={item} index={index} />}
    itemSpacing="4"
    {...paging}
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

interface RowsProps<Item> extends Partial<Paging> {
  bookings: readonly Item[];
  renderRow(booking: Item, index: number): ReactNode;
}

export const Rows = <Item extends { id: number }>({ bookings, renderRow, ...paging }: RowsProps<Item>) => (
  <FlatList
    data={bookings}
    keyExtractor={keyOf}
    renderItem={({ item, index }) => <>{renderRow(item, index)}</>}
    itemSpacing="4"
    {...paging}
    onEndReachedThreshold={1}
    showsVerticalScrollIndicator={false}
    contentContainerStyle={styles.list}
  />
);

const styles = StyleSheet.create({ list: { padding: 16 } });
