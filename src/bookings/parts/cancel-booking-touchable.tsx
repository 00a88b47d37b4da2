import { type PropsWithChildren, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, TouchableOpacity, View, type ViewStyle } from 'react-native';
import { getBookingByIdApi } from '#/backend/endpoints';
import { ink } from '#/components/legacy/ink';
import { Spinner } from '#/components/legacy/spinner';
import { bodyOf } from '#/foundation/failure';
import { showErrorAlert } from '#/foundation/failure/error-alert';
import { getState } from '#/foundation/store';
import { getBookingCurrency, resolveBookingBranchId } from '../booking-station';
import { showCancelBookingDialog } from './cancel-booking-dialog';

interface CancelBookingTouchableProps {
  /** The booking. A plain hold has none, and is let go without a question. */
  bookingId?: number | null;
  onCancel?(): void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export function CancelBookingTouchable({
  bookingId,
  onCancel = () => {},
  disabled = false,
  style,
  testID,
  children,
}: PropsWithChildren<CancelBookingTouchableProps>) {
  const [isLoading, setIsLoading] = useState(false);
  /** Two presses can come before the touchable is drawn again. */
  const isAsking = useRef(false);

  const ask = async () => {
    if (!bookingId) return onCancel();
    if (isAsking.current) return;
    isAsking.current = true;
    setIsLoading(true);
    try {
      const booking = bodyOf(await getBookingByIdApi(bookingId));
      const { map, auth } = getState();
      const branchId = resolveBookingBranchId(booking);
      const station = map.branch.find(({ id }) => id === branchId) ?? booking.branch;
      const currency = getBookingCurrency(booking) || auth.checkIfUserIsInHomeCountry.closestBranch?.currency;
      showCancelBookingDialog(onCancel, booking.cancellationInformation, currency, station?.timeZoneId);
    } catch (error) {
      showErrorAlert(error);
    } finally {
      isAsking.current = false;
      setIsLoading(false);
    }
  };
  return (
    <TouchableOpacity
      accessibilityRole="button"
      aria-busy={isLoading}
      disabled={isLoading || disabled}
      onPress={ask}
      style={style}
      testID={testID}
    >
      <View style={isLoading && styles.covered}>{children}</View>
      {isLoading && <Spinner color={ink()} style={StyleSheet.absoluteFill} />}
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({ covered: { opacity: 0 } });
