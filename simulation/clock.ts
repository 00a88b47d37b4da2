import { AsyncLocalStorage } from 'node:async_hooks';

/**
 * One clock for phone, network and operator. It stands still while anybody works and then leaps to the next timer,
 * so a busy machine only takes longer. Import this before everything else: libraries keep the `setTimeout` that
 * they find.
 */
interface Timer {
  id: number;
  at: number;
  every: number | null;
  run: () => void;
}

/** A tap of the rider. All that follows from it, however late, carries it along. */
export interface Press {
  number: number;
  name: string;
  /** Who was signed in; null for nobody. */
  rider: number | null;
  /** The type of the action that the tap dispatched. */
  wanted: string;
  /** Whether the app has said that the tap came to nothing. */
  hasFailed: boolean;
  /**
   * True when there was no bad weather as the tap began, nor on any of its calls. It may have a fate of its own.
   */
  isCalm: boolean;
}
export const cause = new AsyncLocalStorage<Press | undefined>();
/** True for what the operator does: it goes on when the app ends. */
export const isElsewhere = new AsyncLocalStorage<boolean>();

/** The usual beginning of a story: a Wednesday morning. */
const BEGINNING = Date.UTC(2030, 4, 15, 8);
const RealDate = Date;
const realImmediate = setImmediate;

let now = BEGINNING;
/** Milliseconds by which the phone's clock is wrong. Its timers don't mind. */
let phoneError = 0;
let lastId = 0;
let timers: Timer[] = [];

/** Adds a timer. Those of the same moment run in the order in which they were set. */
function insert(timer: Timer) {
  let place = timers.length;
  while (place > 0 && (timers[place - 1] as Timer).at > timer.at) place--;
  timers.splice(place, 0, timer);
}

function add(run: (...args: unknown[]) => void, wait: unknown, args: unknown[], isRepeated: boolean) {
  const pause = Math.max(1, Number(wait) || 0);
  const press = cause.getStore();
  const id = isElsewhere.getStore() ? 0 : ++lastId;
  insert({
    id,
    at: now + pause,
    every: isRepeated ? pause : null,
    run: () => cause.run(press, run, ...args),
  });
  // Node's timers are objects, and some libraries use that.
  const handle = { id, ref: () => handle, unref: () => handle, hasRef: () => true };
  return handle;
}

function remove(handle?: { id: number } | null) {
  const place = timers.findIndex(({ id }) => id === handle?.id);
  if (place >= 0) timers.splice(place, 1);
}

const dateBy = (read: () => number) =>
  class extends RealDate {
    constructor(...args: unknown[]) {
      super(...((args.length ? args : [read()]) as [number]));
    }
    static override now() {
      return read();
    }
    static override [Symbol.hasInstance](one: unknown) {
      return Object.prototype.toString.call(one) === '[object Date]';
    }
  };
/** The date that the app and its libraries take for the time. */
export const PhoneDate = dateBy(() => now + phoneError) as DateConstructor;
export const setPhoneClock = (seconds: number) => {
  phoneError = seconds * 1000;
};

type Work = (...args: unknown[]) => void;
Object.assign(globalThis, {
  Date: dateBy(() => now),
  setTimeout: (run: Work, wait?: number, ...args: unknown[]) => add(run, wait, args, false),
  setInterval: (run: Work, wait?: number, ...args: unknown[]) => add(run, wait, args, true),
  clearTimeout: remove,
  clearInterval: remove,
});

/**
 * Turns of Node's event loop. One runs every promise that can go on; bodies of requests and answers take one more.
 */
const TURNS = 3;
async function settle() {
  for (let turn = 0; turn < TURNS; turn++) await new Promise((resolve) => realImmediate(resolve));
}

export async function pass(milliseconds: number) {
  const until = now + milliseconds;
  await settle();
  for (let next = timers[0]; next && next.at <= until; next = timers[0]) {
    timers.shift();
    now = Math.max(now, next.at);
    if (next.every) insert({ ...next, at: now + next.every });
    next.run();
    await settle();
  }
  now = until;
}

/**
 * Lets time pass while the phone sleeps. The world goes on, and what was due on the phone happens at once when
 * time passes for it again.
 */
export async function sleepThrough(milliseconds: number) {
  const until = now + milliseconds;
  await settle();
  const find = () => timers.findIndex(({ id, at }) => id === 0 && at <= until);
  for (let place = find(); place >= 0; place = find()) {
    const [next] = timers.splice(place, 1) as [Timer];
    now = Math.max(now, next.at);
    next.run();
    await settle();
  }
  now = until;
}

/** Waits as the network does, which goes on when the app ends. */
export const sleep = (milliseconds: number) =>
  new Promise<void>((run) => insert({ id: 0, at: now + milliseconds, every: null, run }));

/** Drops the timers of an app that has ended: nothing that it waited for happens. */
export const forgetTimers = () => {
  timers = timers.filter(({ id }) => id === 0);
};

/** How many timers the app still waits for. */
export const countTimers = () => timers.filter(({ id }) => id !== 0).length;

export const moment = () => now;

export function resetClock(beginning = BEGINNING) {
  now = beginning;
  phoneError = 0;
  lastId = 0;
  timers = [];
}
