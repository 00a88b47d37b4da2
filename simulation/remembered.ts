import type { Step } from './steps';

/** Coincidences that have done harm. Chance brings them about too rarely, so every run of the tests begins with them. */
const press = (
  wish: Extract<Step, { do: 'press' }>['wish'],
  more: Partial<Extract<Step, { do: 'press' }>> = {},
): Step => ({ do: 'press', wish, pick: 0, taps: 1, fate: 'fine', seconds: 5, ...more });
const wait = (seconds: number): Step => ({ do: 'wait', seconds });
/** Seconds. */
const DAY = 86_400;
const handover: Step = { do: 'phone changes hands', pick: 2 };

export const remembered: Step[][] = [
  // The rider changes before the answer: the change would be written into the next rider's account.
  [wait(10), press('move to another street', { fate: 'run out', seconds: 1 }), handover, wait(40)],
  // The app ends when the old sign-in is spent and the new one has not arrived.
  [
    wait(100),
    { do: 'weather', fate: 'very slow', share: 1, seconds: 60 },
    press('look into my wallet'),
    wait(120),
  ],
  // The app ends before the new sign-in has arrived.
  [
    wait(100),
    { do: 'weather', fate: 'very slow', share: 1, seconds: 60 },
    wait(30),
    { do: 'app ends', seconds: 20 },
    wait(30),
  ],
  // The rider changes while the app looks what became of their last try: the next one would have the vehicle.
  [
    wait(10),
    press('confirm a booking', { fate: 'broken', seconds: 40 }),
    { do: 'weather', fate: 'slow', share: 1, seconds: 1 },
    press('confirm a booking', { seconds: 1 }),
    handover,
    wait(40),
  ],
  // Another phone begins a ride, which costs money as well.
  [wait(10), { do: 'other phone', does: 'take a vehicle', pick: 3 }, wait(30)],
  // The answer to a purchase gets lost: what is paid isn't offered again.
  [wait(10), press('buy credit', { fate: 'lost after', seconds: 40 })],
  // An impatient rider presses twice: they pay once, and hear of no failure.
  [
    wait(10),
    press('add a card', { taps: 2 }),
    press('hold a vehicle'),
    press('hold it longer', { taps: 2 }),
    press('book a car', { taps: 2, seconds: 40 }),
    press('cancel a trip', { taps: 2 }),
  ],
  // The lock answers when its rider has gone.
  [
    wait(10),
    press('take a vehicle'),
    { do: 'locks', trouble: 'silent' },
    press('park', { seconds: 0 }),
    handover,
    wait(60),
  ],
  // The app ends while it pays: opened again, it knows of the purchase.
  [
    wait(10),
    press('look into my wallet', { seconds: 0 }),
    press('buy credit', { fate: 'slow', seconds: 1 }),
    { do: 'app ends', seconds: 20 },
    wait(30),
  ],
  // The bank's page gets lost on the way: nobody has paid yet.
  [
    wait(10),
    { do: 'banks confirm', isOn: true, seconds: 5 },
    press('buy credit', { fate: 'empty', seconds: 40 }),
  ],
  // The list of what the rider has is empty by mistake: what comes back isn't new.
  [
    wait(10),
    press('buy credit'),
    { do: 'weather', fate: 'empty', share: 1, seconds: 1 },
    press('buy credit', { fate: 'lost before', seconds: 40 }),
  ],
  // The phone's clock jumps ahead: the operator would still renew the sign-in.
  [wait(10), { do: 'phone clock is off', seconds: 40 * DAY }, wait(150)],
  // It is set back while a purchase is open: the app doesn't ask for the purchase all day.
  [
    wait(10),
    press('buy credit', { fate: 'lost before', seconds: 40 }),
    { do: 'phone clock is off', seconds: -DAY },
  ],
  // The sign-in runs out on the way, and its renewal takes too long: the purchase was never taken.
  [
    wait(10),
    press('buy credit', { fate: 'run out', seconds: 1 }),
    { do: 'weather', fate: 'very slow', share: 1, seconds: 60 },
    wait(60),
  ],
  // The operator has ended the hold before its rider gives it back: a call that fails then is no bad news.
  [
    wait(10),
    press('hold a vehicle'),
    { do: 'operator', does: 'ends all that I have', pick: 0 },
    press('give it back', { fate: 'broken', seconds: 40 }),
  ],
  // Charging takes longer than the app waits, and the rider presses again: they pay for each invoice once.
  [
    { do: 'phone changes hands', pick: 4 },
    press('look into my wallet'),
    press('pay what I owe', { seconds: 40, again: 5 }),
  ],
  // The same with a hold, whose new end the map shows by then.
  [wait(10), press('hold a vehicle'), press('hold it longer', { fate: 'late', seconds: 40, again: 30 })],
  // A change of membership is taken back when the app has given up. Who cancels then has cancelled.
  [
    { do: 'phone changes hands', pick: 5 },
    press('plan another membership', { pick: 1, seconds: 40 }),
    press('keep my membership as it is', { fate: 'late', seconds: 90 }),
    press('cancel my membership', { seconds: 40 }),
  ],
  // Two wishes fail one after the other: the rider reads of each, in the same words.
  [
    wait(10),
    press('register my company', { fate: 'run out', seconds: 0 }),
    press('redeem a code', { fate: 'lost before', seconds: 40 }),
  ],
];
