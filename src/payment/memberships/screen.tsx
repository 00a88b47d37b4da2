import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ButtonSubmit, ScreenSafeArea, Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { ActiveSubscriptionCard } from './active-card';
import { PlanCard, PlanFeatureList } from './plan-card';
import { ConfirmationSheet, PurchaseSheet } from './sheets';
import { getBadgeVariant } from './standing';
import { useSubscriptions } from './use-subscriptions';

export const SubscriptionsTestID = createTestIDFactory('subscriptions', { screen: 'screen' });

type Membership = ReturnType<typeof useSubscriptions>;

/** The rider's membership, and the plans to take or to change to. */
export function SubscriptionsScreen() {
  const { track } = useAnalytics();
  const membership = useSubscriptions();
  const { userSubscription, plans, selectedPlan, isLoading } = membership;
  useEffect(() => {
    track(AnalyticsEvent.ProductListViewed, { listSurface: 'subscription' });
  }, []);
  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment} testID={SubscriptionsTestID.screen}>
      <ScrollView contentContainerStyle={styles.content}>
        {userSubscription && (
          <>
            <Heading text="Subscriptions.yourActiveSubscriptions" />
            <ActiveSubscriptionCard
              subscription={userSubscription}
              matchingPlan={plans.find(({ code }) => code === userSubscription.subscription.code)}
              onCancel={membership.handleCancel}
            />
          </>
        )}
        <Heading text="Subscriptions.availablePlans" />
        {isLoading ? <Spinner /> : <Plans membership={membership} />}
        {selectedPlan && <PlanFeatureList plan={selectedPlan} />}
      </ScrollView>
      <Action membership={membership} />
      <Sheets membership={membership} />
    </ScreenSafeArea>
  );
}

const Heading = ({ text }: { text: TextKey }) => (
  <Text accessibilityRole="header" style={[styles.heading, { color: ink() }]}>
    {strings(text)}
  </Text>
);

function Plans({ membership }: { membership: Membership }) {
  const { plans, activeCode, switchingTargetCode, selectedPlanCode, hasFailed, handleSelectPlan } =
    membership;
  if (!plans.length) {
    const text = hasFailed ? 'Alert.somethingWentWrong' : 'Subscriptions.noAvailablePlans';
    return <Text style={[styles.none, { color: ink() }]}>{strings(text)}</Text>;
  }
  return (
    <ScrollView
      horizontal
      accessibilityRole="radiogroup"
      showsHorizontalScrollIndicator={false}
      style={styles.carousel}
      contentContainerStyle={styles.cards}
    >
      {plans.map((plan) => (
        <PlanCard
          key={plan.code}
          plan={plan}
          isSelected={plan.code === selectedPlanCode}
          badge={getBadgeVariant(plan, activeCode, switchingTargetCode)}
          onSelect={handleSelectPlan}
        />
      ))}
    </ScrollView>
  );
}

/** The button for the one thing to do next. */
function Action({ membership }: { membership: Membership }) {
  const { showBuyButton, showSwitchButton, isBusy } = membership;
  const button = (text: TextKey, call: () => void) => (
    <View style={styles.action}>
      <ButtonSubmit text={strings(text)} call={call} disabled={isBusy} inProgress={isBusy} />
    </View>
  );
  if (membership.hasFailed) return button('TermsAcceptance.tryAgain', membership.retry);
  if (showSwitchButton) return button('Subscriptions.switchToThisPlan', membership.handleSwitchPlan);
  if (showBuyButton) return button('Subscriptions.membershipBuy', membership.handleBuy);
  return null;
}

function Sheets({ membership }: { membership: Membership }) {
  const { allowImmediateSwitch, isSwitching, isBusy } = membership;
  // The wallet may lie over this screen while the rider chooses another card.
  if (!useIsFocused()) return null;
  return (
    <>
      <ConfirmationSheet
        isOpen={membership.cancelSheetOpen}
        isBusy={isBusy}
        title={strings('Subscriptions.cancelModal.title')}
        description={strings('Subscriptions.cancelModal.description')}
        warning={isSwitching ? strings('Subscriptions.cancelSwitchModal.description') : undefined}
        confirmLabel={strings('Subscriptions.cancelModal.confirm')}
        secondaryLabel={strings('Subscriptions.cancelModal.dismiss')}
        onConfirm={membership.handleConfirmCancel}
        onSecondary={membership.handleDismissCancel}
        onClose={membership.handleDismissCancel}
      />
      <ConfirmationSheet
        isOpen={membership.applySheetOpen}
        isBusy={isBusy}
        title={strings('Subscriptions.applyModal.title')}
        onClose={membership.handleDismissApply}
        {...(allowImmediateSwitch
          ? {
              description: strings('Subscriptions.applyModal.description'),
              confirmLabel: strings('Subscriptions.applyModal.startNow'),
              onConfirm: membership.handleStartNow,
              secondaryLabel: strings('Subscriptions.applyModal.nextRenewal'),
              onSecondary: membership.handleNextRenewal,
            }
          : {
              description: strings('Subscriptions.applyModal.descriptionRenewalOnly'),
              confirmLabel: strings('Subscriptions.applyModal.nextRenewal'),
              onConfirm: membership.handleNextRenewal,
              secondaryLabel: strings('Subscriptions.cancelModal.dismiss'),
              onSecondary: membership.handleDismissApply,
            })}
      />
      <PurchaseSheet
        isOpen={membership.purchaseSheetOpen}
        isBusy={isBusy}
        plan={membership.selectedPlan}
        card={membership.defaultCard}
        onConfirm={membership.handleConfirmPurchase}
        onSwitchPayment={membership.handleSwitchPayment}
        onDismiss={membership.handleDismissPurchase}
      />
    </>
  );
}

export const subscriptionsNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({
    title: 'Subscriptions.headerTitle',
    back: { onPress: () => navigation.navigate('Payment') },
  });

const SIDE = 25;

const styles = StyleSheet.create({
  content: { paddingHorizontal: SIDE, paddingBottom: 32, gap: 16 },
  heading: { fontSize: 18, fontWeight: '700', marginTop: 12 },
  none: { fontSize: 15 },
  /** The cards run off the screen's edge, which shows that there are more. */
  carousel: { marginHorizontal: -SIDE, flexGrow: 0 },
  cards: { gap: 12, paddingHorizontal: SIDE, paddingTop: 12, paddingBottom: 16 },
  action: { paddingHorizontal: SIDE },
});
