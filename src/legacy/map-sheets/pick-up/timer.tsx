/*
 * Floats a reservation's countdown button just above the upper edge of a bottom sheet and fades it
 * with the sheet's index. Layout supplies the button's resting place and height, and the animated
 * style combines them with the sheet's shared values, so following the sheet needs no React render
 * per frame. Cancelling is the only tap that is handed on to the parent.
 */
import Animated, {
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ButtonTimerReservation } from '#/components/legacy';
import { useTheme } from '#/design';

interface Props {
  /** The y of the sheet's upper edge. */
  animatedPosition: SharedValue<number>;
  animatedIndex: SharedValue<number>;
  bookingId: number;
  endTime: string;
  cancellingInProgress: boolean;
  onCancel(): void;
}

const nothing = () => {};

/** How long the booking lasts, right above its sheet; a sheet that is pulled down takes it away. */
export function PickUpTimer(props: Props) {
  const { animatedPosition, animatedIndex, bookingId, endTime, cancellingInProgress, onCancel } = props;
  const { spacing, colors } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const restingTop = useSharedValue(0);
  const height = useSharedValue(0);
  const gap = spacing['4'];

  const place = useAnimatedStyle(() => {
    // Until the sheet has a position and the button has been measured there is no right place for
    // it, so it stays unseen and lets touches through.
    if (animatedPosition.value <= 0 || height.value <= 0) return { opacity: 0, pointerEvents: 'none' };
    const opacity = interpolate(animatedIndex.value, [0, 1], [0, 1], 'clamp');
    // With a resting top of 700, a height of 56, a gap of 16 and the sheet at 400 this gives -372,
    // so the button ends at 384. A sheet at 900 would give 128, which is cut to 0: the button
    // never sinks below its resting place.
    const translateY = Math.min(0, animatedPosition.value - gap - height.value - restingTop.value);
    return { opacity, transform: [{ translateY }], pointerEvents: opacity === 0 ? 'none' : 'auto' };
  });
  return (
    <Animated.View
      onLayout={({ nativeEvent: { layout } }) => {
        restingTop.value = layout.y;
        height.value = layout.height;
      }}
      style={[{ position: 'absolute', start: 0, bottom: bottom + gap }, place]}
    >
      <ButtonTimerReservation
        display
        exitIconSize={26}
        exitIconColor={colors.state.error.base}
        addTimeEnabled={false}
        onClickTimer={nothing}
        whenTimePass={nothing}
        reservationEndTime={endTime}
        onCancel={onCancel}
        cancelInProgress={cancellingInProgress}
        bookingId={bookingId}
      />
    </Animated.View>
  );
}
