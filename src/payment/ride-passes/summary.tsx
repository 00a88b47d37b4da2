/*
 * Shows a pass that the rider holds: its price, the rides left and the end of its validity. The
 * route only says which pass is meant, while the figures come from the list in the store and
 * change with it. The flag ridePassPurchaseSuccess tells a visit after a purchase from one out of
 * the list, and the analytics, the header and the button at the bottom depend on it.
 */
import { type ReactNode, useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Button, ScreenSafeArea, Text } from '#/components/legacy';
import { brandInk, ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { labelOn } from '#/design/tokens/colors';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { dayjs } from '#/foundation/dates';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { type RidePass, selectRidePasses } from '../products/packages';
import { RidePassInfo } from './info';
import { ridesLeftOf } from './pass';
import { PassPrice } from './price';

declare module '#/foundation/navigation' {
  interface RouteParams {
    RidePassSummary: { ridePass: RidePass; ridePassPurchaseSuccess?: boolean };
  }
}

/** What is left of a pass that the rider holds. After a purchase it leads on to the map. */
export function RidePassSummary({ route }: { route: RouteOf<'RidePassSummary'> }) {
  const { track } = useAnalytics();
  const { ridePass, ridePassPurchaseSuccess = false } = route.params;
  const navigation = useAppNavigation();
  // The route's copy dates from when the screen was opened. After a purchase it is the pass as it
  // was on sale, so its rides and its end may be missing. The store's entry with the same code is
  // drawn instead. If there is none, shown is undefined and the pass's details stay away until the
  // list has it.
  const shown = useAppSelector((state) => selectRidePasses(state).find(({ code }) => code === ridePass.code));

  useBackButton(() => navigation.goBack());
  // Sent once per mount, even while the pass isn't in the list yet. The plan screen sends the same
  // event with owned set to false.
  useEffect(() => {
    const context = ridePassPurchaseSuccess ? 'post_purchase' : 'catalogue';
    track(AnalyticsEvent.ProductViewed, { productType: 'ride_pass', owned: true, context });
  }, []);

  // Undefined without a pass, null where rides aren't counted, and the row is left out for both. A
  // pass with none left still has its row, because the value is a text such as '0 of 12 rentals
  // left' and not the number 0.
  const ridesLeft = shown && ridesLeftOf(shown);
  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment}>
      {shown && (
        <ScrollView contentContainerStyle={styles.content}>
          <RidePassInfo ridePass={shown} />
          <Row label="RidePasses.ridePassPlan.summary.valueLabel">
            <PassPrice ridePass={shown} color={ink()} />
          </Row>
          <View style={[styles.divider, { backgroundColor: Colors.colors.GRAY_400 }]} />
          {ridesLeft && (
            <Row label="RidePasses.ridePassPlan.summary.rentals">
              <Value text={ridesLeft} />
            </Row>
          )}
          {/* The operator may hear of the pass a moment after the payment. */}
          {shown.validUntil && (
            <Row label="RidePasses.ridePassPlan.summary.expiring">
              <Value text={formatEnd(shown.validUntil)} />
            </Row>
          )}
        </ScrollView>
      )}
      {ridePassPurchaseSuccess && <OtherPasses onPress={() => navigation.navigate('RidePasses')} />}
    </ScreenSafeArea>
  );
}

/**
 * L and LT are dayjs's localised date and time, so in English a quarter past two in the afternoon
 * reads '2:15 PM'. The translated text is joined to the date without a space, so it has to bring
 * its own separator.
 */
function formatEnd(validUntil: string) {
  const end = dayjs(validUntil);
  const time = end.format('LT');
  return end.format('L') + strings('RidePasses.ridePassPlan.summary.expirationTime', { time });
}

/**
 * Takes children and not a text, because the price comes as a component of its own while the other
 * rows pass a Value.
 */
const Row = ({ label, children }: { label: TextKey; children: ReactNode }) => (
  <View style={styles.row}>
    <Text style={[styles.label, { color: ink() }]}>{strings(label)}</Text>
    {children}
  </View>
);

const Value = ({ text }: { text: string }) => (
  <Text style={[styles.value, { color: ink(Colors.colors.GRAY_700) }]}>{text}</Text>
);

/**
 * Drawn after a purchase only. The arrow points the way the text runs, to the left in a
 * right-to-left layout, and the icon's colour is chosen to suit the PRIMARY square behind it.
 */
function OtherPasses({ onPress }: { onPress(): void }) {
  const { PRIMARY, WHITE } = Colors.colors;
  return (
    <Button
      title={strings('RidePasses.ridePassPlan.summary.buttonLabel')}
      onPress={onPress}
      containerStyles={[styles.others, { backgroundColor: WHITE }]}
      textStyles={[styles.othersText, { color: brandInk() }]}
      iconContainerStyles={[styles.square, { backgroundColor: PRIMARY }]}
      secondIcon={<Icon name={isRtlSet() ? 'left-arrow' : 'right-arrow'} size={20} color={brandInk()} />}
    >
      <Icon name="ride-pass" size={22} color={labelOn(PRIMARY, WHITE)} />
    </Button>
  );
}

/**
 * Reads route.params directly, so the screen has to be opened with params. After a purchase the
 * header closes to the map, past the plan screen that has just sold the pass. Otherwise its back
 * button goes to the list by name, wherever the rider came from.
 */
export const ridePassSummaryNavigationOptions = ({
  navigation,
  route,
}: ScreenProps & { route: RouteOf<'RidePassSummary'> }) => ({
  ...screenHeader(
    route.params.ridePassPurchaseSuccess
      ? {
          title: 'RidePasses.ridePassPlan.summaryHeaderTitle',
          close: { onPress: () => navigation.navigate('Map') },
        }
      : {
          title: 'RidePasses.ridePassPlan.descriptionHeaderTitle',
          back: { onPress: () => navigation.navigate('RidePasses') },
        },
  ),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  content: { paddingHorizontal: 25, paddingBottom: 24, gap: 16 },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  label: { fontSize: 15, fontWeight: '600' },
  value: { fontSize: 15, fontVariant: ['tabular-nums'] },
  divider: { height: 1 },
  others: { marginHorizontal: 25, marginBottom: 15 },
  othersText: { flex: 1, fontWeight: '600' },
  square: { width: 36, height: 36, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
});
