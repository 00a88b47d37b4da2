import type { Locator } from '@playwright/test';
import type { Scene } from './journey';
import { tapUntilAsked } from './town';

type Visitor = Scene & { press?(button: Locator): Promise<void> };

/** Asks for a code to this Austrian number, typed as people at home do, and reads it. */
export async function askForCode(
  { page, operator, press = (button) => button.tap() }: Visitor,
  phone: string,
) {
  await press(page.getByRole('button', { name: 'Enter your phone number' }));
  const field = page.getByRole('textbox', { name: 'Enter your phone number' });
  await field.pressSequentially(phone.replace('+43', '0'));
  await page.getByRole('switch', { name: 'I accept the' }).tap();
  await press(page.getByTestId('auth-next-button'));
  await page.getByText(phone).waitFor();
  return operator.control.lastMessage(phone)?.code ?? '';
}

/** Goes from a first start to the moment when the code is accepted. Unknown numbers become new riders. */
export async function signInByPhone(visitor: Visitor, phone = '+436601234567') {
  await visitor.open();
  await tapUntilAsked(visitor);
  await visitor.page.keyboard.type(await askForCode(visitor, phone));
}

/** Signs in without the slides that follow the last step: those have journeys of their own. */
export function signInPastSlides(visitor: Visitor, phone?: string) {
  visitor.operator.control.fail({ path: '/tutorials', body: [], times: 9 });
  return signInByPhone(visitor, phone);
}

/** The phone number of a demo rider. */
export const phoneOf = ({ operator }: Scene, name: string) =>
  operator.control.rider(`${name}@fernwick.example`)?.customer.phone ?? '';
