import { FlashList as RecyclingList } from '@shopify/flash-list';
import { FlatList as PlainList } from 'react-native';
import { GenericList, type GenericListProps } from './generic-list';

type Props<Item> = Omit<GenericListProps<Item>, 'FlatListComponent'>;

export const FlatList = <Item,>(props: Props<Item>) => (
  <GenericList {...props} FlatListComponent={PlainList} />
);

/** A list for many rows: those that leave the screen are used again. */
export const FlashList = <Item,>(props: Props<Item>) => (
  <GenericList {...props} FlatListComponent={RecyclingList} />
);
