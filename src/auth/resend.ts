import { useEffect, useState } from 'react';
import { now } from '#/foundation/dates/clock';
import { notes } from '#/foundation/notes';

export const MAX_RESENDS = 3;
const MINUTE = 60_000;
const PAUSE_SECONDS = 120;

interface Resends {
  count: number;
  /** Time of the last resend; null when there was none. */
  lastAt: number | null;
}

/** The number of resends that still count. They are forgotten once more than 60 whole minutes have passed. */
export const countResends = ({ count, lastAt }: Resends, at: number) =>
  lastAt !== null && Math.floor((at - lastAt) / MINUTE) > 60 ? 0 : count;

/**
 * Reads the resends to a phone number or an e-mail address. Each has its own count, which outlives the app.
 */
async function readResends(address: string): Promise<Resends> {
  const [count, lastAt] = await Promise.all([
    notes.read(`resend${address}`),
    notes.read(`lastResend${address}`),
  ]);
  return { count: Number(count) || 0, lastAt: Date.parse(lastAt ?? '') || null };
}

const keepResends = (address: string, count: number, at: number) =>
  Promise.all([
    notes.write(`resend${address}`, String(count)),
    notes.write(`lastResend${address}`, new Date(at).toISOString()),
  ]);

/** Forgets the resends to an address after the sign-in: it doesn't stay on the phone. */
export const forgetResends = (address: string) =>
  Promise.all([`resend${address}`, `lastResend${address}`].map(notes.forget));

/** Lets the rider ask for another code: three times within the hour, with two minutes between. */
export function useResend(address: string, send: () => Promise<boolean>) {
  const [state, setState] = useState<'free' | 'waiting' | 'overdone'>('free');
  const [freeAt, setFreeAt] = useState(0);
  const [time, setTime] = useState(0);

  useEffect(() => {
    if (!freeAt) return;
    // Reading the clock keeps the count right while the rider looks for the message in another app.
    const timer = setInterval(() => {
      setTime(now());
      if (now() < freeAt) return;
      setFreeAt(0);
      setState('free');
    }, 1000);
    return () => clearInterval(timer);
  }, [freeAt]);

  const resend = async () => {
    if (state !== 'free') return;
    setState('waiting');
    const at = now();
    const count = countResends(await readResends(address), at);
    if (count >= MAX_RESENDS) return setState('overdone');
    // The attempt counts only when a code was sent: the operator has a pause of its own, and may refuse.
    if (!(await send())) return setState('free');
    setTime(at);
    setFreeAt(at + PAUSE_SECONDS * 1000);
    await keepResends(address, count + 1, at);
  };

  return { state, resend, secondsLeft: freeAt ? Math.ceil((freeAt - time) / 1000) : 0 };
}
