import { useEffect, useRef, useState } from 'react';
import type { PaymentSetup } from '#/backend/endpoints';
import { getCustomer, redirection } from '#/foundation/actions/auth';
import { GENERIC_REDIRECT } from '#/foundation/constants';
import { NavigationService, useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { delay } from '#/foundation/values';
import { showAlert } from '#/platform/alert';
import { getBusinessCreditCards, getCreditCards } from '../actions';
import { InAppBrowserOutcome, openInAppBrowser } from '../in-app-browser';
import { openOutsidePage, tellUnopened } from '../outside-page';

/** The address of the provider's page, in whichever member the operator has written it. */
export const redirectAddressOf = ({ redirectUrl, redirectToUrl, redirectionUrl }: PaymentSetup) =>
  [redirectUrl, redirectToUrl, redirectionUrl].find((address) => typeof address === 'string' && address) as
    | string
    | undefined;

/** Milliseconds: the operator hears of the new card a little later than the page says so. */
const NEWS_DELAY = 2000;

interface Visit {
  provider: string;
  isSignUp: boolean;
  userGroupId?: number;
}

/**
 * Leads the rider to the provider's page, where the operator answers with its address in place of a form. True
 * once the rider is led there.
 */
export function useRedirectPage({ provider, isSignUp, userGroupId }: Visit) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const setup = useAppSelector(({ payment }) => payment.getApcoPayment.response);
  const [isLeaving, setIsLeaving] = useState(false);
  // An answer to an earlier visit leads nowhere any more.
  const last = useRef(setup);

  const visit = async (address: string) => {
    const outcome = await openInAppBrowser(address);
    if (outcome === InAppBrowserOutcome.Failed) {
      tellUnopened();
      return;
    }
    if (outcome === InAppBrowserOutcome.ReturnedToApp && (isSignUp || userGroupId)) await delay(NEWS_DELAY);
    if (isSignUp) {
      if (!navigation.isFocused()) return;
      dispatch(getCustomer());
      dispatch(redirection());
      return;
    }
    dispatch(getCustomer());
    dispatch(userGroupId ? getBusinessCreditCards({ userGroupId }) : getCreditCards());
    if (navigation.isFocused()) navigation.goBack();
    // The page's link leads to the rider's own wallet.
    else if (userGroupId && NavigationService.isInFront('Payment')) navigation.navigate('BusinessPayment');
  };

  const leave = async (address: string) => {
    if (provider === GENERIC_REDIRECT) await visit(address);
    else if (await openOutsidePage(address)) navigation.goBack();
  };

  useEffect(() => {
    if (setup === last.current) return;
    last.current = setup;
    const address = redirectAddressOf(setup);
    if (!address) return;
    setIsLeaving(true);
    showAlert({
      title: strings('Alert.outOfAppPaymentTitle'),
      message: strings('Alert.outOfAppPaymentDescription'),
      buttons: [
        { text: strings('Map.cancel'), style: 'cancel', onPress: () => navigation.goBack() },
        { text: strings('Map.ok'), onPress: () => leave(address) },
      ],
    });
  }, [setup]);

  return isLeaving;
}
