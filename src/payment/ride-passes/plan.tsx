/*
 * Sells a single pass. The button either opens the confirmation, for a stored card, or leads to
 * the choice of payment methods. Success comes back through the route's params, which closes the
 * confirmation and opens the thanks dialog, and closing that leads on to the summary. Two local
 * flags, isConfirming and isBought, decide which dialog is up.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, ScreenSafeArea, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { operatorStrings, strings, type TextKey } from '#/foundation/texts/translations';
import { listenerMiddleware } from '#/foundation/workflow/listeners';
import { isApplePayCard } from '../buying/paying-methods';
import { buyPackageRedirect, type RidePass } from '../products/packages';
import { selectIsCardAwaited } from '../state';
import { Confirmation } from './confirmation';
import { RidePassInfo } from './info';
import { benefitsOf } from './pass';
import { SuccessBottomModal } from './success-modal';
import { RidePassesTestID } from './test-ids';

/**
 * Merged into the navigation module's own interface, so that the route's name and params are typed
 * together. A missing ridePassPurchaseSuccess counts as false.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    RidePassPlan: { ridePass: RidePass; ridePassPurchaseSuccess?: boolean };
  }
}

/** A pass that the rider can buy, with their stored card or in another way. */
export function RidePassPlan({ route }: { route: RouteOf<'RidePassPlan'> }) {
  const { track } = useAnalytics();
  const { ridePass, ridePassPurchaseSuccess = false } = route.params;
  const navigation = useAppNavigation();
  // Only the first stored card matters here. With none stored, card is undefined and the rider is
  // sent to choose a payment method.
  const [card] = useAppSelector(({ payment }) => payment.creditCards.cards);
  const isCardAwaited = useAppSelector(selectIsCardAwaited);
  const [isConfirming, setConfirming] = useState(false);
  const [isBought, setBought] = useState(false);
  // It only passes a constant to React's stable setter, so the listener below can keep the
  // function from the first render.
  const close = () => setConfirming(false);

  useBackButton(() => navigation.goBack());
  // Counts one view per mount. A screen that is mounted with the success already in its params is
  // the end of a purchase and isn't counted.
  useEffect(() => {
    if (ridePassPurchaseSuccess) return;
    const view = { productType: 'ride_pass', owned: false, context: 'catalogue' } as const;
    track(AnalyticsEvent.ProductViewed, view);
  }, []);
  // Depends on the whole params object and not on the flag alone. After showSummary has lowered
  // isBought, the flag in the params is still true, so a second success would change nothing that
  // the effect could notice but the object itself.
  useEffect(() => {
    setBought(ridePassPurchaseSuccess);
    if (ridePassPurchaseSuccess) close();
  }, [route.params]);
  // The rider pays on a page of the bank now. Left open, this screen would sell the pass once more.
  useEffect(
    () => listenerMiddleware.startListening({ actionCreator: buyPackageRedirect, effect: close }),
    [],
  );

  // The confirmation is closed first, or it would still be open when the rider comes back from the
  // payment methods. The timePass mark goes along with the pass.
  const payAnotherWay = () => {
    close();
    navigation.navigate('AllPayments', { selectedPackage: { ...ridePass, timePass: true } });
  };
  // This screen can stay mounted beneath the summary, so isBought is lowered before leaving, or
  // the thanks would greet the rider again on the way back. The flag handed on makes the summary
  // count as the end of a purchase.
  const showSummary = () => {
    setBought(false);
    navigation.navigate('RidePassSummary', { ridePass, ridePassPurchaseSuccess: true });
  };

  // While a card is awaited the buy button is drawn, disabled and in progress, whatever cards are
  // stored. After that a first card other than Apple Pay keeps it, while Apple Pay or no card
  // brings the choice of methods. The confirmation needs isBought to be false, so the two dialogs
  // are never up together.
  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment} testID={RidePassesTestID.planScreen}>
      <ScrollView contentContainerStyle={styles.content}>
        <RidePassInfo ridePass={ridePass} />
        <Benefits keys={benefitsOf(ridePass)} />
      </ScrollView>
      {isCardAwaited || (card && !isApplePayCard(card)) ? (
        <ButtonSubmit
          text={strings('RidePasses.ridePassPlan.buyButton')}
          call={() => setConfirming(true)}
          disabled={isCardAwaited}
          inProgress={isCardAwaited}
          buttonCustomContainerStyle={styles.buy}
          testID={RidePassesTestID.planBuyButton}
        />
      ) : (
        <ButtonSubmit
          text={strings('RidePasses.ridePassPlan.summary.choosePaymentMethod')}
          call={payAnotherWay}
          buttonCustomContainerStyle={styles.buy}
          testID={RidePassesTestID.planChoosePaymentButton}
        />
      )}
      {isConfirming && !isBought && (
        <Confirmation ridePass={ridePass} close={close} payAnotherWay={payAnotherWay} />
      )}
      {isBought && (
        <SuccessBottomModal
          description={strings('RidePasses.ridePassPlan.successModalDescription')}
          onCloseModal={showSummary}
        />
      )}
    </ScreenSafeArea>
  );
}

/**
 * Without keys nothing is drawn, as the heading would stand alone. The lines scroll in a window at
 * most 180 high: six lines of 20 with five gaps of 12 fill it exactly, and a seventh has to be
 * scrolled to. The window sits inside the screen's own ScrollView, and Android needs
 * nestedScrollEnabled for that.
 */
function Benefits({ keys }: { keys: TextKey[] }) {
  if (!keys.length) return null;
  const { SUCCESS } = Colors.colors;
  return (
    <View style={styles.benefits}>
      <Text accessibilityRole="header" style={[styles.heading, { color: ink() }]}>
        {strings('RidePasses.ridePassPlan.bulletPointLabel')}
      </Text>
      <ScrollView nestedScrollEnabled style={styles.window} contentContainerStyle={styles.lines}>
        {keys.map((key) => (
          <View key={key} style={styles.line}>
            <View style={[styles.circle, { backgroundColor: SUCCESS }]}>
              <Icon name="check" size={13} color="#ffffff" />
            </View>
            <Text style={[styles.text, { color: ink() }]}>{operatorStrings(key)}</Text>
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

export const ridePassPlanNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'RidePasses.ridePassPlan.descriptionHeaderTitle',
    back: { onPress: () => navigation.goBack(), testID: RidePassesTestID.planBackButton },
  }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  content: { paddingHorizontal: 25, paddingBottom: 24 },
  benefits: { gap: 12 },
  heading: { fontSize: 14, fontWeight: '700' },
  window: { maxHeight: 180 },
  lines: { gap: 12 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  circle: { width: 20, height: 20, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  text: { flex: 1, fontSize: 15, lineHeight: 20 },
  buy: { marginHorizontal: 25, marginBottom: 15 },
});
