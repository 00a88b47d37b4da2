import { type ComponentType, useCallback } from 'react';
import { type FlatListProps, View } from 'react-native';
import { drawReplacement, FailurePlaceholder, type QueryState, type Replacement } from './containers';
import { Icon } from './icon';
import { Loader } from './loaders';
import { StyleSheet, useStyles } from './style-sheet';
import { useTheme } from './theme-provider';
import type { SpacingKey } from './tokens/metrics';

export interface GenericListProps<Item>
  extends QueryState,
    Omit<FlatListProps<Item>, 'data' | 'ListEmptyComponent' | 'ItemSeparatorComponent'> {
  data?: readonly Item[] | null;
  /** The list that scrolls: the plain one, the recycling one or a bottom sheet's. */
  // biome-ignore lint/suspicious/noExplicitAny: each has further properties of its own
  FlatListComponent: ComponentType<any>;
  itemSpacing?: SpacingKey;
  isEmpty?: boolean;
  ListEmptyComponent?: Replacement;
}

/** A list that knows how its query stands. Its header stays in every state. */
export function GenericList<Item>({
  FlatListComponent,
  data,
  itemSpacing = '0',
  isEmpty = !data?.length,
  isLoading,
  isError,
  error,
  ListEmptyComponent,
  ErrorComponent,
  ...props
}: GenericListProps<Item>) {
  const { spacing } = useTheme();
  const gap = spacing[itemSpacing];
  const Separator = useCallback(() => <View style={{ width: gap, height: gap }} />, [gap]);
  const state = () => {
    if (isLoading) return <ListPlaceholder isLoading />;
    if (isError) return drawReplacement(ErrorComponent) ?? <ListPlaceholder isError error={error} />;
    return drawReplacement(ListEmptyComponent) ?? <ListPlaceholder />;
  };
  const hasItems = !isLoading && !isError && !isEmpty;
  return (
    <FlatListComponent
      {...props}
      data={hasItems ? data : []}
      ItemSeparatorComponent={Separator}
      ListEmptyComponent={hasItems ? null : state()}
    />
  );
}

/** What stands in a list that has nothing to show. */
export function ListPlaceholder({ isLoading, isError, error }: QueryState) {
  const styles = useStyles(sheet);
  if (isError) return <FailurePlaceholder error={error} />;
  return (
    <View style={styles.placeholder}>
      {isLoading ? <Loader /> : <Icon name="SubtractLine" color="icon.disabled" />}
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  placeholder: { alignItems: 'center', padding: spacing['6'] },
}));
