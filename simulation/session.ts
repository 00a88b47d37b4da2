import type { Operator } from '../sandbox/operator';
import { moment } from './clock';
import { areSignInsOver } from './elsewhere';
import { type Network, riderIn } from './network';
import type { Phone } from './phone';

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
  /** The rides that the app has shown, and since when. */
  const ridden = new Map<number, number>();
  let since = 0;

  const look = () => {
    const { auth, credentials, map } = phone.state();
    if (last !== phone.rider()) {
      ridden.clear();
      // Purchases that riders made before they signed out aren't told when they are back.
      since = earlier.has(emailOf(phone.rider()) ?? '') ? Number.POSITIVE_INFINITY : moment();
    }
    for (const { id, state } of map.allRentals) {
      if (state === 'ACTIVE' && !ridden.has(id)) ridden.set(id, moment());
    }
    // The phone has lost its keys, and the app hasn't noticed yet.
    if (auth.isAuthorized && !credentials.accessToken) return;
    // Behind the splash screen the app may not have read yet who its rider is, whom only the tokens know.
    const isStarting = !auth.appLoaded && credentials.accessToken;
    const current = isStarting ? (riderIn(credentials.accessToken) ?? last) : phone.rider();
    const isExcused = phone.farewells() !== farewells || phone.wasFull() || areSignInsOver();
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
