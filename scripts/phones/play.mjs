/**
 * Starts the program of one phone, signs in with the local operator, opens every screen and sheet, and adds cards:
 * `tsx scripts/phones/play.mjs android PROGRAM`; a third word counts modules instead. Screens come from the app's own list, so new ones need no line here.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import '../tools/end-with-parent.mjs';
import { createOperator } from '../../sandbox/operator.ts';
import { secrets } from '../../sandbox/secrets.ts';
import { operatorAddresses } from '../tools/operator.mjs';
import { fromRoot } from '../tools/processes.mjs';
import { browserOnly } from './browser-only.mjs';
import { chosenBefore } from './chosen.mjs';
import { serviceKeys } from './keys.mjs';
import { createPhone } from './phone.mjs';

const [os, program, isCounting] = process.argv.slice(2);
Object.assign(process.env, operatorAddresses('http://operator.test'), os === 'android' && serviceKeys);
const { getConfig } = createRequire(import.meta.url)('expo/config');
const { exp: manifest } = getConfig(fromRoot(), { skipPlugins: true, isPublicConfig: true });

const operator = createOperator({ vehicles: 40 });
let where = 'at the start';
const faults = [];
const note = (fault) => void faults.push(`${where}: ${fault.split('\n').slice(0, 6).join('\n')}`);
const phone = createPhone({
  program,
  os,
  manifest,
  answer: (request) => operator.app.fetch(request),
  report: note,
});
for (const event of ['uncaughtException', 'unhandledRejection']) {
  process.on(event, (error) => note(String(error?.stack ?? error)));
}

const pause = (time) => new Promise((resolve) => setTimeout(resolve, time));
async function until(what, find) {
  for (const end = Date.now() + 30_000; Date.now() < end; await pause(20)) {
    const found = find();
    if (found) return found;
  }
  note(
    `Waited in vain for ${what}. On the screen: ${phone.texts().join(' | ')}. Asked: ${phone.alerts.join(' | ')}`,
  );
  finish();
}

function finish() {
  const seen = new Set();
  const once = faults.filter((fault) => {
    const [what] = fault.slice(fault.indexOf(': ')).split('\n');
    return !seen.has(what) && seen.add(what);
  });
  for (const fault of once) console.log(`${fault}\n`);
  process.exit(faults.length ? 1 : 0);
}

/** The app's stack of screens, once it holds this one. */
function stackWith(route) {
  for (const { memoizedProps } of phone.components()) {
    const { navigation } = memoizedProps ?? {};
    if (navigation?.getState?.()?.routeNames?.includes(route)) return navigation;
  }
}
/** A function of the field on the front screen. */
const memberOf = (name) =>
  [...phone.components()]
    .filter(
      ({ type, memoizedProps }) => typeof type !== 'string' && typeof memoizedProps?.[name] === 'function',
    )
    .at(-1)?.memoizedProps[name];
function sheets() {
  for (const { memoizedProps } of phone.components()) {
    const { value } = memoizedProps ?? {};
    if (value?.registerClosedListener) return value;
  }
}

const crashed = () => phone.texts().includes('Oops, something went wrong!');

async function look(name, open) {
  where = name;
  open();
  await pause(60);
  for (const fault of browserOnly(phone)) note(fault);
  if (!crashed()) return;
  const again = [...phone.components()].filter(
    ({ type, memoizedProps }) => typeof type !== 'string' && memoizedProps?.onPress,
  );
  again.at(-1)?.memoizedProps.onPress();
  await until('the app after a crash', () => !crashed());
}

/** The rider's stack of screens. After several crashes the app begins anew, and the rider signs in again. */
async function signedInStack() {
  const any = () => stackWith('EditProfile') ?? stackWith('LoginOptions');
  const stack = await until('a stack of screens', any);
  if (stack.getState().routeNames.includes('EditProfile')) return stack;
  where = 'Signing in';
  stack.navigate('Login');
  (await until('the field for the address', () => memberOf('onChangeText')))('demo@fernwick.example');
  await pause(100);
  memberOf('onSubmitEditing')();
  await pause(100);
  memberOf('onChangeText')(secrets.demoPassword);
  await pause(100);
  memberOf('onSubmitEditing')();
  return until("the rider's screens", () => stackWith('EditProfile'));
}

const visitorStack = () => until("the visitor's screens", () => stackWith('LoginOptions'));

async function openScreens(findStack, chosen = {}) {
  const { routeNames } = (await findStack()).getState();
  for (const name of routeNames) {
    const stack = await findStack();
    await look(name, () => stack.navigate(name, phone.toApp(chosen[name])));
    (await findStack()).popToTop();
  }
}

async function openSheets() {
  for (const { name } of (await until('the sheets', sheets)).screens) {
    const { navigation } = await until('the sheets', sheets);
    await look(`Sheet ${name}`, () => navigation.navigate(name));
  }
}

/** What the last component with this test id and function was given. */
const findProps = (testID, name) =>
  [...phone.components()]
    .map(({ memoizedProps }) => memoizedProps)
    .findLast((props) => (!testID || props?.testID === testID) && typeof props?.[name] === 'function');

async function typeCard(number) {
  const fields = { number, holder: 'Ada Reed', expiry: '12/31', cvc: '123' };
  for (const [name, text] of Object.entries(fields)) {
    const find = () => findProps(`add-credit-card-${name}-input`, 'onChangeText');
    (await until(`the card's ${name}`, find)).onChangeText(text);
    await pause(30);
  }
  findProps('add-credit-card-submit-button', 'onPress').onPress();
}

const form = async (does) => {
  if (does !== 'close') await typeCard(does === 'agree' ? '4242424242424242' : '4000000000000002');
};
const refused = /Your bank has refused this card/;
const added = /^Payment source added/;

/** What the rider does beside the provider's own sheet, and what they read in the end. */
const providers = {
  STRIPE: { agree: added, refuse: /Your card was declined/, close: /^Canceled/ },
  ADYEN: { use: form, agree: added, refuse: refused },
  CHECKOUT: { use: form, agree: added, refuse: refused },
  // The provider's page says how it went.
  APCOPAY: {
    async use() {
      const isShown = () => findProps('', 'onNavigationStateChange');
      const page = await until('the form of the provider', isShown);
      const url = await phone.sheets.fillForm(page.source.html);
      if (url) page.onNavigationStateChange({ url });
      await pause(100);
    },
  },
  GENERIC_REDIRECT: {
    async use() {
      await until('the question before the page', () => /redirected/.test(phone.alerts.at(-1)));
      phone.alerts.press('OK');
    },
    agree: added,
    refuse: /^Payment source could not be added/,
  },
};

/** Closes all alerts, each of which waits for the one before. */
function closeAlerts() {
  for (let press = phone.alerts.press; press; press = phone.alerts.press) {
    phone.alerts.press = null;
    press();
  }
}

/** Adds cards: in each provider's form one is accepted, one refused, and the form closed. */
async function addCards() {
  const stack = await signedInStack();
  const { store } = await until('the state', () => findStore());
  const { payment, auth } = { payment: () => store.getState().payment, auth: () => store.getState().auth };
  const ask = (type) => store.dispatch({ type });
  async function countCards() {
    ask('[PAYMENT] get credit cards');
    await until('the cards', () => !payment().creditCards.inProgress);
    return payment().creditCards.cards.length;
  }
  for (const [provider, { use, ...told }] of Object.entries(providers)) {
    operator.control.setSetting('payment.methods', { provider, dropIn: true });
    ask('[AUTH] get app settings by key');
    await until('the provider', () => auth().settings['payment.methods'].provider === provider);
    for (const does of ['agree', 'refuse', 'close']) {
      where = `A card with ${provider}, ${does}`;
      phone.sheets.rider.does = does;
      const before = await countCards();
      closeAlerts();
      phone.alerts.length = 0;
      stack.navigate('Payment');
      stack.navigate('AddCreditCard', { routeName: 'Payment' });
      await use?.(does);
      if (told[does]) await until(String(told[does]), () => phone.alerts.some((one) => told[does].test(one)));
      closeAlerts();
      const expected = before + (does === 'agree' ? 1 : 0);
      for (let look = 0; look < 20 && (await countCards()) !== expected; look++) await pause(200);
      if ((await countCards()) !== expected) note(`${before} cards became ${await countCards()}`);
      stack.popToTop();
      await pause(50);
    }
  }
}
/** What libraries hold of a rider who has used the whole app. Messaging runs only with its key. */
const traces = ['the chat', 'pages', 'the payment account', ...(os === 'android' ? ['messaging'] : [])];

/** Signs out, and looks at what other companies' libraries still hold. */
async function leave() {
  const { store } = await until('the state', () => findStore());
  const ask = (type) => store.dispatch({ type });
  const isSignedIn = () => store.getState().auth.isAuthorized;
  async function signOut() {
    ask('[AUTH] Logout customer ');
    await visitorStack();
    await pause(200);
    if (phone.kept.size) note(`After signing out, the phone still holds ${[...phone.kept].join(', ')}`);
  }

  where = 'Signing out';
  operator.control.setSetting('support.methods', { zendesk: true });
  operator.control.setSetting('zendesk', { key: 'chat' });
  operator.control.setSetting('plugins.activated', { braze: true });
  ask('[AUTH] get app settings by key');
  const chat = () => findProps('side-menu-zendesk-item', 'onPress');
  (await until('the chat in the menu', chat)).onPress();
  ask('[AUTH] get customer');
  (await signedInStack()).navigate(
    'WebViewFrame',
    phone.toApp({ url: 'http://operator.test/pages/terms', headerTitle: 'Terms' }),
  );
  await until('the page', () => [...phone.walk()].some(([{ view }]) => /WebView/.test(view)));
  phone.kept.add('pages');
  await until('traces of the rider', () => traces.every((one) => phone.kept.has(one)));
  await signOut();

  for (const provider of os === 'android' ? ['google', 'facebook'] : []) {
    where = `Signing in with ${provider}`;
    ask(`[Auth] login ${provider}`);
    await until('the rider', isSignedIn);
    await signOut();
  }
}

function findStore() {
  for (const { memoizedProps } of phone.components())
    if (memoizedProps?.store?.getState) return memoizedProps;
}

async function play() {
  phone.start();
  if (isCounting) {
    const atStart = phone.modulesRun();
    await until('the map', () => stackWith('LoginOptions'));
    console.log(
      `Modules that run before anything is drawn: ${atStart}; before the first map: ${phone.modulesRun()}`,
    );
    return;
  }
  // Its licence asks for a key, which the iPhone's program is built without.
  if (os === 'ios' && readFileSync(program, 'utf8').includes('BrazeReactBridge')) {
    note('The program holds the library for customer messages');
  }
  await openScreens(visitorStack);
  await openScreens(signedInStack, await chosenBefore());
  await openSheets();
  await addCards();
  await leave();
}

play()
  .catch((error) => note(String(error?.stack ?? error)))
  .finally(finish);
