/**
 * The sheets, libraries and browsers in which riders add a card. What the rider does there stands in `rider.does`:
 * "agree", "refuse" (or the bank does), or "close".
 */
export function paymentSheets({ os, answer, emit, toApp, kept }) {
  const rider = { does: 'agree' };
  const stripe = { place: '', secret: '' };
  const errors = {
    refuse: { code: 'Failed', message: 'Your card was declined.' },
    close: { code: 'Canceled', message: 'The payment flow has been canceled' },
  };

  const post = (address, fields) =>
    answer(
      new Request(address, {
        method: 'POST',
        headers: { 'content-type': 'application/x-www-form-urlencoded' },
        body: new URLSearchParams(fields).toString(),
      }),
    );
  /** Visits the page of the operator's local bank. Gives the link that it leads back with. */
  async function visitBank(address) {
    if (rider.does === 'close') return null;
    const reply = await post(address, { outcome: rider.does === 'agree' ? 'success' : 'fail' });
    return reply.headers.get('location');
  }
  const follow = (link) => link && emit('url', { url: link });
  const appState = (app_state) => emit('appStateDidChange', { app_state });

  /** Fills the provider's own form: takes what the app posts into it, and gives the address where it ends. */
  async function fillForm(html) {
    const attribute = (name) =>
      new RegExp(`${name}="([^"]*)"`)
        .exec(html.slice(html.indexOf(name === 'value' ? 'params' : '<form')))?.[1]
        .replace(/&lt;/g, '<')
        .replace(/&gt;/g, '>')
        .replace(/&quot;/g, '"')
        .replace(/&amp;/g, '&') ?? '';
    const page = await (await post(attribute('action'), { params: attribute('value') })).text();
    const next = new URL(/action="([^"]*)"/.exec(page)?.[1] ?? '', attribute('action')).href;
    if (rider.does === 'close') return null;
    const end = await (await post(next, rider.does === 'refuse' ? { declined: 'yes' } : {})).text();
    return /location = "([^"]*)"/.exec(end)?.[1] ?? next;
  }

  return {
    rider,
    fillForm,
    native: {
      StripeSdk: {
        resetPaymentSheetCustomer: async () => void kept.delete('the payment account'),
        initialise: async ({ publishableKey }) => {
          stripe.place = publishableKey;
        },
        initPaymentSheet: async ({ setupIntentClientSecret }) => {
          stripe.secret = setupIntentClientSecret;
          return toApp({});
        },
        presentPaymentSheet: async () => {
          const error = errors[rider.does];
          if (error) return toApp({ error });
          await answer(new Request(stripe.place + stripe.secret, { method: 'POST' }));
          kept.add('the payment account');
          return toApp({ paymentOption: { label: 'Visa', image: '' } });
        },
      },
      AdyenCSE: {
        encryptCard: async ({ number }) => toApp({ encryptedCardNumber: `sealed-${number.slice(-4)}` }),
      },
    },
    expo: {
      ExpoWebBrowser: {
        getCustomTabsSupportingBrowsersAsync: async () => toApp({ browserPackages: ['browser'] }),
        dismissBrowser: async () => toApp({ type: 'dismiss' }),
        openBrowserAsync: async (address) => {
          const link = await visitBank(address);
          if (os === 'ios') {
            follow(link);
            return toApp({ type: 'cancel' });
          }
          // Android answers at once, and shows the page over the app.
          setTimeout(() => appState('background'), 20);
          setTimeout(() => {
            follow(link);
            appState('active');
          }, 60);
          return toApp({ type: 'opened' });
        },
      },
    },
  };
}
