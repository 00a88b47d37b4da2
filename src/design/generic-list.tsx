import { type ComponentType, useCallback } from 'react';
import { type FlatListProps, View } from 'react-native';
import { drawReplacement, type QueryState, type Replacement } from './containers';
import { useTranslations } from './kit-texts';
import { SkeletonRows } from './list-row';
import { EmptyState, FailureState } from './states';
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
  /**
   * Asks for the next page again, given while that is missing after a failure. Then only the rider asks, by a button:
   * lists may tell of their end just once, or at each change of their height, which the button itself is.
   */
  onRetryPage?(): void;
}

/**
 * A list that also shows whether its query still loads or has failed. Its header stays in every state, and so do its
 * items when only a refresh has failed.
 */
export function GenericList<Item>({
  FlatListComponent,
  data,
  itemSpacing = '0',
  isEmpty = !data?.length,
  isLoading,
  isError,
  error,
  onRetry,
  ListEmptyComponent,
  ErrorComponent,
  onEndReached,
  onRetryPage,
  ...props
}: GenericListProps<Item>) {
  const { spacing } = useTheme();
  const gap = spacing[itemSpacing];
  const Separator = useCallback(() => <View style={{ width: gap, height: gap }} />, [gap]);
  const state = () => {
    if (isLoading) return <ListPlaceholder isLoading />;
    if (isError)
      return drawReplacement(ErrorComponent) ?? <ListPlaceholder isError error={error} onRetry={onRetry} />;
    return drawReplacement(ListEmptyComponent) ?? <ListPlaceholder />;
  };
  const hasItems = !isLoading && !isEmpty;
  return (
    <FlatListComponent
      {...props}
      {...(onRetryPage
        ? { ListFooterComponent: <FailureState isSmall onRetry={onRetryPage} /> }
        : { onEndReached })}
      data={hasItems ? data : []}
      ItemSeparatorComponent={Separator}
      ListEmptyComponent={hasItems ? null : state()}
    />
  );
}

/** What stands in a list that has nothing to show. */
export function ListPlaceholder({ isLoading, isError, error, onRetry }: QueryState) {
  const { emptyList = '' } = useTranslations();
  if (isLoading) return <SkeletonRows />;
  return isError ? <FailureState error={error} onRetry={onRetry} /> : <EmptyState title={emptyList} />;
}
