import { openDialog } from '../browser/dialog';
import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import { openPage, untilClosed } from '../browser/pages';
import type { ApplePay, EncryptCard, PaymentSheetError, StripeSheet } from './types';

export type * from './types';

type Choice = typeof handles.paymentSheet;

const failure = (message: string, code = 'Failed'): { error: PaymentSheetError } => ({
  error: { code, message },
});
const canceled = () => failure('The payment flow has been canceled', 'Canceled');

const ask = (merchant: string): Promise<Choice> => {
  if (!hasPage) return Promise.resolve(handles.paymentSheet);
  return new Promise((choose) => {
    const button = (text: string, choice: Choice) => ({ text, press: () => choose(choice) });
    openDialog({
      role: 'dialog',
      title: `Pay ${merchant} by card`,
      message: 'A stand-in for the sheet of Stripe. It adds a Visa card that ends in 4242.',
      buttons: [
        { ...button('Cancel', 'cancel'), style: 'cancel' },
        { ...button('Lose the answer', 'lost'), style: 'destructive' },
        { ...button('Decline the card', 'fail'), style: 'destructive' },
        { ...button('Ask my bank first', 'bank'), style: 'destructive' },
        button('Add card', 'pay'),
      ],
      onCancel: () => choose('cancel'),
    });
  });
};

/** The address at which the local operator hears of a card, as a real operator would from Stripe. */
let place = '';
let setup = { secret: '', merchant: '' };

/** Takes the address that the bank's page leads back to, while the sheet waits for one. */
let comeBack: ((url: string) => void) | null = null;

async function tellOperator(query = '') {
  const answer = await fetch(place + setup.secret + query, { method: 'POST' }).catch(() => null);
  return answer?.ok ? ((await answer.json()) as { url?: string }) : null;
}

/** Plays a bank that wants to see the rider first, on its own page. */
async function askBank() {
  const { url } = (await tellOperator('?bank')) ?? {};
  const page = url ? await openPage(url) : null;
  if (!page) return canceled();
  const returned = new Promise<string>((resolve) => {
    comeBack = resolve;
  });
  // The link that the page leads back with arrives a moment after it has gone.
  const gone = untilClosed(page).then(() => new Promise<null>((resolve) => setTimeout(resolve, 500, null)));
  const end = await Promise.race([returned, gone]);
  comeBack = null;
  if (end === null) return canceled();
  return end.includes('success=true') ? {} : failure('Your bank did not confirm the card.');
}

export const stripeSheet: StripeSheet = {
  start: async ({ publishableKey }) => {
    place = publishableKey;
  },

  prepare: async ({ setupIntentClientSecret: secret, merchantDisplayName: merchant }) => {
    setup = { secret, merchant };
    // Stripe's own keys are no addresses; only the local operator's is one.
    return /^https?:/.test(place) ? {} : failure('In a browser, only the local operator takes cards');
  },

  present: async () => {
    const choice = await ask(setup.merchant);
    if (choice === 'cancel') return canceled();
    if (choice === 'fail') return failure('Your card was declined.');
    if (choice === 'bank') return askBank();
    const isTaken = await tellOperator();
    return isTaken && choice === 'pay' ? {} : failure('There was no answer.');
  },

  handleReturn: async (url) => {
    comeBack?.(url);
    return comeBack !== null;
  },

  forget: async () => {},
};

/**
 * Plays Adyen's encryption. Only the card's last digits and its date go on, as much as the local operator
 * shows of it.
 */
export const encryptCard: EncryptCard = async ({ number, expiryMonth, expiryYear }, publicKey) => {
  if (!publicKey || !/^\d{12,19}$/.test(number)) throw new Error('The card could not be encrypted');
  return `test-${expiryMonth}${expiryYear}-${number.slice(-4)}`;
};

const askForApplePay = (label: string, price: string): Promise<Choice> => {
  if (!hasPage) return Promise.resolve(handles.paymentSheet);
  return new Promise((choose) => {
    const button = (text: string, choice: Choice) => ({ text, press: () => choose(choice) });
    openDialog({
      role: 'dialog',
      title: 'Apple Pay',
      message: `${label}: ${price}\nA stand-in for the sheet of Apple. It pays with a Visa card.`,
      buttons: [
        { ...button('Cancel', 'cancel'), style: 'cancel' },
        { ...button('Take a card that is declined', 'fail'), style: 'destructive' },
        button('Pay', 'pay'),
      ],
      onCancel: () => choose('cancel'),
    });
  });
};

export const applePay: ApplePay = {
  isAvailable: async () => true,
  async request({ label, amount, currencyCode }) {
    const choice = await askForApplePay(label, `${amount} ${currencyCode}`);
    if (choice === 'cancel') return null;
    const data = { pay: 'test-0123', lost: 'test-0123', bank: 'test-3ds-0123', fail: 'test-declined' }[
      choice
    ];
    return {
      paymentData: { version: 'EC_v1', data },
      paymentMethod: { displayName: 'Visa 0123', network: 'Visa', type: 'debit' },
    };
  },
};
