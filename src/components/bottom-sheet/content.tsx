import {
  BottomSheetFlatList as SheetFlatList,
  BottomSheetScrollView as SheetScrollView,
  BottomSheetView as SheetView,
} from '@gorhom/bottom-sheet';
import { type ComponentProps, useContext } from 'react';
import {
  Container,
  GenericList,
  type GenericListProps,
  ListContainer,
  StyleSheet,
  useStyles,
} from '#/design';
import { Edges } from './edges';

interface ContainerProps {
  containerProps?: Omit<ComponentProps<typeof Container>, 'children'>;
}

/** Content that doesn't scroll, and so ends above the footer. */
export function BottomSheetView({
  containerProps,
  style,
  children,
  ...props
}: ComponentProps<typeof SheetView> & ContainerProps) {
  const ground = useGround();
  const { hasFooter } = useContext(Edges);
  return (
    // The library adds the footer's height to the padding in `style`, which must be a single record for that.
    // Without a footer it would add a height that nobody measures, and the sheet could stay out of sight.
    <SheetView
      enableFooterMarginAdjustment={hasFooter}
      {...props}
      style={StyleSheet.flatten([ground, style])}
    >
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
  const ground = useGround();
  return (
    <SheetScrollView {...props} style={[ground, style]}>
      <ListContainer {...containerProps}>{children}</ListContainer>
    </SheetScrollView>
  );
}

export const BottomSheetFlatList = <Item,>(props: Omit<GenericListProps<Item>, 'FlatListComponent'>) => (
  <GenericList {...props} FlatListComponent={SheetFlatList} />
);

function useGround() {
  const { Handle, header } = useContext(Edges);
  const styles = useStyles(sheet);
  return Handle || header ? styles.ground : styles.topmost;
}

const sheet = StyleSheet.create(({ colors, borderRadius }) => {
  const ground = { backgroundColor: colors.bg.white };
  const { xl } = borderRadius;
  return {
    ground,
    /** Content without anything above it has the sheet's round corners. */
    topmost: { ...ground, borderTopLeftRadius: xl, borderTopRightRadius: xl },
  };
});
