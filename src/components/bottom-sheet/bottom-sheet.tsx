import Sheet, {
  type BottomSheetFooterProps,
  type BottomSheetHandleProps,
  type BottomSheetProps as SheetProps,
} from '@gorhom/bottom-sheet';
import { type ReactNode, type Ref, useContext, useMemo } from 'react';
import { BottomSheetBackdrop } from './backdrop';
import { BottomSheetBackground } from './background';
import { Edges, type HandleComponent } from './edges';
import { BottomSheetFooter } from './footer';
import { BottomSheetHandle } from './handle';

/** What opens, moves and closes a sheet from code. */
export type BottomSheetRef = Sheet;

export interface BottomSheetProps extends Omit<SheetProps, 'handleComponent' | 'children'> {
  withHandle?: boolean;
  handleComponent?: HandleComponent;
  withBackdrop?: boolean;
  /** Above the content, and still there while that scrolls. */
  header?: ReactNode;
  footer?: ReactNode;
  children?: ReactNode;
  ref?: Ref<BottomSheetRef>;
}

/** A draggable sheet. Its content is one `BottomSheetView`, `BottomSheetScrollView` or `BottomSheetFlatList`. */
export function BottomSheet({
  withHandle = true,
  handleComponent,
  withBackdrop = true,
  backdropComponent,
  backgroundComponent = BottomSheetBackground,
  footerComponent,
  header,
  footer,
  children,
  ...props
}: BottomSheetProps) {
  const Handle = handleComponent ?? (withHandle ? BottomSheetHandle : null);
  const hasFooter = Boolean(footerComponent || footer);
  const edges = useMemo(() => ({ Handle, header, footer, hasFooter }), [Handle, header, footer, hasFooter]);
  return (
    <Edges value={edges}>
      <Sheet
        accessible={false}
        accessibilityRole={null}
        accessibilityLabel={null}
        {...props}
        handleComponent={Handle || header ? UpperEdge : null}
        backdropComponent={backdropComponent ?? (withBackdrop ? BottomSheetBackdrop : undefined)}
        backgroundComponent={backgroundComponent}
        footerComponent={footerComponent ?? (footer ? LowerEdge : undefined)}
      >
        {children}
      </Sheet>
    </Edges>
  );
}

/** The header belongs to the handle: only so does a sheet that fits its content leave room for it. */
function UpperEdge(props: BottomSheetHandleProps) {
  const { Handle, header } = useContext(Edges);
  return (
    <>
      {Handle ? <Handle {...props} /> : null}
      {header}
    </>
  );
}

const LowerEdge = (props: BottomSheetFooterProps) => (
  <BottomSheetFooter {...props}>{useContext(Edges).footer}</BottomSheetFooter>
);
