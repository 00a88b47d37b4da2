import { selectCustomer } from '#/backend/auth/selectors';
import { bindToSession, endWithSession } from '#/backend/credentials';
import { getCustomerApi, getWebAuthenticationData } from '#/backend/endpoints';
import { Colors } from '#/design/theming/legacy-palette';
import { getCustomerSuccess } from '#/foundation/actions/auth';
import { Env } from '#/foundation/device/env';
import { bodyOf } from '#/foundation/failure';
import { dispatch, getState } from '#/foundation/store';
import { hmacSha1Hex } from '#/platform/crypto';
import { isInAppBrowserAvailable, openInAppBrowser } from '#/platform/in-app-browser';
import { openLink } from '#/platform/links';

/** Milliseconds that the rider waits for an answer of the operator. */
const LIMIT = 15_000;

const inTime = <Answer>(answer: Promise<Answer>) =>
  Promise.race([
    answer,
    new Promise<never>((_, reject) => setTimeout(() => reject(new Error('No answer in time')), LIMIT)),
  ]);

/** The mark by which a company that works with the operator knows a rider again. */
export const riderMark = (customerId: number) => hmacSha1Hex(Env.TENANT, String(customerId));

/** `signedData` is what the operator tells the company about the rider. */
export function providerAddress(redirectUrl: string, mark?: string, signedData?: string) {
  const address = /^https?:\/\//i.test(redirectUrl) ? redirectUrl : `https://${redirectUrl}`;
  const [page = '', ...place] = address.split('#');
  const query: string[] = [];
  if (mark) query.push(`user-id=${encodeURIComponent(mark)}`);
  if (signedData) query.push(`signed-user-data=${encodeURIComponent(signedData)}`);
  if (!query.length) return address;
  return [`${page}${page.includes('?') ? '&' : '?'}${query.join('&')}`, ...place].join('#');
}

export async function loadCustomer() {
  const isOver = bindToSession();
  const customer = bodyOf(await inTime(getCustomerApi()));
  endWithSession(isOver);
  dispatch(getCustomerSuccess(customer));
  return customer;
}

/** What the operator tells a page about the rider. Without it the page opens as for a visitor. */
export async function getSignedRider(): Promise<Record<string, string>> {
  try {
    const { data } = await inTime(getWebAuthenticationData());
    return Object.fromEntries(Object.entries(data ?? {}).map(([name, value]) => [name, String(value)]));
  } catch (error) {
    console.warn('Failed to get web authentication data:', error);
    return {};
  }
}

/** The mark of the rider who is signed in. Rejects while nobody knows who that is. */
export const ownMark = async () => riderMark(selectCustomer(getState()).id ?? (await loadCustomer()).id);

/**
 * Shows the company's page until the rider closes it. False when the rider didn't wait for it. Never rejects.
 */
export async function visitProvider(redirectUrl: string, isWaiting: () => boolean) {
  try {
    const address = providerAddress(redirectUrl, await ownMark(), (await getSignedRider()).jwt);
    if (!isWaiting()) return false;
    if (await isInAppBrowserAvailable()) {
      const { PRIMARY, WHITE } = Colors.colors;
      await openInAppBrowser(address, { barColor: WHITE, controlsColor: PRIMARY });
    } else {
      await openLink(address);
    }
  } catch (error) {
    console.warn('Failed to open in-app browser:', error);
    return true;
  }
  await loadCustomer().catch((error) => console.warn('Failed to refresh customer data:', error));
  return true;
}
