/*
 * Puts the drafted booking on one scrolling page: picture, vehicle, times and price on top, the
 * sections below, and the footer with the confirm button underneath. The parts read the draft from
 * the shared booking state, so the screen passes little down besides the vehicle category. The one
 * measure that travels upwards is the height of the request notice, which floats over the content
 * and is made up for by a spacer at the end. Until a vehicle is known there is only a spinner.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Screen } from '#/components/layouts';
import { useSettings } from '#/components/settings';
import { ActivityIndicator, Icon, Text, useThemedStyles } from '#/components/themed';
import { Picture } from '#/design';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import type { CategoryOption } from '../draft';
import { resolvePriceWithVat, useCurrentBookingPrice, writePrice } from '../prices';
import { useBookingRequest } from '../state';
import { formatInStationTz } from '../station-time';
import { BookingRequestTestID } from '../test-ids';
import { AdditionsSection } from './additions-section';
import { BookingSummaryFooter } from './footer';
import { DescriptionSection, GoodToKnowSection, LocationDetailsSection } from './information';
import { PaymentMethodSection } from './payment-method';
import { ReasonForTripSection } from './reason';
import { RequestNoticeSection } from './request-notice';

/**
 * Used for the start and the end alike. It has no year, and the hours run from 00 to 23.
 */
const PATTERN = 'dd MMM - HH:mm';

/**
 * Shows the price that the category brings along, or else the current booking price, with a label
 * saying whether VAT is included.
 */
function Price({ pricing }: Pick<CategoryOption, 'pricing'>) {
  const styles = useThemedStyles(stylesFn);
  const { showGrossPrice } = useSettings().booking;
  const current = useCurrentBookingPrice();
  // Gross and net fall back separately. If the category has a net price of 50 but no gross price,
  // and the current gross price is 60, then 60 and 50 go in, and the setting has its say in which
  // one is shown.
  const { price, isGrossPrice } = resolvePriceWithVat(
    showGrossPrice,
    pricing.grossPrice ?? current.newGrossPrice,
    pricing.netPrice ?? current.newNetPrice,
  );
  // Matches null and undefined but not 0, so a free booking shows its price instead of spinning
  // on.
  if (price == null) {
    return <ActivityIndicator size="small" testID={BookingRequestTestID.summaryPriceLoading} />;
  }
  return (
    <View style={styles.price}>
      <Text style={styles.bold} testID={BookingRequestTestID.summaryPrice}>
        {writePrice(price, pricing.currency ?? current.currency, 0)}
      </Text>
      <Text size={5} color="text.600" testID={BookingRequestTestID.summaryVatLabel}>
        {strings(isGrossPrice ? 'Bookings.inclVat' : 'Bookings.exclVat').trim()}
      </Text>
    </View>
  );
}

/** What is about to be booked. */
function Facts({ name, pricing }: CategoryOption) {
  // The category comes in as props, while times and stations are read from the draft. The times
  // are left out unless both are set.
  const styles = useThemedStyles(stylesFn);
  const { startTime, endTime, startStation, endStation } = useBookingRequest().state;
  // Times are written in the zone of their station, not of the phone. The end uses the zone of the
  // end station and falls back to this one when there is no end station or its zone is unknown.
  const zone = startStation?.timeZoneId;
  return (
    <View style={styles.facts}>
      <View style={styles.words}>
        <Text style={styles.bold} testID={BookingRequestTestID.summaryVehicleName}>
          {name}
        </Text>
        {startTime && endTime ? (
          <View style={styles.times}>
            <Text size={4} testID={BookingRequestTestID.summaryStartTime}>
              {formatInStationTz(startTime, PATTERN, zone)}
            </Text>
            <Icon name="arrow-go-forward-fill" size="sm" mirrors />
            <Text size={4} testID={BookingRequestTestID.summaryEndTime}>
              {formatInStationTz(endTime, PATTERN, endStation?.timeZoneId ?? zone)}
            </Text>
          </View>
        ) : null}
      </View>
      <Price pricing={pricing} />
    </View>
  );
}

/** The last step: everything about the booking on one page, and the press that makes it. */
export function BookingSummaryScreen() {
  const { track } = useAnalytics();
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const { state, setBookingReason } = useBookingRequest();
  const { vehicleCategory, editMode } = state;
  // Height of the floating notice, 0 when there is none. The empty view at the end of the page
  // gets the same height, so that the last section can be scrolled out from under the notice.
  const [covered, setCovered] = useState(0);

  // The empty dependency list makes this count one view per mount, with the values of the first
  // render. If the vehicle isn't known by then, its id and name go out undefined, whatever the
  // casts say.
  useEffect(() => {
    track(AnalyticsEvent.BookingSummaryViewed, {
      mode: editMode ?? 'create',
      flow: 'new',
      vehicleCategoryId: vehicleCategory?.id as number,
      vehicleCategoryName: vehicleCategory?.name as string,
    });
  }, []);
  // The reason is forgotten when the summary closes: the next trip has one of its own.
  useEffect(() => {
    // The returned function removes the listener when the effect runs again or the screen
    // unmounts. When an existing booking is changed there is no listener, and the reason stays in
    // the draft. Code that leaves this screen but still needs the reason has to put it back after
    // navigating, as useConfirm does when it leads back to the vehicles.
    if (!editMode) return navigation.addListener('beforeRemove', () => setBookingReason(''));
  }, [navigation, editMode, setBookingReason]);

  // Must come after the hooks above, since the vehicle may turn up in a later render and the
  // number of hooks may not change.
  if (!vehicleCategory) {
    return (
      <Screen testID={BookingRequestTestID.summaryScreen}>
        <ActivityIndicator size="large" />
      </Screen>
    );
  }
  return (
    <Screen
      scrollable
      padded={false}
      footer={
        <View>
          <RequestNoticeSection onCover={setCovered} />
          <BookingSummaryFooter />
        </View>
      }
      testID={BookingRequestTestID.summaryScreen}
    >
      <View style={styles.band}>
        <Picture source={vehicleCategory.image} contentFit="contain" style={styles.picture} />
      </View>
      <Facts {...vehicleCategory} />
      <View style={styles.sections}>
        <AdditionsSection />
        <GoodToKnowSection />
        <LocationDetailsSection />
        <DescriptionSection />
        <ReasonForTripSection />
        <PaymentMethodSection />
      </View>
      <View style={{ height: covered }} />
    </Screen>
  );
}

/**
 * One set of styles for the screen, the facts and the price.
 */
const stylesFn = createWithTheme(({ colors, metrics: { spacing } }) => ({
  band: { alignItems: 'center', backgroundColor: colors.contextual.background[50] },
  picture: { width: 200, height: 200 },
  facts: { flexDirection: 'row', gap: spacing.sm, padding: spacing.md },
  words: { flex: 1 },
  times: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.xs },
  price: { alignItems: 'flex-end' },
  bold: { fontWeight: '700' },
  sections: { gap: spacing.md, paddingHorizontal: spacing.md, paddingBottom: spacing.lg },
}));
