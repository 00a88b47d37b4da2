import { useEffect, useState } from 'react';
import { selectClosestBranch } from '#/backend/auth/selectors';
import type { PaymentSetup } from '#/backend/endpoints';
import { Retry, Spinner } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { reportFlowFailure } from '#/foundation/crash-reports/flow-failure';
import { isFailure } from '#/foundation/failure';
import { useAppNavigation } from '#/foundation/navigation';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { showAlert } from '#/platform/alert';
import { stripeSheet } from '#/platform/payment-sheets';
import { clearStripeSetup, confirmStripePayment, getStripeSetup, traceStripePayment } from '../actions';
import { tellCanceled, tellSourceAdded } from '../outcomes';
import { presentSheet, RETURN_URL } from './open-sheet';

interface SheetSetup extends PaymentSetup {
  merchantIdentifier?: string;
  countryCode?: string;
  merchantDisplayName?: string;
  clientSecret?: string;
  env?: string;
}

/** The settings of Stripe's sheet, in the operator's colours. */
export function describeSheet(setup: SheetSetup, currencyCode?: string) {
  const { BACKGROUND, BLACK, BLACK_500, DANGER, GRAY, PRIMARY, WHITE } = Colors.colors;
  const merchantCountryCode = setup.countryCode || 'DE';
  return {
    merchantDisplayName: setup.merchantDisplayName ?? '',
    setupIntentClientSecret: setup.clientSecret ?? '',
    allowsDelayedPaymentMethods: true,
    ...(setup.merchantIdentifier && { applePay: { merchantCountryCode } }),
    googlePay: { merchantCountryCode, currencyCode, testEnv: setup.env === 'TEST' },
    appearance: {
      colors: {
        icon: BLACK,
        primaryText: BLACK,
        secondaryText: BLACK,
        componentText: BLACK,
        error: DANGER,
        primary: PRIMARY,
        placeholderText: GRAY,
        background: BACKGROUND,
        componentBorder: BLACK_500,
        componentDivider: BLACK_500,
        componentBackground: WHITE,
      },
      shapes: { borderRadius: 8, borderWidth: 1 },
    },
    returnURL: RETURN_URL,
  };
}

async function prepare(setup: SheetSetup) {
  const { publicKey = '', merchantIdentifier } = setup;
  await stripeSheet.start({ publishableKey: publicKey, merchantIdentifier });
  const { error } = await stripeSheet.prepare(
    describeSheet(setup, selectClosestBranch(getState())?.currency),
  );
  if (!error) return true;
  reportFlowFailure(error, { flow: 'payment', step: 'init_sheet', provider: 'stripe' });
  showAlert({ title: error.code, message: error.message });
  return false;
}

interface StripePaymentSheetProps {
  /** The screen that the rider came from. */
  routeName: string;
  userGroupId?: number;
}

/** Leads one card through the sheet. `paymentResult` says how the rider left it. */
export function useStripePaymentSheet({ routeName, userGroupId }: StripePaymentSheetProps) {
  const dispatch = useAppDispatch();
  const { stripeSetup: setup, errors, inProgress } = useAppSelector(({ payment }) => payment.stripePayment);
  /** Whether the sheet is ready; undefined until it has said so. */
  const [isInitialized, setIsInitialized] = useState<boolean>();
  const [paymentResult, setPaymentResult] = useState<'success' | 'canceled' | 'error'>();

  const begin = () => dispatch(getStripeSetup({ userGroupId }));
  useEffect(() => {
    begin();
    return () => {
      dispatch(clearStripeSetup());
    };
  }, []);

  useEffect(() => {
    let isWanted = true;
    setIsInitialized(undefined);
    if (setup) prepare(setup).then((isReady) => isWanted && setIsInitialized(isReady));
    return () => {
      isWanted = false;
    };
  }, [setup]);

  const openPaymentSheet = async () => {
    const { error } = await presentSheet();
    if (!error) {
      tellSourceAdded();
      setPaymentResult('success');
    } else if (error.code === 'Canceled') {
      tellCanceled();
      setPaymentResult('canceled');
    } else {
      // The card may have been taken all the same: the operator is asked before the rider is told.
      dispatch(traceStripePayment({ routeName, userGroupId, error }));
      setPaymentResult('error');
    }
  };
  const hasFailed = isInitialized === false || (!setup && !inProgress && isFailure(errors));
  return { isInitialized, hasFailed, begin, paymentResult, openPaymentSheet };
}

/** Stripe's own sheet opens by itself as soon as it can. Below it there is nothing to see. */
export function StripePaymentSheet(props: StripePaymentSheetProps) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const { isInitialized, hasFailed, begin, paymentResult, openPaymentSheet } = useStripePaymentSheet(props);

  useEffect(() => {
    if (isInitialized) openPaymentSheet();
  }, [isInitialized]);

  useEffect(() => {
    if (paymentResult === 'success') dispatch(confirmStripePayment(props));
    if (paymentResult === 'canceled') navigation.goBack();
  }, [paymentResult]);

  return hasFailed ? <Retry onPress={begin} /> : <Spinner />;
}
