/*
 * Checks that readReturn takes only success and pending from a link back to buyPackage, and gives
 * null for other addresses or none.
 */
import { Env } from '#/foundation/device/env';
import { readReturn } from '#/payment/buying/payment-web-view';

const app = Env.DEEP_LINK_URL;

test.each([
  ['a yes', `${app}buyPackage?success=true`, { success: 'true' }],
  ['a purchase that takes a while', `${app}buyPackage?pending`, { pending: 'true' }],
  ['a no', `${app}buyPackage?success=false`, { success: 'false' }],
  ['no word, even if it was badly written', `${app}buyPackage?message=100%`, {}],
  ['nothing that the wallet would do for others', `${app}buyPackage?groupId=7&state=APPROVED`, {}],
  ['no return from elsewhere', `https://bank.example/?back=${app}buyPackage`, null],
  ['no return by another link', `${app}wallet?success=true`, null],
  ['no return without an address', undefined, null],
])('a payment page brings %s', (_, address, expected) => {
  // toEqual ignores undefined keys, so {} matches a return with neither value set, but not null.
  expect(readReturn(address)).toEqual(expected);
});
