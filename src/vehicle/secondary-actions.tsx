/*
 * Decides which extra commands a vehicle offers at the moment and draws them as a row of small
 * buttons with moving icons. One hook gathers the flags of the vehicle's commands, its reservation
 * and its rental and turns them into plain action objects, so that the components need not know
 * the conditions. The commands themselves are dispatched to the store, and its map state tells
 * whether a request is in progress, which disables the button meanwhile. Locating takes an active
 * reservation for this vehicle, the tailbox a rental in state ACTIVE.
 */
import { View } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { useSelectedVehicle } from '#/backend/queries';
import { Icon, type IconName, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { RentalOperation } from '#/foundation/rental-operation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useActiveRental, useActiveReservation, useAuthorizedAction } from '#/map/sheets';
import { locateVehicle, rentalOperation } from '#/rental/actions';
import { useVehicleCommands } from './commands';

interface Subject {
  vehicleId?: number;
  /** The rental, only for a running ride. */
  rentalId?: number;
}

/**
 * One button as plain data. The key also serves as the React key of the row, so a list may hold
 * each key once.
 */
interface SecondaryAction {
  key: 'locate' | 'tailbox';
  icon: IconName;
  label: string;
  /**
   * Without a name here the icon stays still when the button is pressed.
   */
  iconAnimation?: keyof typeof animations;
  disabled: boolean;
  onPress(): void;
}

/** Makes the vehicle blink or honk. */
export function useLocateVehicle(vehicleId?: number) {
  const dispatch = useAppDispatch();
  const run = useAuthorizedAction();
  const { data: vehicle } = useSelectedVehicle(vehicleId);
  // The flag belongs to the whole map state and not to one vehicle, so a locate request started
  // elsewhere counts here too.
  const inProgress = useAppSelector(({ map }) => map.locateVehicle.inProgress);
  const locate = () => {
    // The id comes from the loaded vehicle, not from the argument, so a press does nothing until
    // the query has answered. The dispatch is wrapped in a function because useAuthorizedAction
    // decides about running it.
    if (vehicle?.id) run(() => dispatch(locateVehicle({ vehicleId: vehicle.id })));
  };
  return { locate, inProgress };
}

/**
 * Gives the state of the tailbox command and the function that sends it. The function only checks
 * that there is a rental; showing the button just for an active one is left to the caller, through
 * isRentalActive.
 */
export function useOpenTailbox(rentalId?: number) {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const { activeRental } = useActiveRental(rentalId, { skip: rentalId == null });
  // Without an id the result is dropped here as well, so a rental that the skipped hook may still
  // return is not taken for the one asked for.
  const rental = rentalId == null ? undefined : activeRental;
  const inProgress = useAppSelector(({ map }) => map.rentalOperation.inProgress);
  const open = () => {
    if (!rental) return;
    track(AnalyticsEvent.VehicleTailboxTapped, { rentalId: rental.id });
    dispatch(rentalOperation({ rentalId: rental.id, state: RentalOperation.OPEN_TAILBOX }));
  };
  return { isRentalActive: rental?.state === 'ACTIVE', inProgress, open };
}

export function useVehicleSecondaryActions({ vehicleId, rentalId }: Subject): SecondaryAction[] {
  const { track } = useAnalytics();
  const { locateEnabled, tailboxEnabled } = useVehicleCommands(vehicleId);
  const { isActiveReservation, isReservationForSelectedVehicle } = useActiveReservation(vehicleId);
  const { locate, inProgress: isLocating } = useLocateVehicle(vehicleId);
  const tailbox = useOpenTailbox(rentalId);
  const actions: SecondaryAction[] = [];
  // Locate is pushed before the tailbox, and the order of pushing is the order on the screen.
  if (locateEnabled && isActiveReservation && isReservationForSelectedVehicle) {
    actions.push({
      key: 'locate',
      icon: 'Notification4Line',
      label: strings('VehicleSheets.actions.locate'),
      iconAnimation: 'swing',
      disabled: isLocating,
      onPress() {
        // The tap is tracked here because locate doesn't do it. The tailbox's open tracks by
        // itself and is therefore passed on as it is.
        track(AnalyticsEvent.VehicleLocateTapped, { vehicleId });
        locate();
      },
    });
  }
  if (tailboxEnabled && tailbox.isRentalActive) {
    actions.push({
      key: 'tailbox',
      icon: 'Box3Line',
      label: strings('VehicleSheets.actions.tailbox'),
      iconAnimation: 'shake',
      disabled: tailbox.inProgress,
      onPress: tailbox.open,
    });
  }
  return actions;
}

export function VehicleSecondaryActions(subject: Subject) {
  const styles = useStyles(sheet);
  const actions = useVehicleSecondaryActions(subject);
  // Returning null keeps an empty row from taking part in the parent's layout, where it could add
  // a gap.
  if (!actions.length) return null;
  return (
    <View style={styles.row}>
      {actions.map((action) => (
        <SecondaryActionButton key={action.key} action={action} />
      ))}
    </View>
  );
}

/** The movements of the icons, step by step: a bell swings, a box shakes. */
const animations = {
  swing: { steps: [-18, 15, -12, 9, -6, 3, 0], duration: 100 },
  shake: { steps: [-3, 3, -2.5, 2, -1.5, 1, 0], duration: 55 },
};

function SecondaryActionButton({ action }: { action: SecondaryAction }) {
  const styles = useStyles(sheet);
  const { icon, label, iconAnimation, disabled, onPress } = action;
  const offset = useSharedValue(0);
  // One shared value serves both movements: it is read as degrees for a swing and as a vertical
  // shift for a shake.
  const moved = useAnimatedStyle(() => ({
    transform: [iconAnimation === 'swing' ? { rotate: `${offset.get()}deg` } : { translateY: offset.get() }],
  }));
  const press = () => {
    if (iconAnimation) {
      const { steps, duration } = animations[iconAnimation];
      const easing = Easing.inOut(Easing.quad);
      // Each step starts where the last one ended, and the closing 0 brings the icon back to rest.
      // A swing takes 7 steps of 100 ms, so 700 ms, and a shake 7 of 55 ms, so 385 ms.
      offset.set(withSequence(...steps.map((step) => withTiming(step, { duration, easing }))));
    }
    // The command goes out at once and doesn't wait for the icon to come to rest.
    onPress();
  };
  return (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={{ top: 8, bottom: 8, left: 4, right: 4 }}
      onPress={press}
      style={[styles.button, disabled && styles.faded]}
    >
      <Animated.View style={moved}>
        <Icon name={icon} size="4" color="icon.sub" />
      </Animated.View>
      <Text variant="subheading.small" numberOfLines={1} style={styles.label}>
        {label}
      </Text>
    </PressableWithScale>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing['2'] },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['1'],
    paddingVertical: spacing['1'],
    paddingHorizontal: spacing['1.5'],
    borderRadius: borderRadius.xs,
    backgroundColor: colors.bg.weak,
  },
  label: { paddingHorizontal: spacing['1'], flexShrink: 1 },
  faded: { opacity: 0.5 },
}));
