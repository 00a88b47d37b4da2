/*
 * Draws the last step of the booking dialog and sends the booking once the rider confirms. The
 * parts read the draft, the stations and the settings from the store themselves, so InfoSection
 * hands them no props. It keeps what concerns the whole screen: the analytics event, the guard
 * against sending twice and the way back to the dates. Confirming sends the booking, closes the
 * dialog and goes to the map, in that order.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, useWindowDimensions, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { selectBooking, selectRentalSettings } from '#/backend/auth/selectors';
import { BookingDialogTestID } from '#/bookings/booking-dialog-test-ids';
import { stationMoment } from '#/bookings/booking-station';
import { BookingDateCard } from '#/bookings/parts/booking-date-card';
import { LocationGuidelinesButton } from '#/bookings/parts/location-guidelines-button';
import { PickUpReturnInfoCard } from '#/bookings/parts/pick-up-return-info-card';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, Spinner, Text, Title } from '#/components/legacy';
import { HeaderTitle } from '#/components/legacy/header';
import { ink } from '#/components/legacy/ink';
import type { ScreenProps } from '#/components/legacy/screen-header';
import { Picture } from '#/design';
import { Colors } from '#/design/theming/legacy-palette';
import { closeBookingDialog, setBookingData } from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { ADDITIONS_SECTION, INFO_SECTION } from '#/foundation/constants';
import { NavigationService } from '#/foundation/navigation';
import type { Branch } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { featuresOf, useChosenCategory } from '../category';
import { selectPickUpZone, selectReturnStation, selectReturnZone } from '../ends';
import { getBookingFlowMode } from '../flow';
import { stepHeader } from '../header';
import { closeDialog, returnToSection, useStep } from '../leaving';
import { returnToCalendar } from '../return-to-calendar';
import { VehicleFeaturesModal } from './features-sheet';
import { Prices } from './prices';
import { sendBooking } from './request';

/**
 * Makes the header outside any component, so its handlers can't use hooks and read the store
 * directly.
 */
export const infoSectionNavigationOptions = ({ navigation }: ScreenProps) =>
  stepHeader({
    title: <HeaderTitle>{strings('Bookings.summary.title')}</HeaderTitle>,
    back() {
      // Read at the moment of the press, so the way back follows the settings as they are then.
      const { showAdditionsScreen } = selectRentalSettings(getState());
      // The section is kept apart from the navigation stack, so going back takes both this call
      // and goBack. The target is ADDITIONS_SECTION if the operator shows additions, otherwise
      // INFO_SECTION.
      returnToSection(showAdditionsScreen ? ADDITIONS_SECTION : INFO_SECTION);
      navigation.goBack();
    },
    close: () => closeDialog('InfoSection'),
  });

/** The whole booking, before the rider agrees. */
export function InfoSection() {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const category = useChosenCategory();
  const isSending = useAppSelector(({ map }) => map.bookingVehicle.inProgress);
  // A ref and not state, because it has to count at once: a second press before the next render
  // would still see the old state.
  const isSent = useRef(false);
  // Keeps the category of the first render for the event below; it isn't updated if the choice
  // changes later.
  const shown = useRef(category);
  useStep('InfoSection');
  // The empty dependency list ties the event to the mounting of the screen, so later changes of
  // the draft don't send it again. That is also why the mode is read with getState and not through
  // a selector.
  useEffect(() => {
    track(AnalyticsEvent.BookingSummaryViewed, {
      mode: getBookingFlowMode(getState().map.bookingData.editedBooking),
      flow: 'legacy',
      vehicleCategoryId: shown.current?.id,
      vehicleCategoryName: shown.current?.name,
    });
  }, []);

  const confirm = () => {
    // The screen can still be pressed for a moment after the booking is sent.
    if (isSent.current) return;
    // Set before anything else happens and not reset here, so one mounted screen sends at most one
    // booking, even if sending fails.
    isSent.current = true;
    // Takes the draft from the store at the moment of the call, so it must run before the dialog
    // is closed.
    sendBooking();
    dispatch(closeBookingDialog());
    NavigationService.navigate('Map');
  };
  const editDates = () => {
    // With the flag off, additionCodesOf goes back to the preselected additions, for the price as
    // well as for the request. The chosen ones are dropped before the rider picks other dates and
    // have to be chosen anew.
    dispatch(setBookingData({ additions: [], areAdditionsChosen: false }));
    returnToCalendar();
  };
  const ground = { backgroundColor: Colors.colors.BACKGROUND };
  // Stands below the hooks, which have to run on each render. While a booking is being sent, the
  // spinner replaces the whole screen, its buttons included.
  if (isSending) {
    return (
      <View style={[styles.screen, styles.middle, ground]}>
        <Spinner size={30} />
      </View>
    );
  }
  // The buttons stand outside the ScrollView and stay in view however long the list of prices
  // gets.
  return (
    <SafeAreaView
      edges={['bottom']}
      style={[styles.screen, ground]}
      testID={BookingDialogTestID.summaryScreen}
    >
      <ScrollView contentContainerStyle={styles.content}>
        <Vehicle />
        <TripType />
        <Places />
        <View style={styles.prices}>
          <Prices />
        </View>
        <Guidelines />
      </ScrollView>
      <View style={styles.buttons}>
        <TouchableOpacity accessibilityRole="button" onPress={editDates} style={styles.edit}>
          <Icon
            name={isRtlSet() ? 'right-arrow' : 'left-arrow'}
            size={21}
            color={ink(Colors.colors.PRIMARY)}
          />
          <Text style={[styles.editText, { color: ink(Colors.colors.PRIMARY) }]}>
            {strings('Bookings.summary.edit')}
          </Text>
        </TouchableOpacity>
        <ButtonSubmit
          text={strings('Bookings.summary.confirm')}
          call={confirm}
          buttonCustomContainerStyle={styles.confirm}
          testID={BookingDialogTestID.confirmButton}
        />
      </View>
    </SafeAreaView>
  );
}

function Vehicle() {
  // Follows the window, so the picture is sized anew after a rotation. A height of 667 gives a
  // picture of about 100, a height of 800 one of 240.
  const { height } = useWindowDimensions();
  const category = useChosenCategory();
  // Despite its name this setting also governs the features button here, which needs at least one
  // feature besides.
  const showsStations = useAppSelector(
    (state) => selectBooking(state).properties?.infoSectionDisplayStations,
  );
  // The sheet has no closed state of its own, so it is mounted only while this is true and a
  // category is there.
  const [isOpen, setIsOpen] = useState(false);
  // Either may be missing. Without an image the picture is left out; without a name the whole row
  // goes, and the features button with it.
  const { name, image } = category?.appProperties ?? {};
  return (
    <>
      {image ? (
        <Picture
          source={image}
          contentFit="contain"
          priority="high"
          // On short phones the picture leaves room for the price.
          style={[styles.picture, { height: height * (height < 700 ? 0.15 : 0.3) }]}
        />
      ) : null}
      {name ? (
        <View style={styles.row}>
          <Title accessibilityRole="header" style={[styles.name, { color: ink() }]}>
            {name}
          </Title>
          {showsStations && featuresOf(category).length ? (
            <TouchableOpacity
              accessibilityRole="button"
              hitSlop={8}
              onPress={() => setIsOpen(true)}
              style={[styles.pill, { borderColor: ink() }]}
            >
              <Text style={[styles.text, { color: ink() }]}>{strings('Bookings.summary.features')}</Text>
            </TouchableOpacity>
          ) : null}
        </View>
      ) : null}
      {isOpen && category ? (
        <VehicleFeaturesModal vehicleCategory={category} onClose={() => setIsOpen(false)} />
      ) : null}
    </>
  );
}

const Rule = () => <View style={[styles.rule, { backgroundColor: Colors.colors.GRAY_700 }]} />;

function TripType() {
  // The user group code alone decides between business and personal, the same test by which
  // toRequest sets rentalType. The reason is shown only beside a code.
  const code = useAppSelector(({ map }) => map.bookingData.userGroupCode);
  const reason = useAppSelector(({ map }) => map.bookingData.reason);
  return (
    <>
      <Rule />
      <View>
        <Text style={[styles.type, { color: ink() }]}>
          {strings(code ? 'Bookings.bookingType.business' : 'Bookings.bookingType.personal')}
        </Text>
        {code && reason ? (
          <Text numberOfLines={4} style={[styles.text, { color: ink() }]}>
            {reason}
          </Text>
        ) : null}
      </View>
      <Rule />
    </>
  );
}

/** Both ends of the trip, each with the time zone in which it is told. */
const useEnds = () => ({
  start: { ...useAppSelector(({ map }) => map.selectedBranch), timeZoneId: useAppSelector(selectPickUpZone) },
  end: { ...useAppSelector(selectReturnStation), timeZoneId: useAppSelector(selectReturnZone) },
});

function Places() {
  const startTime = useAppSelector(({ map }) => map.bookingData.startTime);
  const endTime = useAppSelector(({ map }) => map.bookingData.endTime);
  const properties = useAppSelector((state) => selectBooking(state).properties);
  // The zone from the selector is set after the spread and so replaces the station's own
  // timeZoneId. Both objects are new on each render, so they don't suit a dependency list.
  const { start, end } = useEnds();
  // Either setting puts the stations with their addresses in place of the bare dates. If the
  // pick-up station has no street, nothing is drawn, and the date cards don't step in.
  if (properties?.infoSectionDisplayStations || properties?.aToBBookingEnabled) {
    if (!start.contactInfo?.address?.street) return null;
    return (
      <>
        <PickUpReturnInfoCard branch={start} date={startTime} type="pickUp" enableGetDirection />
        <Rule />
        <PickUpReturnInfoCard branch={end} date={endTime} type="return" enableGetDirection />
        <Rule />
      </>
    );
  }
  // The date cards come as a pair: a draft that lacks one of the times shows neither.
  if (!startTime || !endTime) return null;
  // Each time is written in the zone of its own station, so a trip between two zones shows the
  // local time at either end. If the translation gives no format, "lll" is used, moment's short
  // localized date with time.
  const write = (time: string, { timeZoneId }: Partial<Branch>) =>
    stationMoment(time, timeZoneId).format(strings('Bookings.infoSectionTimeFormat') || 'lll');
  return (
    <>
      <View style={styles.row}>
        <BookingDateCard
          icon="calendar"
          title={strings('Bookings.pickUpDate')}
          timeText={write(startTime, start)}
          customContainerStyles={styles.half}
        />
        <BookingDateCard
          icon="calendar"
          title={strings('Bookings.returnDate')}
          timeText={write(endTime, end)}
          customContainerStyles={styles.half}
        />
      </View>
      <Rule />
    </>
  );
}

/**
 * The hook may stand inside the attribute because it runs on every render of this component.
 * selectedBranch is read without a guard and so has to be an object, though its contactInfo may be
 * missing.
 */
const Guidelines = () => (
  <LocationGuidelinesButton
    locationGuidelines={useAppSelector(({ map }) => map.selectedBranch.contactInfo?.locationGuidelines)}
  />
);

const styles = StyleSheet.create({
  screen: { flex: 1 },
  middle: { alignItems: 'center', justifyContent: 'center' },
  content: { gap: 14, paddingHorizontal: 24, paddingBottom: 24 },
  picture: { width: '60%', alignSelf: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1, fontSize: 20, fontWeight: '700' },
  pill: { paddingVertical: 6, paddingHorizontal: 12, borderWidth: 1, borderRadius: 16 },
  rule: { height: StyleSheet.hairlineWidth },
  type: { fontSize: 16, fontWeight: '600' },
  text: { fontSize: 14, lineHeight: 20 },
  half: { flex: 1 },
  prices: { gap: 4 },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingTop: 8 },
  edit: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 6 },
  editText: { fontSize: 16, fontWeight: '600' },
  confirm: { flex: 1, marginBottom: 8 },
});
