import { type PropsWithChildren, useEffect, useState } from 'react';
import {
  KeyboardAvoidingView,
  type LayoutChangeEvent,
  Modal,
  Pressable,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { Gesture, GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { strings } from '#/foundation/texts/translations';
import { subscribeBackButton } from '#/platform/back-button';

export interface ModalBoxProps {
  /** Called after the rider has closed the panel. */
  onClosed?(): void;
  /** Whether the panel lies over the whole screen, rather than inside its parent. */
  coverScreen?: boolean;
  backdropColor: string;
  backdropOpacity: number;
  backdropPressToClose?: boolean;
  backButtonClose?: boolean;
  swipeToClose?: boolean;
  /** Only swipes that start in this many points at the panel's top close it, so that its content can scroll. */
  swipeArea?: number;
  /** Style of the panel. */
  style?: StyleProp<ViewStyle>;
}

const DURATION = { duration: 250 };
/** Speed in points a second from which on a swipe closes the panel, however short it was. */
const FLING = 800;

/** A panel that rises from the bottom edge as soon as it is drawn. */
export function ModalBox({
  onClosed,
  coverScreen = true,
  backdropColor,
  backdropOpacity,
  backdropPressToClose = true,
  backButtonClose = false,
  swipeToClose = true,
  swipeArea,
  style,
  children,
}: PropsWithChildren<ModalBoxProps>) {
  const [isClosed, setClosed] = useState(false);
  const window = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const height = useSharedValue(0);
  /** How far the panel stands below its place. */
  const sunk = useSharedValue(window.height);

  const finish = () => {
    setClosed(true);
    onClosed?.();
  };
  const sink = () => {
    'worklet';
    // An unfinished movement means that the owner has taken the panel away by itself.
    sunk.value = withTiming(height.value, DURATION, (isFinished) => {
      if (isFinished) scheduleOnRN(finish);
    });
  };
  const rise = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    if (!height.value) {
      sunk.value = layout.height;
      sunk.value = withTiming(0, DURATION);
    }
    height.value = layout.height;
  };

  const swipe = Gesture.Pan()
    .enabled(swipeToClose)
    .activeOffsetY(10)
    .failOffsetX([-20, 20])
    .hitSlop(swipeArea === undefined ? {} : { top: 0, height: swipeArea })
    .onUpdate(({ translationY }) => {
      sunk.value = Math.max(0, translationY);
    })
    .onEnd(({ velocityY }) => {
      if (sunk.value > height.value / 3 || velocityY > FLING) sink();
      else sunk.value = withTiming(0, DURATION);
    });

  useEffect(() => {
    if (coverScreen || !backButtonClose) return;
    return subscribeBackButton(() => {
      sink();
      return true;
    });
  }, [coverScreen, backButtonClose]);

  const panelStyle = useAnimatedStyle(() => ({ transform: [{ translateY: sunk.value }] }));
  const backdropStyle = useAnimatedStyle(() => ({
    opacity: height.value && backdropOpacity * Math.max(0, 1 - sunk.value / height.value),
  }));

  if (isClosed) return null;
  const box = (
    <GestureHandlerRootView style={styles.whole} onAccessibilityEscape={swipeToClose ? sink : undefined}>
      <Animated.View style={[styles.whole, { backgroundColor: backdropColor }, backdropStyle]} />
      <Pressable
        accessible={backdropPressToClose}
        accessibilityRole="button"
        accessibilityLabel={strings('PointsOfInterest.close')}
        disabled={!backdropPressToClose}
        onPress={sink}
        style={styles.whole}
      />
      <KeyboardAvoidingView behavior="padding" pointerEvents="box-none" style={styles.place}>
        {coverScreen && <View pointerEvents="none" style={{ height: top }} />}
        <GestureDetector gesture={swipe}>
          <Animated.View onLayout={rise} style={[styles.panel, style, panelStyle]}>
            {children}
          </Animated.View>
        </GestureDetector>
      </KeyboardAvoidingView>
    </GestureHandlerRootView>
  );
  if (!coverScreen) return box;
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={backButtonClose ? sink : undefined}
    >
      {box}
    </Modal>
  );
}

const styles = StyleSheet.create({
  whole: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0 },
  panel: { flexShrink: 1 },
  place: { flex: 1, justifyContent: 'flex-end' },
});
