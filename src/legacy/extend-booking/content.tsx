/*
 * Shows the whole extension dialog: heading, vehicle name, choice and the two buttons. The state
 * lives in useExtension, whose result is passed on as it is to ExtensionChoice, while this
 * component reads the chosen option from it to confirm. Confirming only reports the new end to the
 * caller, who has to extend the booking and close the dialog.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/legacy/app-button';
import { ink } from '#/components/legacy/ink';
import { TextComponent, TitleComponent } from '#/components/legacy/text';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';
import { ExtensionChoice } from './choice';
import { endAfter } from './options';
import { type ExtendedBooking, useExtension } from './use-extension';

export interface ExtendBookingContentProps {
  /** Prices are asked for anew each time that the choice comes into sight. */
  isVisible?: boolean;
  vehicleName?: string;
  /**
   * May be missing while it loads; nothing is drawn until it is there.
   */
  bookingData?: ExtendedBooking | null;
  /** Gets the new end in ISO 8601. */
  onConfirm(endTime: string): void;
  onClose(): void;
}

/** Lets a rider keep the vehicle of a station booking longer. */
export function ExtendBookingContent({
  isVisible = true,
  vehicleName,
  bookingData: booking,
  onConfirm,
  onClose,
}: ExtendBookingContentProps) {
  // Has to stay above the early return, because React needs the same hooks in the same order on
  // each render.
  const extension = useExtension(booking, isVisible);
  if (!booking) return null;
  const { options, selected } = extension;
  const chosen = selected === null ? undefined : options[selected];
  // The first currency that isn't empty wins: that of the price, then of the branch, then of the
  // pricing.
  const currency = booking.price?.currency || booking.branch?.currency || booking.pricing?.currency;
  const { BACKGROUND, GRAY_1000 } = Colors.colors;
  // Confirming is possible only with a chosen option. For a booking that ends at 12:00 UTC, 30
  // minutes are reported as 12:30 UTC.
  return (
    <View style={[styles.content, { backgroundColor: BACKGROUND }]}>
      <TitleComponent role="heading" style={[styles.title, { color: ink() }]}>
        {strings('Booking.extendModalTitle')}
      </TitleComponent>
      {vehicleName ? (
        <TextComponent style={[styles.vehicle, { color: ink(GRAY_1000) }]}>
          {[strings('Booking.addTimeTo'), vehicleName].join(' ')}
        </TextComponent>
      ) : null}
      <ExtensionChoice {...extension} booking={booking} currency={currency} />
      <View style={styles.buttons}>
        <Button fullWidth buttonStyle="SECONDARY" text={strings('Alert.cancel')} onPress={onClose} />
        <Button
          fullWidth
          text={strings('Booking.confirmExtension')}
          disabled={!chosen}
          onPress={() => chosen && onConfirm(new Date(endAfter(booking, chosen.minutes)).toISOString())}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { padding: 16 },
  title: { fontSize: 20, fontWeight: '700' },
  vehicle: { fontSize: 14, marginTop: 4, marginBottom: 8 },
  buttons: { flexDirection: 'row', gap: 12, marginTop: 20, height: 52 },
});
