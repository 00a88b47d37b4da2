import { openDialog } from '../browser/dialog';
import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import type { EncryptCard, PaymentSheetError, StripeSheet } from './types';

export type * from './types';

type Choice = typeof handles.paymentSheet;

const errors: Record<Exclude<Choice, 'pay'>, PaymentSheetError> = {
  cancel: { code: 'Canceled', message: 'The payment flow has been canceled' },
  fail: { code: 'Failed', message: 'Your card was declined.' },
};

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
        { ...button('Fail', 'fail'), style: 'destructive' },
        button('Add card', 'pay'),
      ],
      onCancel: () => choose('cancel'),
    });
  });
};

/** Where the local operator hears of a card, as a real one would from Stripe. */
let place = '';
let setup = { secret: '', merchant: '' };

export const stripeSheet: StripeSheet = {
  start: async ({ publishableKey }) => {
    place = publishableKey;
  },

  prepare: async ({ setupIntentClientSecret: secret, merchantDisplayName: merchant }) => {
    setup = { secret, merchant };
    // Stripe's own keys are no addresses.
    if (/^https?:/.test(place)) return {};
    return { error: { code: 'Failed', message: 'In a browser, only the local operator takes cards' } };
  },

  present: async () => {
    const choice = await ask(setup.merchant);
    if (choice !== 'pay') return { error: errors[choice] };
    const answer = await fetch(place + setup.secret, { method: 'POST' }).catch(() => null);
    return answer?.ok ? {} : { error: { code: 'Failed', message: 'The operator did not take the card' } };
  },

  handleReturn: async () => false,
};

/** Of the card only its end and its date go on, as much as the local operator shows of it. */
export const encryptCard: EncryptCard = async ({ number, expiryMonth, expiryYear }, publicKey) => {
  if (!publicKey || !/^\d{12,19}$/.test(number)) throw new Error('The card could not be encrypted');
  return `test-${expiryMonth}${expiryYear}-${number.slice(-4)}`;
};
