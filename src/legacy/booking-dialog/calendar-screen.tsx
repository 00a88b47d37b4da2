import { useIsFocused } from '@react-navigation/native';
import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useBookingRequestEnabled } from '#/booking-request/booking-request-switch';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { useSettings } from '#/components/settings';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { closeBookingDialog, setBookingData } from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { toFailure } from '#/foundation/failure';
import { NavigationService, useAppNavigation } from '#/foundation/navigation';
import type { Branch } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { isTermsRefusalCode } from '#/onboarding/terms/rules';
import { CalendarCore } from '../calendar/core';
import type { DayMap } from '../calendar/days';
import { BookingCalendarTestID as TestID } from '../calendar/test-ids';
import { countAvailabilityDays } from './flow';
import { closeDialog, useClosedByBack, useStep } from './leaving';
import { useReturnStations } from './use-return-stations';
import { RequestABookingCTACard, ScreenHeader, StationSelectButton } from './widgets';

type Station = Partial<Pick<Branch, 'id' | 'name'>>;
const flow = 'legacy' as const;

/**
 * The station that was tapped. The screen remembers it, since closing the dialog forgets it before the screen is
 * gone.
 */
function useStation() {
  const selected = useAppSelector(({ map }) => map.selectedBranch);
  const last = useRef(selected);
  if (selected.id) last.current = selected;
  return last.current;
}

const factsOf = ({ id, name }: Station) => ({ stationId: Number(id), stationName: name, flow });

/** Where the trip ends, and where else it could. The booking's `endBranchId` is the one place that says it. */
function useReturnLocation(station: Station) {
  const dispatch = useAppDispatch();
  const isOffered = useSettings().booking.properties?.aToBBookingEnabled === true;
  const { stations, isLoading } = useReturnStations(station.id);
  const endBranchId = useAppSelector(({ map }) => map.bookingData.endBranchId);
  const listed = useAppSelector(({ map }) => map.branch.find(({ id }) => id === endBranchId));

  const reachable = stations.find(({ id }) => id === endBranchId);
  // Where riders choose among the stations that take the vehicle back, no other one counts.
  const isImpossible = isOffered && stations.length > 0 && !reachable;
  const location: Station = (!isImpossible && (reachable ?? listed)) || station;
  // What was chosen or booked before stays until it is known where vehicles can go.
  const isOpen = isOffered && Boolean(station.id) && (!endBranchId || isImpossible);
  useEffect(() => {
    if (!isOpen || !getState().map.openBookingDialog) return;
    dispatch(setBookingData({ endBranchId: Number(station.id) }));
  }, [isOpen, station.id]);

  const hasOthers = isOffered && stations.some(({ id }) => id !== Number(station.id));
  return { location, hasOthers, isLoading };
}

function useReports(station: Station) {
  const { track } = useAnalytics();
  useStep('BookingCalendar');
  const first = useRef(station);
  useEffect(() => {
    if (getState().map.bookingData.editedBooking) return;
    const { id, name } = first.current;
    track(AnalyticsEvent.BookingInterfaceOpened, {
      mode: 'create',
      startStationId: id && Number(id),
      startStationName: name,
      flow,
    });
  }, []);

  const last = useRef(station.id);
  useEffect(() => {
    if (last.current === station.id) return;
    last.current = station.id;
    if (station.id && station.name) track(AnalyticsEvent.StartLocationSelected, factsOf(station));
  }, [station]);

  // Under a later step of the dialog, the calendar shows nobody what it has loaded.
  const isFocused = useIsFocused();
  const [loaded, setLoaded] = useState<{ station: Station; days: DayMap }>();
  const told = useRef(new Set<number>());
  useEffect(() => {
    if (!loaded?.station.id || !isFocused || getState().map.bookingData.editedBooking) return;
    if (told.current.has(loaded.station.id)) return;
    told.current.add(loaded.station.id);
    track(AnalyticsEvent.BookingCalendarAvailabilityShown, {
      ...factsOf(loaded.station),
      ...countAvailabilityDays(loaded.days),
    });
  }, [loaded, isFocused]);
  return (days: DayMap) => setLoaded({ station, days });
}

/** The first step: when, and where from and to. */
export function BookingCalendar() {
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const station = useStation();
  const { location, hasOthers, isLoading } = useReturnLocation(station);
  const showsReturn = hasOthers || Number(location?.id) !== Number(station.id);
  const reportAvailability = useReports(station);
  const edited = useAppSelector(({ map }) => map.bookingData.editedBooking);
  const requests = useBookingRequestEnabled(Number(station.id));
  const cancel = useCallback(() => closeDialog('BookingCalendar'), []);
  // Who hasn't accepted the terms is led there, and can't book until then.
  const leaveForTerms = (failure: unknown) => {
    if (!isTermsRefusalCode(toFailure(failure).data.errorCode)) return;
    dispatch(closeBookingDialog());
    NavigationService.navigate('Map');
  };
  useClosedByBack('BookingCalendar');
  useBackButton(cancel);

  return (
    <SafeAreaView
      edges={['top', 'left', 'right']}
      style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}
      testID={TestID.screen}
    >
      <ScreenHeader
        title={strings('Booking.scheduleYourBooking')}
        onRightButtonPress={cancel}
        rightButtonTestID={TestID.closeButton}
      />
      {!edited && !requests.isLoading && requests.enabled ? (
        <RequestABookingCTACard
          title={strings('BookingRequest.ctaCards.calendar.title')}
          description={strings('BookingRequest.ctaCards.calendar.description')}
          ctaLabel={strings('BookingRequest.ctaCards.calendar.button')}
          ctaOnPress={() =>
            navigation.navigate('BookingRequestNavigatorLegacy', {
              startStation: { id: station.id, name: station.name },
            })
          }
          containerStyle={styles.request}
        />
      ) : null}
      <View style={styles.places}>
        {station.name && !isLoading ? (
          <Text style={[styles.place, { color: ink() }]}>
            <Text style={styles.label}>
              {`${strings(showsReturn ? 'Booking.pickUpLocation' : 'Booking.pickUpAndReturnLocation')}: `}
            </Text>
            {station.name}
          </Text>
        ) : null}
        {location?.name && showsReturn ? (
          <StationSelectButton
            label={strings('Booking.returnLocation')}
            value={location.name}
            {...(hasOthers && !edited?.extendable
              ? {
                  onPress: () =>
                    navigation.navigate('ReturnStationSelectionScreen', { branchId: station.id }),
                }
              : { valueContainerStyle: styles.plain, valueStyle: [styles.plainValue, { color: ink() }] })}
            labelStyle={{ color: ink() }}
          />
        ) : null}
      </View>
      <CalendarCore
        branchId={station.id}
        callbacks={{ onFinish: (step) => NavigationService.navigate(step), onCancel: cancel }}
        onAvailabilityError={leaveForTerms}
        onAvailabilityLoaded={reportAvailability}
      />
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  request: { marginHorizontal: 20, marginBottom: 12 },
  places: { gap: 10, paddingHorizontal: 20, paddingBottom: 12 },
  place: { fontSize: 14, lineHeight: 20 },
  label: { fontWeight: '700' },
  plain: { backgroundColor: 'transparent', borderWidth: 0, paddingHorizontal: 0 },
  plainValue: { fontWeight: '400' },
});
