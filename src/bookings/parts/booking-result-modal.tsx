/*
 * Shows the outcome of a booking action in a bottom sheet, from an icon and title down to a main
 * button and a support link. The props decide which of the optional parts appear; the sheet keeps
 * no state of its own. Times are written in the zones of the stations, and the free cancellation
 * line also depends on the clock. The calendar button goes through the phone's permission before
 * it adds an event.
 */
import { memo, type Ref } from 'react';
import { StyleSheet, TouchableOpacity, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BottomSheet, type BottomSheetRef, BottomSheetScrollView } from '#/components/bottom-sheet';
import { Icon } from '#/components/icon-font';
import { Text, Title } from '#/components/legacy';
import { buttonInk, ink } from '#/components/legacy/ink';
import { ModalHandle } from '#/components/legacy/modal-handle';
import { Colors } from '#/design/theming/legacy-palette';
import { now } from '#/foundation/dates/clock';
import type { Booking } from '#/foundation/records';
import { type KeysUnder, strings } from '#/foundation/texts/translations';
import { addCalendarEvent } from '#/platform/calendar';
import { openAppSettings, openLink } from '#/platform/links';
import { checkPermission, requestPermission } from '#/platform/permissions';
import { BookingDialogTestID } from '../booking-dialog-test-ids';
import { stationMoment } from '../booking-station';

export interface BookingResultModalProps {
  bottomSheetRef?: Ref<BottomSheetRef>;
  /** A glyph of the icon font. */
  iconName: string;
  iconColor: string;
  title: string;
  errorText?: string;
  vehicleName?: string;
  /**
   * The line with the times appears only if both this and `endDate` are filled.
   */
  startDate: string;
  endDate: string;
  /**
   * Used for the start and the end of free cancellation, and for the return too if `endTimeZoneId`
   * is missing.
   */
  timeZoneId?: string;
  /** The time zone of the return station, where that is another one. */
  endTimeZoneId?: string;
  cancellationInformation?: Booking['cancellationInformation'];
  buttonLabel: string;
  /**
   * The press does nothing beyond this call, so a caller that wants the sheet closed has to do
   * that itself, for instance through `bottomSheetRef`.
   */
  onButtonPress(): void;
  /** The operator's mail address. */
  supportUrl?: string;
  /**
   * Set this only with valid dates: `addToCalendar` turns both into `Date` objects without
   * checking them.
   */
  showAddToCalendar?: boolean;
  onClose?(): void;
}

/**
 * Adds the common prefix, so that calls name only the last part of the key.
 */
const text = (key: KeysUnder<'Booking.bookingResultModal'>, values?: Record<string, string>) =>
  strings(`Booking.bookingResultModal.${key}`, values);

/** Tells how a booking, a change or a cancellation has ended. The sheet is open as soon as it is drawn. */
export const BookingResultModal = memo((props: BookingResultModalProps) => {
  // The default of `endTimeZoneId` reads `timeZoneId`, which therefore has to stand before it in
  // this pattern.
  const { title, errorText, vehicleName, supportUrl, timeZoneId, endTimeZoneId = timeZoneId } = props;
  const { bottom } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  const { BACKGROUND, DANGER, PRIMARY } = Colors.colors;
  const ground = { backgroundColor: BACKGROUND };
  // In English, a start at nine on 4 July 2024 reads "Thu 04 Jul, 09:00". The zone is passed in
  // because start and return may lie in different ones.
  const time = (instant: string, zone?: string) => stationMoment(instant, zone).format('ddd DD MMM, HH:mm');
  const isTimeKnown = Boolean(props.startDate && props.endDate);
  // Without cancellation information `freeUntil` is undefined and the line is left out. The clock
  // is read while drawing and no timer runs, so a line already shown stays until the next render.
  const { freeUntil } = props.cancellationInformation ?? {};
  // The free cancellation is told only while there is time left for it.
  const isStillFree = freeUntil && Date.parse(freeUntil) > now();

  // The order matters: the blocked state is checked first, as it leads to the settings and ends
  // the attempt there. Failures are swallowed where the button calls this, so the rider sees no
  // message.
  const addToCalendar = async () => {
    // Once the phone no longer asks for the permission, only its settings can change that.
    if ((await checkPermission('calendar')) === 'blocked') return openAppSettings();
    // A refusal ends here without an event; another press starts again with the check.
    if ((await requestPermission('calendar')) !== 'granted') return;
    // Without a vehicle name, the title gets the plain word "vehicle" instead.
    await addCalendarEvent({
      title: text('calendarBookingTitle', { vehicleName: vehicleName || 'vehicle' }),
      start: new Date(props.startDate),
      end: new Date(props.endDate),
    });
  };

  // The sheet has one fixed height, 448 plus the bottom inset, and taller content scrolls. The
  // inset comes back as padding below the content, which keeps the last button clear of the
  // screen's edge. The main button is 48 narrower than the window, twice the content's side
  // padding of 24: 342 on a window 390 wide.
  return (
    <BottomSheet
      ref={props.bottomSheetRef}
      snapPoints={[HEIGHT + bottom]}
      enableDynamicSizing={false}
      enablePanDownToClose
      handleComponent={ModalHandle}
      backgroundStyle={ground}
      onClose={props.onClose}
    >
      <BottomSheetScrollView style={ground} contentContainerStyle={styles.whole}>
        <View style={[styles.content, { paddingBottom: bottom + 16 }]}>
          <Icon name={props.iconName} size={30} color={props.iconColor} />
          <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
            {title}
          </Title>
          {errorText ? <Text style={[styles.line, { color: DANGER }]}>{errorText}</Text> : null}
          {vehicleName ? <Title style={[styles.vehicle, { color: ink() }]}>{vehicleName}</Title> : null}
          {isTimeKnown ? (
            <Text style={[styles.line, { color: ink() }]}>
              {`${time(props.startDate, timeZoneId)} - ${time(props.endDate, endTimeZoneId)}`}
            </Text>
          ) : null}
          {isStillFree ? (
            <Text numberOfLines={2} style={[styles.line, { color: ink() }]}>
              {text('cancellationInfo', { dateTime: time(freeUntil, timeZoneId) })}
            </Text>
          ) : null}
          {props.showAddToCalendar && (
            <TouchableOpacity
              accessibilityRole="button"
              onPress={() => addToCalendar().catch(() => {})}
              style={styles.textButton}
            >
              <Text style={[styles.action, { color: ink(PRIMARY) }]}>{text('addToCalendar')}</Text>
            </TouchableOpacity>
          )}
          <TouchableOpacity
            accessibilityRole="button"
            onPress={props.onButtonPress}
            style={[styles.button, { width: width - 48, backgroundColor: PRIMARY }]}
            testID={BookingDialogTestID.resultConfirmButton}
          >
            <Text style={[styles.action, { color: buttonInk(PRIMARY) }]}>{props.buttonLabel}</Text>
          </TouchableOpacity>
          {supportUrl ? (
            <TouchableOpacity
              accessibilityRole="link"
              onPress={() => openLink(`mailto:${supportUrl}`).catch(() => {})}
              style={styles.textButton}
            >
              <Text style={[styles.action, { color: ink() }]}>{text('contactCustomerSupport')}</Text>
              <Icon name="right-arrow" size={20} color={ink()} mirrors />
            </TouchableOpacity>
          ) : null}
        </View>
      </BottomSheetScrollView>
    </BottomSheet>
  );
});

/**
 * Declared below the component, which works because it is read only when the sheet is drawn, after
 * the module has loaded.
 */
const HEIGHT = 448;

/**
 * `whole` centres short content and grows with long content. The buttons have a minimum height
 * instead of a fixed one, so larger text can stretch them.
 */
const styles = StyleSheet.create({
  whole: { flexGrow: 1, justifyContent: 'center' },
  content: {
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 24,
    paddingTop: 8,
  },
  title: { fontSize: 22, fontWeight: '700', textAlign: 'center' },
  vehicle: { fontSize: 28, fontWeight: '700', textAlign: 'center' },
  line: { fontSize: 14, lineHeight: 20, textAlign: 'center' },
  textButton: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  button: { minHeight: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 8, padding: 8 },
  action: { flexShrink: 1, fontSize: 16, fontWeight: '600', textAlign: 'center' },
});
