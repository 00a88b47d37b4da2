import { useFocusEffect } from '@react-navigation/native';
import { type RefObject, useCallback, useEffect, useRef, useState } from 'react';
import { useSharedValue } from 'react-native-reanimated';
import { BottomSheet, type BottomSheetProps, type BottomSheetRef } from '#/components/bottom-sheet';
import { subscribeBackButton } from '#/platform/back-button';
import { useSheetNavigation, useSheetRoute, useSheetStackContext } from './context';
import { FirstGlimpse } from './first-glimpse';
import { SheetHeaderContext, useDriveControls } from './open-sheet';

interface Props extends Omit<BottomSheetProps, 'ref'> {
  ref?: RefObject<BottomSheetRef | null>;
  /** Whether answers are on their way that would draw all of the sheet anew: it waits a moment for them. */
  useIsWaiting?(): boolean;
}

/**
 * What every sheet of the stack draws itself in. Once closed, it leaves the stack; a sheet that gives its own
 * `onClose` does that there.
 */
export function BottomSheetScreen({ ref, useIsWaiting, ...props }: Props) {
  const own = useRef<BottomSheetRef>(null);
  const sheet = ref ?? own;
  const { canGoBack, goBack } = useSheetNavigation();
  const route = useSheetRoute();
  const isInFront = useSheetStackContext().state?.routes.at(-1) === route;

  // The sheet gets the same functions at each drawing: for new ones it would set up all its movements anew.
  const latest = useRef(props);
  latest.current = props;
  const leave = useCallback(() => (latest.current.onClose ?? goBack)(), [goBack]);
  const hasRisen = useRef(false);
  const noteChange = useCallback<NonNullable<BottomSheetProps['onChange']>>((to, ...rest) => {
    hasRisen.current ||= to >= 0;
    latest.current.onChange?.(to, ...rest);
  }, []);

  const controls = useDriveControls(route?.key, isInFront && props.withBackdrop === false);

  // The phone's back button closes the sheet, but not while another screen covers the map.
  useFocusEffect(
    useCallback(() => {
      if (!isInFront) return;
      return subscribeBackButton(() => {
        if (!canGoBack()) return false;
        // A sheet that still rises can't be told to close: it would rise on.
        if (hasRisen.current) sheet.current?.close();
        else leave();
        return true;
      });
    }, [isInFront, canGoBack, leave, sheet]),
  );

  // Whoever taps the next vehicle while the sheet still slides away wants it back.
  const ownIndex = useSharedValue(-1);
  const { animatedIndex = ownIndex, index = 0 } = props;
  const lastRoute = useRef(route);
  useEffect(() => {
    if (route !== lastRoute.current && animatedIndex.get() < 0) sheet.current?.snapToIndex(index);
    lastRoute.current = route;
  }, [route]);

  const hasGlimpse = props.withBackdrop === false;
  const [isDrawn, setIsDrawn] = useState(!hasGlimpse);
  const draw = useCallback(() => setIsDrawn(true), []);
  return (
    <SheetHeaderContext value={controls.header}>
      {hasGlimpse ? <FirstGlimpse sheetIndex={animatedIndex} /> : null}
      {isDrawn ? (
        <BottomSheet
          closesOnBack={false}
          animatedPosition={controls.top}
          {...props}
          onClose={leave}
          onChange={noteChange}
          animatedIndex={animatedIndex}
          ref={sheet}
        />
      ) : (
        <Pause useIsWaiting={useIsWaiting} onEnd={draw} />
      )}
    </SheetHeaderContext>
  );
}

/** Milliseconds that answers get after the glimpse. Without them, the sheet shows what is known. */
const PATIENCE = 250;

/**
 * The time between the glimpse, which gets a picture of its own, and the sheet, which is then drawn in one go: in
 * pieces, it would wait for each picture and for each answer.
 */
function Pause({ useIsWaiting = () => false, onEnd }: Pick<Props, 'useIsWaiting'> & { onEnd(): void }) {
  const isWaiting = useIsWaiting();
  const [isSeen, setIsSeen] = useState(false);
  useEffect(() => {
    const picture = requestAnimationFrame(() => setIsSeen(true));
    return () => cancelAnimationFrame(picture);
  }, []);
  useEffect(() => {
    if (!isSeen) return;
    if (!isWaiting) return onEnd();
    const end = setTimeout(onEnd, PATIENCE);
    return () => clearTimeout(end);
  }, [isSeen, isWaiting, onEnd]);
  return null;
}
