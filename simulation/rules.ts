import type { Operator } from '../sandbox/operator';
import { issueTokens } from '../sandbox/riders/tokens';
import { workflows } from './census';
import { countTimers, pass } from './clock';
import { isCharge, type Network, riderIn } from './network';
import type { Phone } from './phone';

/** Each rule tells in words how it was broken; an empty list is good news. */

/** `isAlertOpen` keeps all further alerts back. */
const marks = /^(inProgress.*|isAlertOpen|isTaskRunning)$/;

/** Where the state says that something is under way. */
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
  return async (path: string, body?: object) => {
    const headers = {
      Authorization: `Bearer ${issueTokens(tenant, rider).accessToken}`,
      'Content-Type': 'application/json',
    };
    const call = { headers, ...(body && { method: 'POST', body: JSON.stringify(body) }) };
    return (await operator.app.request(`/core/${tenant.uuid}/front${path}`, call)).json();
  };
}

interface Ride {
  id: number;
  state: string;
  phaseState?: string | null;
}
const tellRides = (rides: readonly Ride[]) =>
  rides.map(({ id, state, phaseState }) => [id, state, phaseState ?? null]).sort();

/** Once it is calm: what the rider sees without doing anything. What a refresh is about to change doesn't count. */
export async function compare(phone: Phone, operator: Operator) {
  let lasting = await look(phone, operator);
  for (let turn = 0; turn < 3 && lasting.length; turn++) {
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

/** No two wishes have the same time. */
const findBookedTwice = (trips: readonly { startTime: string; state?: string }[]) => {
  const times = trips.map(({ startTime }) => startTime);
  return times
    .filter((time, place) => times.indexOf(time) < place)
    .map((time) => `the trip at ${time} is booked twice`);
};

/** Closed companies stay in the operator's lists for the sake of old rides. */
const isOpen = ({ name }: { name: string }) => name !== 'deletedGroup';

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

/** The least of a few moments: what is asked for again and again comes and goes. */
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

/** Once it is calm: what runs is what runs in an app that has just been opened. */
export async function findLeftovers(phone: Phone, startAnew: () => Promise<void>) {
  await pass(KEPT);
  const before = await census();
  const rider = phone.rider();
  await startAnew();
  if (phone.rider() !== rider) return [`a restart signs rider ${rider} out`];
  const after = await census();
  const more = [...before.names].filter((name) => before.count(name) > after.count(name));
  const less = [...after.names].filter((name) => before.count(name) < after.count(name));
  return [
    ...more.map((name) => `a workflow is left over: ${name}`),
    ...less.map((name) => `a workflow has gone: ${name}`),
    ...(before.timers > after.timers ? [`timers are left over: ${before.timers}, not ${after.timers}`] : []),
  ];
}

/** Always: what a ride has cost is told once. */
export function findSummaries({ summaries }: Phone) {
  const rides = summaries().map(({ ride }) => ride);
  return rides
    .filter((ride, place) => rides.indexOf(ride) < place)
    .map((ride) => `a second summary of ride ${ride}`);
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

  const look = () => {
    const { auth, credentials } = phone.state();
    // Behind the splash screen the app may not have got as far as its rider, whom only the tokens know.
    const isStarting = !auth.appLoaded && credentials.accessToken;
    const current = isStarting ? (riderIn(credentials.accessToken) ?? last) : phone.rider();
    if (last && !current && phone.farewells() === farewells) {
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
  /** Once it is calm: nor does the phone keep anything. */
  const findStored = () =>
    [...earlier.keys()].flatMap((email) =>
      phone
        .stored()
        .filter(([, text]) => email !== emailOf(phone.rider()) && text.includes(email))
        .map(([name]) => `the phone still keeps the last rider's address in ${name}`),
    );
  return { look, findStored, problems };
}
