import type { Operator } from '../sandbox/operator';
import { answerWithNulls } from '../tests/nulls';
import { cause, isElsewhere, moment, type Press, sleep } from './clock';
import { luck } from './luck';

/** What becomes of a call on its way, as the rider would put it. */
export const fates = {
  fine: 'all goes well',
  slow: 'the answer takes 20 seconds',
  'very slow': 'the answer takes 40 seconds',
  late: 'the call takes 40 seconds to arrive',
  'lost before': 'the call gets lost',
  'lost after': 'the answer gets lost',
  'never answered': 'no answer ever comes',
  doubled: 'the call arrives twice',
  empty: 'the answer is empty',
  nulls: 'the answer has null wherever there may be nothing',
  page: "a guest network's page comes back",
  gateway: "a gateway's page comes back (502)",
  'given up': 'it works, but a gateway has given up (504)',
  broken: 'the operator stumbles (500)',
  'run out': 'my sign-in runs out on the way, which takes 20 seconds',
};
export type Fate = keyof typeof fates;

export interface Weather {
  fate: Fate;
  /** The share of all calls that meet this weather. */
  share: number;
  seconds: number;
}

export interface Call {
  press: Press | undefined;
  method: string;
  path: string;
  /** The rider whose token the call carried. */
  rider: number | null;
  fate: Fate;
  /** When it was sent. */
  at: number;
  /** The status of the operator's answer; null until the call has arrived. */
  status: number | null;
  /** The call came twice, and the operator did what it asks for twice. */
  isRepeated: boolean;
  /** All that it asks for, and the key by which the operator does it once. */
  wish: string;
  key: string | null;
  /** It has cost something at once, and not only led to a bank's page. */
  isPaid: boolean;
}

/** Milliseconds that a call is under way on a good day, there and back. */
const USUAL = [20, 400] as const;
const SLOW = 20_000;
/** Milliseconds: longer than anybody waits at a vehicle. */
const VERY_SLOW = 40_000;

const charges = /\/(buy|buy\/\w+|buy-reservation|redeem|retry|cc|groups-management|bookings|rentals)$/;
/** Whether a call costs the rider something, so that nobody wants it twice. */
export const isCharge = (method: string, path: string) => method === 'POST' && charges.test(path);
/** Whether a call changes something, which is what riders press buttons for. */
export const isChange = (method: string, path: string) =>
  ['DELETE', 'PUT'].includes(method) || path.endsWith('/operation') || isCharge(method, path);

const html = (status: number) =>
  new Response('<!doctype html><title>Guest network</title>', {
    status,
    headers: { 'Content-Type': 'text/html' },
  });
const lost = () => new TypeError('Network request failed');

/** The rider for whom the operator made this token. */
export const riderIn = (token: string | null) =>
  token ? (JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString()).sub as number) : null;

/**
 * A request that only carries its signal. Node keeps the signal of a request until the request is forgotten, and
 * one that was under way when its app ended never is: the signal would hold the app, and the app the request.
 */
globalThis.Request = class extends Request {
  constructor(input: RequestInfo | URL, init: RequestInit = {}) {
    super(input, Object.create(init, { signal: { value: undefined } }));
    if (init.signal) Object.defineProperty(this, 'signal', { value: init.signal });
  }
};

/** The network between the app and the operator. */
export function createNetwork(operator: Operator) {
  const calls: Call[] = [];
  /** The fate of the changing call that each press leads to. */
  const fateOf = new Map<number, Fate>();
  let weather: (Weather & { until: number }) | null = null;
  /** The spells of bad weather, from the first moment of each to its last. */
  const spells: { from: number; until: number }[] = [];
  let appRuns = 0;
  /** Resolves when the phone wakes up; null while it is awake. */
  let sleeping: Promise<void> | null = null;

  function chooseFate(press: Press | undefined, method: string, path: string): Fate {
    const own = press && method !== 'GET' && path !== '/refresh-token' && fateOf.get(press.number);
    if (own) fateOf.delete(press.number);
    if (own) return own;
    if (!weather || weather.until <= moment() || luck() >= weather.share) return 'fine';
    if (press) press.isCalm = false;
    return weather.fate;
  }

  async function carry(request: Request): Promise<Response> {
    const press = cause.getStore();
    const { method } = request;
    const path = new URL(request.url).pathname.replace(/^.*\/(front|[0-9a-f-]{36})(?=\/)/, '');
    const rider = riderIn(request.headers.get('authorization'));
    const fate = chooseFate(press, method, path);
    const call: Call = {
      press,
      method,
      path,
      rider,
      fate,
      at: moment(),
      status: null,
      isRepeated: false,
      wish: '',
      key: request.headers.get('idempotency-key'),
      isPaid: false,
    };
    calls.push(call);
    if (isChange(method, path)) call.wish = `${method} ${request.url} ${await request.clone().text()}`;
    const [least, most] = USUAL;
    const travel = (extra = 0) => sleep(least + Math.floor(luck() * (most - least)) + extra);

    await travel(fate === 'late' ? VERY_SLOW : 0);
    if (fate === 'lost before') throw lost();
    if (fate === 'run out' && rider) {
      await travel(SLOW);
      call.status = 401;
      return Response.json({ errorCode: 'JWT002', message: 'The token has run out' }, { status: 401 });
    }
    if (fate === 'never answered') return new Promise(() => {});
    if (fate === 'page') return html(200);
    if (fate === 'gateway') return html(502);
    if (fate === 'broken')
      return Response.json({ errorCode: 'X500', userMessage: 'Something went wrong.' }, { status: 500 });
    const deliver = async (copy = request) =>
      (await isElsewhere.run(true, () => operator.app.fetch(copy as Request))) as Response;
    const first = fate === 'doubled' ? await deliver(request.clone() as Request) : null;
    if (first) call.status = first.status;
    const answer = await deliver();
    if (first?.ok && answer.ok && isCharge(method, path))
      call.isRepeated = (await first.text()) !== (await answer.clone().text());
    call.status = call.status === 200 ? 200 : answer.status;
    call.isPaid = isCharge(method, path) && answer.ok && !(await answer.clone().text()).includes('/bank/');
    await travel(fate === 'slow' ? SLOW : fate === 'very slow' ? VERY_SLOW : 0);
    if (fate === 'lost after') throw lost();
    if (fate === 'given up') return html(504);
    if (fate === 'empty' && answer.ok) return new Response(null, { status: 200 });
    const body =
      fate === 'nulls' &&
      answer.ok &&
      (await answer
        .clone()
        .json()
        .catch(() => null));
    return body ? Response.json(answerWithNulls(path, body), { status: answer.status }) : answer;
  }

  return {
    calls,
    fateOf,
    isCalm: () => !weather || weather.until < moment(),
    wasCalm: (from: number, until: number) =>
      !spells.some((spell) => spell.from < until && spell.until > from),
    setWeather(next: Weather | null) {
      const last = spells.at(-1);
      if (last) last.until = Math.min(last.until, moment());
      weather = next && { ...next, until: moment() + next.seconds * 1000 };
      if (weather) spells.push({ from: moment(), until: weather.until });
    },
    /** What an app sends with while it runs. After its end nothing leaves, and what is on its way hears no answer. */
    connect() {
      const run = appRuns;
      return async function send(request: Request): Promise<Response> {
        if (run !== appRuns) return new Promise(() => {});
        const result = await carry(request).catch((error) => error as Error);
        if (run !== appRuns) return new Promise(() => {});
        if (sleeping) {
          await sleeping;
          throw lost();
        }
        if (result instanceof Error) throw result;
        return result;
      };
    },
    endApp() {
      appRuns++;
    },
    /** Makes the phone sleep: what comes meanwhile is lost. Returns what wakes it. */
    fallAsleep() {
      let wake = () => {};
      sleeping = new Promise((resolve) => {
        wake = resolve;
      });
      return () => {
        sleeping = null;
        wake();
      };
    },
  };
}
export type Network = ReturnType<typeof createNetwork>;
