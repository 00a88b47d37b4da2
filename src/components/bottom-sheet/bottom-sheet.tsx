import Sheet, {
  type BottomSheetFooterProps,
  type BottomSheetHandleProps,
  type BottomSheetProps as SheetProps,
  useBottomSheet,
} from '@gorhom/bottom-sheet';
import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, type Ref, useContext, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { besideScreen, goInto, useLyingOver } from '#/platform/accessibility';
import { subscribeBackButton } from '#/platform/back-button';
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
  /** For a sheet that belongs to its screen and never closes: whether it has given way to something else. */
  isAway?: boolean;
  /** Unless said, the phone's "back" closes a sheet that a finger can pull down. */
  closesOnBack?: boolean;
  /** Stands above the content, and stays there while that scrolls. */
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
  isAway,
  closesOnBack,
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
  const place = useRef<View>(null);
  const [isWhole, setIsWhole] = useState(false);
  const opensLowest = (props.index ?? 0) <= 0;
  const edges = useMemo(
    () => ({ Handle, header, footer, hasFooter, opensLowest, place, onWhole: setIsWhole }),
    [Handle, header, footer, hasFooter, opensLowest],
  );
  const belongsToScreen = isAway !== undefined;
  const presence = useLyingOver(place, isWhole || (withBackdrop && !belongsToScreen));
  useEffect(() => {
    if (!belongsToScreen) goInto({ place });
  }, [belongsToScreen]);
  return (
    <Edges value={edges}>
      <View ref={place} {...(belongsToScreen ? besideScreen(isAway) : presence)} style={styles.place}>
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
          {(closesOnBack ?? props.enablePanDownToClose) ? <CloseOnBack onClose={props.onClose} /> : null}
        </Sheet>
      </View>
    </Edges>
  );
}

const styles = StyleSheet.create({ place: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' } });

/** Inside a sheet: the phone's "back" closes it, and reaches nothing below. */
export function CloseOnBack({ onClose }: Pick<BottomSheetProps, 'onClose'>) {
  const { close, animatedIndex } = useBottomSheet();
  const screen = useContext(NavigationContext);
  const leave = useRef(onClose);
  leave.current = onClose;
  useEffect(
    () =>
      subscribeBackButton(() => {
        if (screen?.isFocused() === false) return false;
        // A sheet that still rises can't be closed yet: it would rise on.
        if (animatedIndex.get() >= 0) close();
        else leave.current?.();
        return true;
      }),
    [close, animatedIndex, screen],
  );
  return null;
}

/**
 * The sheet's upper edge. The header is part of the handle: only so does a sheet that fits its content leave
 * room for it.
 */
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
