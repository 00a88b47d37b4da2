import { type ComponentType, type PropsWithChildren, useEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, TouchableOpacity, View, type ViewStyle } from 'react-native';
import { connect } from 'react-redux';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';
import { closeReservationExtensionModal } from '#/foundation/actions/map';
import { hexColorToRgbA } from '#/foundation/colors';
import { RENTAL_STATE } from '#/foundation/constants';
import { dayjs } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';
import type { PricingOption } from '#/foundation/records';
import type { AppDispatch, RootState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { reach } from '#/foundation/workflow/reach';
import { Icon } from '../icon-font';
import { brandInk, floatingFace, ink } from './ink';
import { ReservationTestID } from './reservation-test-ids';
import { floatingShadow } from './shadows';
import { TextComponent } from './text';

interface CancelTouchableProps {
  bookingId?: number;
  onCancel?(): void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

declare module '#/foundation/workflow/reach' {
  interface Reach {
    /** A button that asks before it cancels a booking, and says what that costs. */
    CancelBookingTouchable: ComponentType<PropsWithChildren<CancelTouchableProps>>;
  }
}

interface OwnProps extends Pick<CancelTouchableProps, 'bookingId' | 'onCancel'> {
  /** When the hold on the vehicle ends. */
  reservationEndTime?: string | null;
  display?: boolean;
  /** Called when the hold has ended; can come several times for one hold. */
  whenTimePass(): void;
  onClickTimer?(): void;
  openReservationExtensionModal?(): void;
  /** Whether the hold is being cancelled, for owners that do so by themselves; otherwise the store knows. */
  cancelInProgress?: boolean;
  addTimeEnabled?: boolean;
  exitIconSize?: number;
  exitIconColor?: string;
  /** What a link brought to the map; forgotten when the time is over. */
  deepLinkRef?: unknown;
  clearDeepLinkRef?(): void;
}

/** A button that gives a held vehicle back. Unlike a booking, that needs no question. */
const CancelHoldTouchable = ({
  onCancel,
  bookingId: _,
  ...props
}: PropsWithChildren<CancelTouchableProps>) => (
  <TouchableOpacity accessibilityRole="button" onPress={onCancel} {...props} />
);

const readStore = ({ map, auth }: RootState, { cancelInProgress }: OwnProps) => ({
  rental: map.rental,
  canExtend: auth.settings['reservation.extension']?.active,
  isOperating: map.rentalOperation.inProgress,
  cancelInProgress: cancelInProgress ?? map.cancelReservation.inProgress,
});

type TimerProps = OwnProps & ReturnType<typeof readStore> & { dispatch: AppDispatch };

const SECOND = 1000;
const HOUR = 3600 * SECOND;

/** Writes the time left: "14:58", from an hour on "01:00:00", and a day and a half ahead "36:00:00". */
export function formatCountdown(milliseconds: number) {
  const seconds = Math.floor(milliseconds / SECOND);
  const parts = [Math.floor(seconds / 60) % 60, seconds % 60];
  if (milliseconds >= HOUR) parts.unshift(Math.floor(milliseconds / HOUR));
  return parts.map((part) => String(part).padStart(2, '0')).join(':');
}

/** Milliseconds until the hold ends, told each second. */
function useCountdown(props: TimerProps) {
  const { display, rental, dispatch } = props;
  const [left, setLeft] = useState<number>();
  const timer = useRef<ReturnType<typeof setInterval>>(undefined);
  const latest = useRef(props);
  const lastState = useRef(rental.state);

  const stop = () => {
    clearInterval(timer.current);
    timer.current = undefined;
  };
  const tick = () => {
    const { reservationEndTime, whenTimePass, deepLinkRef, clearDeepLinkRef } = latest.current;
    if (!reservationEndTime) return;
    const remaining = dayjs(reservationEndTime).valueOf() - now();
    if (remaining > 0) return setLeft(remaining);
    stop();
    setLeft(undefined);
    whenTimePass();
    if (deepLinkRef) clearDeepLinkRef?.();
  };

  // The effect depends on the props alone. If it also ran when the countdown draws its next second, a hold
  // that has ended would be reported for ever.
  useEffect(() => {
    latest.current = props;
    const wasCancelled = rental.state === RENTAL_STATE.CANCELLED && lastState.current !== rental.state;
    lastState.current = rental.state;
    if (timer.current) return;
    if (wasCancelled) dispatch(closeReservationExtensionModal());
    if (display) timer.current = setInterval(tick, SECOND);
  }, [props]);
  useEffect(() => stop, []);

  return left;
}

/** Counts down how long a vehicle is held, and lets the rider hold it longer or give it back. */
function Timer(props: TimerProps) {
  const { rental, canExtend, isOperating, cancelInProgress, bookingId, onCancel } = props;
  const { addTimeEnabled = true, exitIconSize = 20, exitIconColor } = props;
  const { ACTIVE, DARK_80 } = Colors.colors;
  const face = floatingFace();
  const left = useCountdown(props);
  if (!props.display || left === undefined) return null;

  const { pricingOption } = rental as { pricingOption?: PricingOption | null };
  const extensionPrice = pricingOption?.pricingDetails?.onDemandExtendedReservationPricingDetails;
  const canAddTime = canExtend && addTimeEnabled && Boolean(extensionPrice);
  const time = formatCountdown(left);
  const CancelTouchable = bookingId ? reach('CancelBookingTouchable') : CancelHoldTouchable;
  return (
    <View style={styles.row}>
      <View style={[styles.pill, floatingShadow(DARK_80), { backgroundColor: face }]}>
        {canAddTime && (
          <TouchableOpacity
            accessibilityRole="button"
            accessibilityLabel={strings('Bookings.extendTitle')}
            hitSlop={6}
            onPress={props.openReservationExtensionModal}
            style={[styles.addTime, { backgroundColor: hexColorToRgbA(ACTIVE, 0.14) }]}
            testID={ReservationTestID.addTimeButton}
          >
            <Icon name="plus" size={22} color={brandInk(ACTIVE, face)} />
          </TouchableOpacity>
        )}
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={strings('VehicleSheets.reservation.reservationExpiresInTime', { time })}
          onPress={props.onClickTimer}
          style={[styles.time, { minWidth: left >= HOUR ? 100 : 75 }, !canAddTime && styles.first]}
          testID={ReservationTestID.timerButton}
        >
          <TextComponent style={[styles.timeText, { color: ink() }]}>{time}</TextComponent>
        </TouchableOpacity>
        <CancelTouchable
          bookingId={bookingId}
          onCancel={onCancel}
          disabled={cancelInProgress}
          style={styles.cancel}
        >
          <View
            role="img"
            aria-label={strings('CancelReservation.confirmationModal.title')}
            testID={ReservationTestID.cancelButton}
          >
            {cancelInProgress || isOperating ? (
              <ActivityIndicator size={20} color={brandInk(undefined, face)} />
            ) : (
              <View style={styles.cross}>
                <Icon name="plus" size={exitIconSize} color={exitIconColor || brandInk(undefined, face)} />
              </View>
            )}
          </View>
        </CancelTouchable>
      </View>
    </View>
  );
}

export const ButtonTimerReservation = connect(readStore)(Timer);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginHorizontal: 10, zIndex: 1 },
  pill: {
    height: 44,
    borderRadius: 25,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  addTime: { padding: 5, margin: 5, borderRadius: 25 },
  time: { height: '100%', justifyContent: 'center' },
  first: { marginStart: 20 },
  timeText: { fontSize: 18, fontWeight: '600', lineHeight: 22, textAlign: 'center' },
  cancel: {
    minWidth: 44,
    minHeight: 44,
    alignItems: 'flex-end',
    justifyContent: 'center',
    padding: 10,
    paddingStart: 5,
    paddingEnd: 15,
  },
  cross: { transform: [{ rotate: '45deg' }] },
});
