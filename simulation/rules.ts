import type { Operator } from '../sandbox/operator';
import { pass } from './clock';
import { askAs } from './elsewhere';
import { type Call, type Fate, isChange, isCharge, type Network } from './network';
import { heldLonger, type Phone } from './phone';

/** Each rule tells in words how it was broken; an empty list is good news. */

/** The members of the state that say that something is under way. `isAlertOpen` keeps all further alerts back. */
const marks = /^(inProgress.*|isAlertOpen|isTaskRunning)$/;

/** Names the places in the state that say that something is under way. */
const marksIn = (state: object, place = ''): string[] =>
  Object.entries(state).flatMap(([name, value]) => {
    if ((marks.test(name) && value === true) || (name === 'status' && value === 'pending'))
      return `${place}${name}`;
    return typeof value === 'object' && value ? marksIn(value, `${place}${name}.`) : [];
  });

const difference = (what: string, app: unknown, real: unknown) => {
  const [one, other] = [JSON.stringify(app), JSON.stringify(real)];
  return one === other ? [] : [`${what}: the app says ${one}, the operator ${other}`];
};

interface Ride {
  id: number;
  state: string;
  phaseState?: string | null;
}
const tellRides = (rides: readonly Ride[]) =>
  rides.map(({ id, state, phaseState }) => [id, state, phaseState ?? null]).sort();

/**
 * Once it is calm: what the rider sees without doing anything is what the operator has. What a refresh is about to
 * change doesn't count.
 */
export async function compare(phone: Phone, operator: Operator) {
  let lasting = await look(phone, operator);
  for (let turn = 0; turn < 5 && lasting.length; turn++) {
    await pass(1500);
    const problems = await look(phone, operator);
    lasting = lasting.filter((problem) => problems.includes(problem));
  }
  return lasting;
}

async function look(phone: Phone, operator: Operator) {
  const { auth, map } = phone.state();
  const problems = marksIn(phone.state()).map((mark) => `still in progress: ${mark}`);
  if (!auth.appLoaded) problems.push('the splash screen never went');
  const ask = askAs(operator, phone.rider());
  if (!ask) return problems;
  if (phone.rider() !== auth.getCustomer.customer.id) problems.push('the app does not know whom it serves');
  const real = await ask('/rentals?state=ACTIVE&state=RESERVATION');
  return [...problems, ...difference('rides', tellRides(map.allRentals as Ride[]), tellRides(real))];
}

/** Finds trips that were booked twice: no two wishes have the same time. */
const findBookedTwice = (trips: readonly { startTime: string; state?: string }[]) => {
  const times = trips.map(({ startTime }) => startTime);
  return times
    .filter((time, place) => times.indexOf(time) < place)
    .map((time) => `the trip at ${time} is booked twice`);
};

/** Whether a company still exists: closed ones stay in the operator's lists for the sake of old rides. */
const isOpen = ({ name }: { name: string }) => name !== 'deletedGroup';

/** Once it is calm: who opens the app where nothing gets through sees the rides that cost money. */
export async function openInTunnel(
  phone: Phone,
  network: Network,
  operator: Operator,
  wait: (seconds: number) => Promise<void>,
) {
  const rides = phone.state().map.allRentals.map(({ id }) => id);
  const rider = phone.rider();
  phone.kill();
  network.setWeather({ fate: 'lost before', share: 1, seconds: 3600 });
  await phone.open();
  await wait(60);
  const { auth, map } = phone.state();
  const problems = [
    ...(auth.appLoaded ? [] : ['the splash screen never went']),
    ...(phone.rider() === rider || phone.wasFull() ? [] : [`rider ${rider} is signed out`]),
    ...difference(
      'rides',
      map.allRentals.map(({ id }) => id),
      rides,
    ),
  ];
  network.setWeather(null);
  await wait(120);
  return [
    ...problems.map((problem) => `in a tunnel: ${problem}`),
    ...(await compare(phone, operator)).map((problem) => `behind the tunnel: ${problem}`),
  ];
}

/** Once it is calm: the wallet, the trips and the companies are as the operator has them when the rider opens them. */
export async function lookEverywhere(phone: Phone, operator: Operator) {
  const ask = askAs(operator, phone.rider());
  if (!ask) return [];
  const { auth, payment, bookings, business } = phone.app();
  phone.press('look everywhere', [
    auth.getCustomer(),
    payment.getCreditCards(),
    payment.requestUnpaidInvoices(),
    bookings.getBookings(),
    business.getAllBusinesses(),
  ]);
  await pass(5000);
  const state = phone.state();
  const { cards } = state.payment.creditCards;
  const { businesses, memberships } = state.business.getAllBusinesses;
  const trips = await ask('/bookings/?view=UPCOMING');
  const idsOf = (records: readonly object[]) =>
    records.map((record) => (record as { id: unknown }).id).sort();
  return [
    ...difference('street', state.auth.getCustomer.customer.street, (await ask('/customers')).street),
    ...difference('credit', state.auth.branchBalanceInfo[0]?.value, (await ask('/balances'))[0].value),
    ...difference('cards', idsOf(cards), idsOf(await ask('/payment'))),
    ...difference(
      'unpaid',
      idsOf(state.payment.unpaidInvoices.invoices),
      idsOf(await ask('/invoices?unpaid=true')),
    ),
    ...difference(
      'own companies',
      idsOf(businesses),
      idsOf((await ask('/groups-management')).filter(isOpen)),
    ),
    ...difference('companies', idsOf(memberships), idsOf((await ask('/groups')).filter(isOpen))),
    ...difference('trips', idsOf(state.bookings.getBookings.bookings), idsOf(trips)),
    ...findBookedTwice(trips),
  ];
}

/** Once it is calm: whoever has a ride can end it. */
export async function endRides(phone: Phone, operator: Operator, wait: (seconds: number) => Promise<void>) {
  const ask = askAs(operator, phone.rider());
  if (!ask) return [];
  const problems: string[] = [];
  for (const { id } of await ask('/rentals?state=ACTIVE')) {
    // In a red area nobody may park.
    if (!(await ask(`/rentals/${id}/check/end`, {})).requirements.fulfilled) continue;
    const rental = phone.state().map.allRentals.find((ride) => ride.id === id);
    const { map, NavigationService: navigation } = phone.app();
    if (rental) phone.press('end the ride', [map.getEndRentalRequirements({ rental, navigation })]);
    await wait(20);
    if ((await ask(`/rentals/${id}`)).state === 'ACTIVE') problems.push(`ride ${id} can't be ended`);
  }
  return problems;
}

/** Always: one press pays, holds or starts once, and for the rider who pressed. */
export function checkCalls({ calls }: Network) {
  const worked = calls.flatMap(({ press, method, path, status }) =>
    press && isCharge(method, path) && status === 200
      ? [`"${press.name}" worked twice (press ${press.number}, ${path})`]
      : [],
  );
  const foreign = calls.flatMap(({ press, method, path, rider }) =>
    method !== 'GET' && press?.rider && rider && press.rider !== rider
      ? [`"${press.name}" was pressed by rider ${press.rider} and sent as ${rider} (${method} ${path})`]
      : [],
  );
  const repeated = calls.flatMap(({ isRepeated, method, path }) =>
    isRepeated ? [`${method} ${path} came twice and was done twice`] : [],
  );
  return [...worked.filter((one, at) => worked.indexOf(one) < at), ...foreign, ...repeated];
}

/** Always: who reads that it failed, and presses the same again, pays once. */
export function findPaidAgain({ calls }: Network, { said }: Phone) {
  const worked = calls.filter(
    ({ isPaid, path }) => isPaid && /\/(packages\/buy|buy-reservation)$/.test(path),
  );
  return worked.flatMap((call, place) => {
    const first = worked
      .slice(0, place)
      .find(
        ({ wish, rider, key, press }) =>
          wish === call.wish && rider === call.rider && key !== call.key && press?.hasFailed,
      );
    const isThanked = said.some(
      ({ text, at }) => (thanks.test(text) || text === heldLonger) && at >= Number(first?.at) && at < call.at,
    );
    // Who has pressed in between, and read of no failure, had it then, and wants the same once more.
    const isSettled = calls.some(
      ({ press }) =>
        press?.name === call.press?.name &&
        !press?.hasFailed &&
        Number(press?.number) > Number(first?.press?.number) &&
        Number(press?.number) < Number(call.press?.number),
    );
    return first && !isThanked && !isSettled
      ? [`"${first.press?.name}" failed, says the app. The next press of it worked as well (${call.path})`]
      : [];
  });
}

/** Always: each invoice is charged once. */
export function findChargedTwice(phone: Phone, { control }: Operator) {
  const charges = control.charges(control.rider(String(phone.rider())));
  const titles = charges.flatMap(({ title }) => (/^Ride to /.test(title) ? title : []));
  return titles
    .filter((title, place) => titles.indexOf(title) < place)
    .map((title) => `"${title}" was paid twice`);
}

/** Always: no answer, however odd, makes the code stumble where nobody expects it. */
export const findStumbles = (phone: Phone) =>
  phone.app().handles.crashReports.flatMap(({ error }) => {
    const { name, stack = '' } = error as Error;
    const isStumble = /^(Type|Reference|Range|Syntax)Error(?!: Network request failed)/.test(stack);
    return isStumble && name !== 'AuthTokenRefreshError'
      ? [`the code stumbles: ${stack.split('\n', 4).join(' ')}`]
      : [];
  });

/** Milliseconds. */
const MINUTE = 60_000;

/** What keeps a change from happening, and is known at once. */
const refusals: Fate[] = ['lost before', 'page', 'gateway', 'broken'];

/** What works without the app hearing of it. The next press of the same finds it done, whatever becomes of its call. */
const silent: Fate[] = ['lost after', 'given up', 'very slow', 'empty'];

/** How a ride stands once the wish has come true. */
const aims: { [wish: string]: string } = {
  'give it back': 'over',
  'start the ride': 'DRIVING',
  park: 'PARKING',
  'drive on': 'DRIVING',
  'park a vehicle of the group': 'PARKING',
  'unlock a vehicle of the group': 'DRIVING',
};

type Ask = NonNullable<ReturnType<typeof askAs>>;
const isListed = async (ask: Ask, list: string, path: string) =>
  (await ask(list)).some(({ id }: { id: number }) => path.split('/').includes(String(id)));

const isMember = async (ask: Ask, ...states: string[]) =>
  (await ask('/user-subscriptions')).some(({ state }: { state: string }) => states.includes(state));

/** Whether a wish has come true, whoever saw to it. */
const isTrue: { [wish: string]: (ask: Ask, call: Call) => Promise<boolean> } = {
  'register my company': async (ask) => (await ask('/groups-management')).some(isOpen),
  'close my company': async (ask, { path }) => {
    const open = (await ask('/groups-management')).filter(isOpen);
    return !open.some(({ id }: { id: number }) => path.split('/').includes(String(id)));
  },
  'leave the company': async (ask) => !(await ask('/groups')).some(isOpen),
  'pay what I owe': async (ask) =>
    !(await ask('/invoices?unpaid=true')).some(({ retryable }: { retryable: boolean }) => retryable),
  'remove a card': async (ask, { wish }) =>
    !(await ask('/payment')).some(({ id }: { id: string }) => wish.includes(id)),
  'cancel a trip': async (ask, { path }) => !(await isListed(ask, '/bookings/?view=UPCOMING', path)),
  'keep my membership as it is': async (ask) => !(await isMember(ask, 'SWITCHING')),
  'cancel my membership': async (ask) => !(await isMember(ask, 'RENEWING', 'SWITCHING')),
};

/**
 * Whether it stands as a call was to make it, also by the other phone, the operator or the rider before a new
 * installation: the app finds it done and has no bad news. Undefined where nobody can tell.
 */
async function isFulfilled(call: Call, operator: Operator) {
  const { press, path, rider } = call;
  const wish = press?.name ?? '';
  const ask = askAs(operator, rider);
  if (!ask) return undefined;
  if (isTrue[wish]) return isTrue[wish](ask, call);
  if (!aims[wish]) return undefined;
  const listed: Ride[] = await ask('/rentals?state=ACTIVE&state=RESERVATION');
  const ride = listed.find(({ id }) => path.split('/').includes(String(id)));
  return aims[wish] === (ride ? ride.phaseState : 'over');
}

/**
 * After a while: who has read nothing finds done what they pressed for, and a rider whose press came to nothing has
 * read so, and once. `from`: the moment of the press, `told`: what the app has said since.
 */
export async function checkTold(
  phone: Phone,
  { calls }: Network,
  operator: Operator,
  from: number,
  told: string[],
) {
  const own = calls.filter(
    ({ press, method, path }) => press?.number === phone.presses() && isChange(method, path),
  );
  const isAlone = calls.every(
    (call) => own.includes(call) || call.fate === 'fine' || call.at < from - MINUTE,
  );
  const [sent] = own;
  if (
    sent &&
    isAlone &&
    !told.length &&
    !sent.press?.hasFailed &&
    (await isFulfilled(sent, operator)) === false
  )
    return [`the app takes "${sent.press?.name}" for done, and it isn't (${sent.method} ${sent.path})`];
  const lost = own.find(({ fate }) => refusals.includes(fate));
  if (!lost || own.some(({ status }) => status && status < 400)) return [];
  const isDone = calls.some(
    ({ press, path, fate, status }) =>
      press?.name === lost.press?.name && path === lost.path && status === 200 && silent.includes(fate),
  );
  if (isDone) return [];
  // The rider also hears of what else was under way and went wrong, in the same words.
  const isRepeated = isAlone && told.some((text, place) => told.indexOf(text) < place);
  const what = `"${lost.press?.name}" came to nothing (${lost.method} ${lost.path}, ${lost.fate})`;
  if (!told.length) return (await isFulfilled(lost, operator)) ? [] : [`${what}, and nobody tells the rider`];
  return isRepeated ? [`${what}, and the rider reads it twice`] : [];
}

const sold = /^(Twenty for eighteen|Day pass)$/;
const thanks = /^(Successful: Thank you for buying|Package buy successful)/;

/**
 * Once it is calm: since `from`, the rider was thanked as often as the operator has taken money for a package.
 */
export function checkMoney(phone: Phone, { calls }: Network, operator: Operator, from: number) {
  const rider = operator.control.rider(String(phone.rider()));
  const charges = operator.control.charges(rider);
  const paid = charges.filter(({ title, at }) => sold.test(title) && Date.parse(at) >= from).length;
  const count = (words: RegExp) => phone.said.filter(({ text, at }) => words.test(text) && at >= from).length;
  const told = count(thanks);
  const processed = count(/^Payment (processing|pending)/);
  // A rider who hears that a payment is being processed looks for themselves how it ended.
  const isTold = told <= paid && paid <= told + processed;
  const isSent = calls.some(({ path, status }) => path.includes('/buy') && status !== 401);
  return [
    ...(rider && !isTold ? [`${paid} packages were paid, and the rider was thanked for ${told}`] : []),
    ...(processed && !isSent ? ['a payment is being processed that was never sent'] : []),
  ];
}

/** Milliseconds in which the app asks what a ride has cost. */
const ASKING = 60_000;

/** Once it is calm: what a ride has cost was told, and once. `ridden`: those that the app has shown. */
export async function findSummaries(
  phone: Phone,
  network: Network,
  operator: Operator,
  ridden: ReadonlyMap<number, unknown>,
) {
  const ask = askAs(operator, phone.rider());
  const told = phone.summaries;
  const twice = told.filter((ride, place) => told.indexOf(ride) < place);
  const ended: { id: number; endTime: string }[] = ask ? await ask('/rentals?state=ENDED') : [];
  const untold = ended.filter(({ id, endTime }) => {
    const end = Date.parse(endTime);
    return ridden.has(id) && !told.includes(id) && network.wasCalm(end - ASKING, end + ASKING);
  });
  return [
    ...(phone.wasFull() ? [] : twice.map((ride) => `a second summary of ride ${ride}`)),
    ...untold.map(({ id }) => `no summary of ride ${id}`),
  ];
}
