import type { Operator } from '../sandbox/operator';
import { issueTokens } from '../sandbox/riders/tokens';
import { workflows } from './census';
import { countTimers, moment, pass } from './clock';
import { isCharge, type Network, riderIn } from './network';
import type { Phone } from './phone';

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

/** Asks the operator as the rider's app would, but past the weather. */
export function askAs(operator: Operator, id: number | null) {
  const rider = operator.control.rider(String(id));
  if (!rider) return null;
  const { tenant } = rider;
  return async (path: string, body?: object, method = body ? 'POST' : 'GET') => {
    const headers = {
      Authorization: `Bearer ${issueTokens(tenant, rider).accessToken}`,
      'Content-Type': 'application/json',
    };
    const call = { headers, method, ...(body && { body: JSON.stringify(body) }) };
    const answer = await operator.app.request(`/core/${tenant.uuid}/front${path}`, call);
    return answer.json().catch(() => null);
  };
}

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

/**
 * Counts timers and workflows. The least of a few moments counts: what is asked for again and again comes and
 * goes.
 */
async function census() {
  const moments: { timers: number; running: string[] }[] = [];
  for (let turn = 0; turn < 5; turn++) {
    moments.push({ timers: countTimers(), running: workflows() });
    await pass(1700);
  }
  const count = (name: string) =>
    Math.min(...moments.map(({ running }) => running.filter((one) => one === name).length));
  const names = new Set(moments.flatMap(({ running }) => running));
  return { timers: Math.min(...moments.map(({ timers }) => timers)), names, count };
}

/** Milliseconds that answers of cached queries are kept after their last use. */
const KEPT = 60_000;

/** Seconds for which nobody touches the phone. */
const REST = 300;

/** Calls by name while nobody touches the phone: the battery pays for them. */
export async function countAtRest({ calls }: Network, wait: (seconds: number) => Promise<void>) {
  const before = calls.length;
  await wait(REST);
  const counts = new Map<string, number>();
  for (const { method, path } of calls.slice(before)) {
    const name = `${method} ${path.replace(/\d+/g, '…')}`;
    counts.set(name, (counts.get(name) ?? 0) + 1);
  }
  return counts;
}

/** Once it is calm: what runs is what runs in an app that has just been opened. */
export async function findLeftovers(
  phone: Phone,
  startAnew: () => Promise<void>,
  rest: () => Promise<Map<string, number>>,
) {
  await pass(KEPT);
  const before = await census();
  const calls = await rest();
  const rider = phone.rider();
  await startAnew();
  if (phone.rider() !== rider) return phone.wasFull() ? [] : [`a restart signs rider ${rider} out`];
  const after = await census();
  const usual = await rest();
  const busier = [...calls].filter(([name, count]) => count > 2 * (usual.get(name) ?? 0) + 2);
  const more = [...before.names].filter((name) => before.count(name) > after.count(name));
  const less = [...after.names].filter((name) => before.count(name) < after.count(name));
  return [
    ...more.map((name) => `a workflow is left over: ${name}`),
    ...less.map((name) => `a workflow has gone: ${name}`),
    ...busier.map(
      ([name, count]) => `in ${REST} seconds of rest ${count} calls, not ${usual.get(name) ?? 0}: ${name}`,
    ),
    ...(before.timers > after.timers ? [`timers are left over: ${before.timers}, not ${after.timers}`] : []),
  ];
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

const sold = /^(Twenty for eighteen|Day pass)$/;
const thanks = /^(Successful: Thank you for buying|Package buy successful)/;

/**
 * Once it is calm: since `from`, the rider was thanked as often as the operator has taken money for a package.
 * `elsewhere`: when they have paid for one with another phone.
 */
export function checkMoney(phone: Phone, operator: Operator, from: number, elsewhere: number[]) {
  const rider = operator.control.rider(String(phone.rider()));
  const charges = operator.control.charges(rider);
  const others = elsewhere.filter((at) => at >= from).length;
  const paid = charges.filter(({ title, at }) => sold.test(title) && Date.parse(at) >= from).length - others;
  const count = (words: RegExp) => phone.said.filter(({ text, at }) => words.test(text) && at >= from).length;
  const told = count(thanks);
  // A rider who hears that a payment is being processed looks for themselves how it ended.
  const isTold = told <= paid + others && paid <= told + count(/^Payment (processing|pending)/);
  return rider && !isTold ? [`${paid} packages were paid, and the rider was thanked for ${told}`] : [];
}

/** Milliseconds in which the app asks what a ride has cost. */
const ASKING = 60_000;

/** Once it is calm: what a ride has cost was told, and once. `ridden`: those that the app has shown. */
export async function findSummaries(phone: Phone, network: Network, operator: Operator, ridden: Set<number>) {
  const ask = askAs(operator, phone.rider());
  const told = phone.summaries().map(({ ride }) => ride);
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

/** Looks for a text in the state. What was searched once and hasn't changed since is skipped. */
function createSearch(text: string) {
  const searched = new WeakMap<object, string>();
  return function placeIn(state: object): string {
    const known = searched.get(state);
    if (known !== undefined) return known;
    let place = '';
    for (const [name, value] of Object.entries(state)) {
      if (value === text) place = name;
      else if (typeof value === 'object' && value) {
        const within = placeIn(value);
        if (within) place = `${name}.${within}`;
      }
      if (place) break;
    }
    searched.set(state, place);
    return place;
  };
}

/** Always: nobody is signed out unasked, and nothing of a rider stays for the next one. */
export function watchSession(phone: Phone, network: Network, operator: Operator) {
  const problems: string[] = [];
  const earlier = new Map<string, ReturnType<typeof createSearch>>();
  const emailOf = (id: number | null) => operator.control.rider(String(id))?.customer.email;
  let last: number | null = null;
  let farewells = 0;
  const ridden = new Set<number>();
  let since = 0;

  const look = () => {
    const { auth, credentials, map } = phone.state();
    if (last !== phone.rider()) {
      ridden.clear();
      // Purchases that riders made before they signed out aren't told when they are back.
      since = earlier.has(emailOf(phone.rider()) ?? '') ? Number.POSITIVE_INFINITY : moment();
    }
    for (const { id, state } of map.allRentals) if (state === 'ACTIVE') ridden.add(id);
    // The phone has lost its keys, and the app hasn't noticed yet.
    if (auth.isAuthorized && !credentials.accessToken) return;
    // Behind the splash screen the app may not have read yet who its rider is, whom only the tokens know.
    const isStarting = !auth.appLoaded && credentials.accessToken;
    const current = isStarting ? (riderIn(credentials.accessToken) ?? last) : phone.rider();
    const isExcused = phone.farewells() !== farewells || phone.wasFull() || phone.isRefused();
    if (last && !current && !isExcused) {
      const renewal = network.calls.findLast(({ path, status }) => path === '/refresh-token' && status);
      problems.push(`signed out unasked, last renewal ${renewal?.status}`);
    }
    const gone = last !== current && emailOf(last);
    if (gone && !earlier.has(gone)) earlier.set(gone, createSearch(gone));
    if (last !== current) farewells = phone.farewells();
    last = current;
    for (const [email, placeIn] of earlier) {
      const place = email === emailOf(current) ? '' : placeIn(phone.state());
      if (place) problems.push(`${place} still holds the last rider's address`);
    }
  };
  /** Once it is calm: the phone keeps nothing of earlier riders. */
  const findStored = () =>
    [...earlier.keys()].flatMap((email) =>
      phone
        .stored()
        .filter(([, text]) => email !== emailOf(phone.rider()) && text.includes(email))
        .map(([name]) => `the phone still keeps the last rider's address in ${name}`),
    );
  return { look, findStored, problems, ridden, since: () => since };
}
