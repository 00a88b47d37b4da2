/*
 * Backs a membership screen with what the rider holds, the plans on sale and the handlers for its
 * sheets and buttons. Two queries and the chosen plan code feed `standingOf`, whose result is
 * spread into the returned object next to the loading flags. Opening a sheet changes only local
 * state; a request goes out from a confirming handler. Those handlers keep one order: stop if a
 * change is under way, close the sheet, check what they need, track, then send the mutation.
 */
import { useEffect, useState } from 'react';
import { selectClosestBranch, selectPackageSettings } from '#/backend/auth/selectors';
import {
  useBuySubscriptionMutation,
  useDeleteSubscriptionMutation,
  useGetAvailableSubscriptionsQuery,
  useGetUserSubscriptionsQuery,
  useSwitchSubscriptionMutation,
} from '#/backend/queries/subscriptions';
import { analytics, useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { reasonOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import type { SubscriptionPlan } from '#/foundation/records';
import { getState, useAppSelector } from '#/foundation/store';
import { standingOf } from './standing';

/**
 * One shared array keeps `plans` the same reference while nothing has loaded. A new empty array in
 * each render would make the effect that depends on `plans` run again every time.
 */
const noPlans: SubscriptionPlan[] = [];
const productType = 'subscription';

/** Whether a change is under way, or the list that it has made stale is still being loaded. */
const isUnderWay = () => {
  // Reads the store at the moment of the press and not the flags of the last render, so a second
  // press that comes before the next render still finds the first change pending.
  const { mutations, queries } = getState().subscriptions;
  const fetches = Object.values(queries).filter((one) => one?.endpointName === 'getUserSubscriptions');
  return [...Object.values(mutations), ...fetches].some((one) => one?.status === 'pending');
};

const noteFailed = (error: unknown) =>
  analytics.track(AnalyticsEvent.PurchaseFailed, { productType, reason: reasonOf(error) });

/** The rider's membership, the plans on offer, and all that the rider can do about them. */
export function useSubscriptions() {
  const { track } = useAnalytics();
  const closestBranch = useAppSelector(selectClosestBranch);
  const { packagesBranchId } = useAppSelector(selectPackageSettings);
  const [defaultCard] = useAppSelector(({ payment }) => payment.creditCards.cards);
  const allowImmediateSwitch = useAppSelector(
    ({ auth }) => auth.settings['user.accounts']?.subscriptions?.allowImmediateSwitch ?? true,
  );
  // The closest branch wins; the one from the package settings stands in when there is none.
  const branchId = closestBranch?.id ?? packagesBranchId;

  const held = useGetUserSubscriptionsQuery(undefined, {
    refetchOnMountOrArgChange: true,
    refetchOnFocus: true,
    refetchOnReconnect: true,
  });
  // Without a branch id no request is sent, so `plans` stays empty and this query reports neither
  // loading nor failure.
  const offered = useGetAvailableSubscriptionsQuery(branchId, { skip: !branchId });
  // These changes have a shared key, so that one that is under way stays so when the rider leaves the screen and
  // comes back.
  const [buy, buying] = useBuySubscriptionMutation({ fixedCacheKey: 'buy' });
  const [cancel, cancelling] = useDeleteSubscriptionMutation({ fixedCacheKey: 'cancel' });
  const [change, changing] = useSwitchSubscriptionMutation({ fixedCacheKey: 'switch' });

  const [selectedPlanCode, setSelectedPlanCode] = useState('');
  const [openSheet, setOpenSheet] = useState<'cancel' | 'apply' | 'purchase' | null>(null);
  const closeSheet = () => setOpenSheet(null);

  const plans = offered.data ?? noPlans;
  // After a failed refresh nobody knows what the rider has by now.
  const standing = standingOf(held.isError ? undefined : held.data, plans, selectedPlanCode);
  const { userSubscription, isSwitching, activeCode } = standing;
  const currentCode = userSubscription?.subscription.code;
  const isHeld = Boolean(activeCode);

  // Keeps the choice valid: first the code already selected, then the rider's current one, then
  // the first plan on sale. With plans A and B, nothing selected and B current, the empty string
  // is passed over and B is chosen. While the rider holds a plan, a code missing from `plans` is
  // accepted too. Setting the same code again causes no further run, so the effect settles.
  useEffect(() => {
    if (!plans[0]) return;
    // Once it is cancelled, a plan that is no longer sold can't be bought again.
    const canBeChosen = (wanted?: string) => wanted && (isHeld || plans.some(({ code }) => code === wanted));
    const chosen = [selectedPlanCode, currentCode].find(canBeChosen);
    setSelectedPlanCode(chosen ?? plans[0].code);
  }, [selectedPlanCode, plans, currentCode, isHeld]);

  // The brand is sent in lower case, and 'card' stands in when there is no default card or it has
  // no brand.
  const trackPurchase = () =>
    track(AnalyticsEvent.PurchaseStarted, {
      productType,
      code: selectedPlanCode,
      context: 'catalogue',
      paymentMethod: defaultCard?.brand?.toLowerCase() || 'card',
    });

  const switchPlan = async (immediate: boolean) => {
    // This check comes before the sheet is closed, so a press during another change leaves
    // everything as it is.
    if (isUnderWay()) return;
    closeSheet();
    if (!userSubscription || !selectedPlanCode) return;
    const { id, state, subscription } = userSubscription;
    track(AnalyticsEvent.SubscriptionSwitchRequested, {
      fromCode: subscription.code,
      toCode: selectedPlanCode,
      immediate,
      isReswitch: isSwitching,
    });
    trackPurchase();
    // Only one switch can be pending.
    if (isSwitching) {
      // A pending switch is withdrawn before the new one is requested, and a failure here ends the
      // method before `change` is called. Mutation triggers resolve with an `error` field and do
      // not reject, which is why the result is checked and not caught.
      const { error } = await cancel({ id, state, invalidate: false });
      if (error) return noteFailed(error);
    }
    const { error } = await change({
      id,
      targetSubscriptionCode: selectedPlanCode,
      switchImmediately: immediate,
    });
    if (error) noteFailed(error);
  };

  return {
    ...standing,
    plans,
    selectedPlanCode,
    selectedPlan: plans.find(({ code }) => code === selectedPlanCode),
    defaultCard,
    allowImmediateSwitch,
    isLoading: held.isLoading || offered.isLoading,
    hasFailed: held.isError || offered.isError,
    retry: () => {
      // Only a query that has failed is asked again. This also leaves a skipped query alone, since
      // refetching one that was never started throws.
      if (held.isError) held.refetch();
      if (offered.isError) offered.refetch();
    },

    cancelSheetOpen: openSheet === 'cancel',
    applySheetOpen: openSheet === 'apply',
    purchaseSheetOpen: openSheet === 'purchase',
    isBuying: buying.isLoading,
    isDeleting: cancelling.isLoading,
    isSwitchingPlan: changing.isLoading,
    /** A change is under way, or the list that tells what the rider has. Every button shows it, or a press would be lost. */
    isBusy: buying.isLoading || cancelling.isLoading || changing.isLoading || held.isFetching,

    handleSelectPlan(code: string) {
      // Choosing the same plan again is not tracked as a view. An empty code is stored all the
      // same, and the effect above then replaces it with the current or first plan.
      if (code && code !== selectedPlanCode) {
        const owned = code === activeCode;
        track(AnalyticsEvent.ProductViewed, { productType, owned, context: 'catalogue' });
      }
      setSelectedPlanCode(code);
    },

    handleCancel: () => setOpenSheet('cancel'),
    handleDismissCancel: closeSheet,
    async handleConfirmCancel() {
      if (isUnderWay()) return;
      closeSheet();
      if (!userSubscription) return;
      const { id, state, subscription } = userSubscription;
      // With a switch pending, the same call withdraws that switch, so it is not tracked as a
      // cancelled subscription.
      if (!isSwitching) {
        const { code } = subscription;
        track(AnalyticsEvent.SubscriptionCancellationRequested, { code, state });
      }
      await cancel({ id, state, invalidate: true });
    },

    handleSwitchPlan: () => setOpenSheet('apply'),
    handleDismissApply: closeSheet,
    handleStartNow: () => switchPlan(true),
    handleNextRenewal: () => switchPlan(false),

    handleBuy: () => setOpenSheet('purchase'),
    handleDismissPurchase: closeSheet,
    async handleConfirmPurchase() {
      if (isUnderWay()) return;
      closeSheet();
      if (!selectedPlanCode) return;
      trackPurchase();
      const { error } = await buy(selectedPlanCode);
      if (error) noteFailed(error);
    },
    handleSwitchPayment: () => NavigationService.navigate('Payment'),
  };
}
