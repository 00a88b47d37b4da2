import { keepFile } from '../sandbox/engine/files';
import { owe } from '../sandbox/money/invoices';
import { createOperator } from '../sandbox/operator';
import type { NewPhone } from './bundle';
import { choose } from './buttons';
import { oneOf } from './buttons/button';
import { moment, PhoneDate, pass, resetClock, setPhoneClock, sleepThrough } from './clock';
import { askAs, beginAnew, operators, otherPhone } from './elsewhere';
import { countAtRest, findLeftovers } from './leftovers';
import { luck, setLuck } from './luck';
import { createNetwork, fates } from './network';
import { createPhone, losses } from './phone';
import {
  checkCalls,
  checkMoney,
  checkTold,
  compare,
  endRides,
  findChargedTwice,
  findPaidAgain,
  findStumbles,
  findSummaries,
  lookEverywhere,
  openInTunnel,
} from './rules';
import { watchSession } from './session';
import type { Step, Story } from './steps';

/** Seconds; longer than the app waits for any answer. */
const CALM = 180;

/** Seconds until the rider must have heard what became of a press. */
const PATIENCE = 40;

/** Milliseconds in which the app has written what it knows. */
const WRITING = 3000;

/** Seconds from the end of a bank's time to the last look at it. The phone's clock may be behind. */
const LAST_LOOK = 700;

/**
 * The times at which stories begin: a usual morning, and ten minutes before clocks go forward or back in Vienna,
 * the year ends, or its leap day begins.
 */
const beginnings = [
  undefined,
  Date.UTC(2030, 2, 31, 0, 50),
  undefined,
  Date.UTC(2030, 9, 27, 0, 50),
  Date.UTC(2030, 11, 31, 22, 50),
  Date.UTC(2032, 1, 28, 22, 50),
];

export const totals = { stories: 0, presses: 0, calls: 0, milliseconds: 0 };

/**
 * Lives through a story, waits for calm weather and looks whether all rules were kept. `trace` lists all calls in
 * their order: the same story gives the same ones.
 */
export async function play({ number, steps }: Story, newPhone: NewPhone, tell = (_line: string) => {}) {
  resetClock(beginnings[number % beginnings.length]);
  process.env.TZ = 'Europe/Vienna';
  setLuck(number);
  beginAnew();

  const beginning = moment();
  const operator = createOperator({ vehicles: 20 });
  // Sign-ins are renewed every two minutes: renewals are where sessions get lost, so there are many.
  operator.control.setRules({ accessTokenSeconds: 120, invoiceSeconds: 20 });
  const owing = operator.control.rider('owing@fernwick.example');
  if (owing) for (const title of ['Ride to the mill', 'Ride to the lake']) owe(owing, title, 4);
  const network = createNetwork(operator);
  const phone = createPhone(newPhone(), network, () => keepFile(operator.state, new File([], 'corner.jpg')));
  const session = watchSession(phone, network, operator);
  const untold: string[] = [];

  /**
   * Whether every purchase must have been told. It needn't after days, with another clock, or by an app that has
   * lost its records.
   */
  let arePurchasesTold = true;
  /** Whether two phones may have paid the same invoice at the same time, which no app can prevent. */
  let isPaidElsewhere = false;

  /** Lets time pass. The rider looks at the app every few seconds, which is enough. */
  async function wait(seconds: number) {
    for (let left = seconds; left > 0; left -= 5) {
      await pass(Math.min(left, 5) * 1000);
      phone.look();
      session.look();
      await visitBank();
    }
    await pass(0);
  }
  /**
   * Visits the page where the app has sent the rider to pay. Some riders forget it there, and some links back get
   * lost.
   */
  async function visitBank() {
    const address = phone.takePaymentPage();
    if (!address) return;
    phone.follow('background');
    await pass(luck() * 60_000);
    const outcome = oneOf(['success', 'success', 'pending', 'fail', ''], Math.floor(luck() * 5)) ?? '';
    const body = new URLSearchParams({ outcome });
    const answer = outcome && (await operator.app.request(address, { method: 'POST', body }));
    phone.follow('active');
    if (answer && luck() < 0.7) phone.app().handles.followLink(answer.headers.get('location') ?? '');
    await pass(0);
    // What the app had to say meanwhile is read on the return.
    phone.look();
  }
  async function lookElsewhere(seconds: number) {
    phone.follow('background');
    await wait(seconds);
    phone.follow('active');
  }

  /** Plays one step, and resolves to what the rider would say of it. */
  async function live(step: Step): Promise<string> {
    switch (step.do) {
      case 'press': {
        const chosen = choose(phone, step.wish, step.pick);
        if (!chosen) {
          await wait(5);
          return 'I look for something to press.';
        }
        totals.presses++;
        const actions = Array.from({ length: step.taps }, () => chosen.actions).flat();
        const from = moment();
        const heard = phone.said.length;
        phone.press(chosen.name, actions, step.fate);
        await wait(step.seconds);
        const told = phone.said.slice(heard).map(({ text }) => text);
        if (step.seconds >= PATIENCE && step.taps === 1)
          untold.push(...(await checkTold(phone, network, operator, from, told)));
        const taps = step.taps > 1 ? ', with two taps' : '';
        const line = `I ${chosen.name}${taps}${step.fate === 'fine' ? '.' : `: ${fates[step.fate]}.`}`;
        if (!step.again || (step.fate === 'fine' && !told.length)) return line;
        await wait(step.again);
        const next = await live({ ...step, taps: 1, fate: 'fine', seconds: PATIENCE, again: 0 });
        return `${line} ${step.again} seconds later: ${next}`;
      }
      case 'phone changes hands':
        for (const wish of ['sign out', 'sign in'] as const) {
          const chosen = choose(phone, wish, step.pick);
          if (chosen?.name === wish) phone.press(wish, chosen.actions);
          // The sign-in screen only opens after the splash screen.
          await wait(wish === 'sign out' ? 10 : 3);
        }
        return `I hand the phone to rider ${phone.rider() ?? '…, who comes no further than the sign-in'}.`;
      case 'app ends':
        phone.kill();
        phone.lose(step.loses);
        // What the phone hasn't kept, the app can't tell.
        for (const [id, since] of session.ridden) {
          if (step.loses || phone.wasFull() || moment() - since < WRITING) session.ridden.delete(id);
        }
        if (step.loses) arePurchasesTold = false;
        await pass(step.seconds * 1000);
        await phone.open();
        await wait(5);
        return `My phone ends the app. ${step.seconds} seconds later I open it again.${step.loses ? losses[step.loses] : ''}`;
      case 'phone sleeps': {
        phone.follow('background');
        // A rider who looks later may find nothing of what was under way.
        phone.overrule();
        if (step.seconds > 86_400) arePurchasesTold = false;
        const wake = network.fallAsleep();
        await sleepThrough(step.seconds * 1000);
        wake();
        phone.follow('active');
        await wait(5);
        return `My phone sleeps for ${step.seconds} seconds.`;
      }
      case 'phone is full':
        phone.fill(step.isOn);
        arePurchasesTold = false;
        return `My phone has ${step.isOn ? 'no' : 'enough'} space left.`;
      case 'fly':
        process.env.TZ = step.to;
        return `I fly to ${step.to}.`;
      case 'other phone': {
        const ask = askAs(operator, phone.rider());
        if (ask) await otherPhone[step.does](ask, step.pick);
        phone.overrule();
        isPaidElsewhere ||= step.does === 'pay what I owe';
        return `With my other phone I ${step.does}.`;
      }
      case 'operator': {
        const { control } = operator;
        operators[step.does](control, step.pick, control.rider(String(phone.rider())));
        phone.overrule();
        return `The operator ${step.does}.`;
      }
      case 'banks refuse':
        operator.control.setRules({ declinesCards: step.isOn });
        return `My bank ${step.isOn ? 'refuses' : 'accepts'} all payments.`;
      case 'banks confirm':
        operator.control.setRules({ bankConfirms: step.isOn, bankSeconds: step.seconds });
        return `My bank ${step.isOn ? `wants to hear of each payment, and takes ${step.seconds} seconds` : 'asks nothing'}.`;
      case 'locks':
        phone.setLockTrouble(step.trouble);
        return `The locks around me: ${step.trouble ?? 'all is well'}.`;
      case 'weather':
        network.setWeather(step);
        return `${step.seconds} seconds of trouble with ${step.share < 1 ? 'some' : 'all'} calls: ${fates[step.fate]}.`;
      case 'wait':
        await wait(step.seconds);
        return `I wait for ${step.seconds} seconds.`;
      case 'look elsewhere':
        await lookElsewhere(step.seconds);
        return `I look at another app for ${step.seconds} seconds.`;
      case 'tokens last':
        operator.control.setRules({ accessTokenSeconds: step.seconds });
        return `From now on my sign-in has to be renewed every ${step.seconds} seconds.`;
      case 'phone clock is off':
        setPhoneClock(step.seconds);
        arePurchasesTold = false;
        return `My phone's clock is ${Math.abs(step.seconds)} seconds ${step.seconds < 0 ? 'behind' : 'ahead'}.`;
    }
  }

  /** Waits until no purchase is open any more: while one is, the app looks whether the bank confirms after all. */
  async function waitForBanks() {
    const ends = Object.values(phone.state().openPurchases).map(({ until }) => until);
    const left = Math.max(0, ...ends.map((end) => (end - PhoneDate.now()) / 1000));
    await wait(Math.min(left, 3600) + LAST_LOOK);
  }

  /** Each start of the app looks anew for purchases that are still open, for as long as the operator gives banks. */
  async function waitForLooks() {
    if (Object.keys(phone.state().openPurchases).length) await wait(LAST_LOOK);
  }

  const rest = () => countAtRest(network, wait);
  async function findInBackground() {
    phone.follow('background');
    await wait(60);
    const calls = await rest();
    phone.follow('active');
    // What begins now would reach into the next story, so it gets time to end.
    await wait(20);
    return [...calls].map(([name, count]) => `${count} calls while the rider looks elsewhere: ${name}`);
  }

  async function calmDown() {
    network.setWeather(null);
    phone.setLockTrouble(null);
    phone.fill(false);
    phone.agree();
    await wait(CALM);
    const stale = await compare(phone, operator);
    // A problem that comes right when the rider returns from another app is a smaller matter. The first return
    // does less than the second.
    for (let turn = 0; turn < 2; turn++) {
      await lookElsewhere(5);
      await wait(20);
    }
    const lasting = await compare(phone, operator);
    await waitForBanks();
    const passing = stale.filter((problem) => !lasting.includes(problem));
    return [
      ...passing.map((problem) => `until I come back to the app: ${problem}`),
      ...lasting,
      ...(await openInTunnel(phone, network, operator, wait)),
      ...(await lookEverywhere(phone, operator)),
      ...(await endRides(phone, operator, wait)),
      ...(arePurchasesTold ? checkMoney(phone, network, operator, session.since()) : []),
      ...(await findSummaries(phone, network, operator, session.ridden)),
      ...session.findStored(),
      ...(await findLeftovers(
        phone,
        async () => {
          phone.kill();
          await phone.open();
          await wait(30);
        },
        waitForLooks,
        rest,
      )),
      ...(await findInBackground()),
    ];
  }

  const found = () => [
    ...session.problems,
    ...phone.wrongFailures,
    ...untold,
    ...checkCalls(network),
    ...findPaidAgain(network, phone),
    ...(isPaidElsewhere ? [] : findChargedTwice(phone, operator)),
    ...findStumbles(phone),
  ];
  const all: Step[] = [
    { do: 'press', wish: 'sign in', pick: 0, taps: 1, fate: 'fine', seconds: 5 },
    ...steps,
  ];
  await phone.open();
  // The sign-in screen only opens after the splash screen.
  await wait(10);
  for (const step of all) {
    if (found().length) break;
    const time = new Date().toISOString().slice(11, 19);
    const before = network.calls.length;
    const heard = phone.said.length;
    tell(`${time}  ${await live(step)}`);
    for (const { method, path, rider, status } of network.calls.slice(before)) {
      if (method !== 'GET') tell(`            ${method} ${path} as ${rider}: ${status ?? 'never arrived'}`);
    }
    for (const { text } of phone.said.slice(heard)) tell(`            The app says "${text}"`);
  }
  const problems = found().length ? found() : [...(await calmDown()), ...found()];
  phone.kill();

  totals.stories++;
  totals.calls += network.calls.length;
  totals.milliseconds += moment() - beginning;
  const trace = network.calls.map(({ press, method, path, rider, status }) =>
    [press?.number, method, path, rider, status].join(' '),
  );
  return { problems: [...new Set(problems)], trace };
}
