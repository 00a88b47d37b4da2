import {
  BottomSheetFlatList as SheetFlatList,
  BottomSheetScrollView as SheetScrollView,
  BottomSheetView as SheetView,
} from '@gorhom/bottom-sheet';
import type { ComponentProps } from 'react';
import { Container, GenericList, type GenericListProps, ListContainer, useTheme } from '#/design';

interface ContainerProps {
  containerProps?: Omit<ComponentProps<typeof Container>, 'children'>;
}

/** Content that doesn't scroll. */
export function BottomSheetView({
  containerProps,
  style,
  children,
  ...props
}: ComponentProps<typeof SheetView> & ContainerProps) {
  const { colors } = useTheme();
  return (
    <SheetView {...props} style={[{ backgroundColor: colors.bg.white }, style]}>
      <Container {...containerProps}>{children}</Container>
    </SheetView>
  );
}

export function BottomSheetScrollView({
  containerProps,
  style,
  children,
  ...props
}: ComponentProps<typeof SheetScrollView> & ContainerProps) {
  const { colors } = useTheme();
  return (
    <SheetScrollView {...props} style={[{ backgroundColor: colors.bg.white }, style]}>
      <ListContainer {...containerProps}>{children}</ListContainer>
    </SheetScrollView>
  );
}

export const BottomSheetFlatList = <Item,>(props: Omit<GenericListProps<Item>, 'FlatListComponent'>) => (
  <GenericList {...props} FlatListComponent={SheetFlatList} />
);
