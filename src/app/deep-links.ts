import { appLoaded, setInitialRoute } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import { dispatch, getState } from '#/foundation/store';
import { leftBank, processPaypalCard } from '#/payment/actions';
import { takePaymentReturn } from '#/payment/adding/open-sheet';
import { endOfVisit, isSet } from '#/payment/buying/return';
import { tellRedirectFailed } from '#/payment/outcomes';
import { subscribeLinks } from '#/platform/links';
import { openLinkedVehicle } from '#/rental/actions';
import { type LinkSource, trackDeepLinkOpened } from './link-events';
import { planLink } from './link-plan';

let stopFollowing: (() => void) | null = null;

/**
 * Takes every link, wherever it comes from, to one of three: an open payment sheet whose bank has led back,
 * the start that is still running, or the screen that the link names.
 */
export const LinkingService = {
  init() {
    stopFollowing ??= subscribeLinks((url) => void LinkingService.linkRoute(url));
  },

  destroy() {
    stopFollowing?.();
    stopFollowing = null;
  },

  async linkRoute(link: string, source: LinkSource = 'link') {
    if (!link || takePaymentReturn(link)) return;
    const { appLoaded: isLoaded, isAuthorized, getCustomer } = getState().auth;
    // During the start a link waits for the end of it: only then is the rider known.
    if (source === 'link' && !isLoaded) return void dispatch(setInitialRoute(link));
    const plan = planLink(link, { isAuthorized, paymentState: getCustomer.customer.paymentState });
    // Anybody can write a link: only those to places where payments end say something about one.
    const said = plan.routeParameters ?? {};
    if (plan.path === 'addPayment') dispatch(leftBank());
    // A bank that leads back from the purchase of a package without a word has refused the payment.
    // Whether a purchase is paid that a link calls so, the screen asks the operator.
    else if (said.success || isSet(said.pending) || plan.path === 'buyPackage') {
      dispatch(leftBank(endOfVisit(said)));
    }
    const isRefused = plan.outcome === 'payment_return' && plan.parameters.success === 'false';
    if (plan.outcome === 'payment_return' && !isRefused) dispatch(processPaypalCard());
    // There is no navigation yet while the splash screen shows.
    dispatch(appLoaded());
    await NavigationService.whenReady();
    trackDeepLinkOpened(plan, source);
    // A refused payment leaves the rider where they are: there they can choose another payment method.
    if (isRefused) return tellRedirectFailed();
    NavigationService.navigate(plan.route, plan.routeParameters);
    if (plan.vehicle) dispatch(openLinkedVehicle(plan.vehicle));
  },
};
