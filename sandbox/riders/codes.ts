/*
 * Sends sign-in codes and checks them, keeping one live code for each phone number or address of a
 * tenant. sendCode files the code and puts the message into the tenant's outbox; useCode must be
 * given the same spelling, and removes the code once it matches.
 */
import { randomInt } from 'node:crypto';
import { iso } from '../engine/clock';
import { refuse } from '../engine/http';
import { kept } from '../engine/kept';
import type { Tenant } from '../tenants/tenant';
import type { Message } from './outbox';

interface SentCode {
  code: string;
  sentAt: number;
  triesLeft: number;
}

const sentCodes = kept((_tenant: Tenant) => new Map<string, SentCode>());

export function send(tenant: Tenant, message: Omit<Message, 'at' | 'tenant'>) {
  tenant.outbox.unshift({ at: iso(tenant.clock.now()), tenant: tenant.name, ...message });
}

/** Sends a sign-in code, or refuses while the last one is still on its way. */
export function sendCode(tenant: Tenant, kind: Message['kind'], to: string, busyErrorCode: string) {
  const now = tenant.clock.now();
  const last = sentCodes(tenant).get(to);
  if (last && now - last.sentAt < tenant.rules.codePauseSeconds * 1000) {
    refuse(
      409,
      busyErrorCode,
      'We have just sent you a code. Please wait a minute before you ask for another one.',
    );
  }
  // The draw runs from 0 to 9999, so 42 becomes "0042". The code stays text because useCode
  // compares it strictly: the number 42 would never match.
  const code = String(randomInt(10_000)).padStart(4, '0');
  sentCodes(tenant).set(to, { code, sentAt: now, triesLeft: 5 });
  send(tenant, {
    kind,
    to,
    subject: `Your ${tenant.name} code`,
    text: `${code} is your code for ${tenant.name}. Don't share it with anyone.`,
    code,
  });
}

/** Checks a code, which is good once, for a while, and not after five wrong guesses. */
export function useCode(tenant: Tenant, to: string, code: unknown) {
  const sent = sentCodes(tenant).get(to);
  const fresh = sent && tenant.clock.now() - sent.sentAt < tenant.rules.codeSeconds * 1000;
  // Each wrong guess takes one from the five tries. At 0 even the right code is refused, until
  // sendCode replaces the entry.
  if (!fresh || sent.triesLeft === 0) {
    return refuse(401, 'AUTH205', 'This code is no longer valid. Please ask for a new one.');
  }
  if (sent.code !== code) {
    sent.triesLeft -= 1;
    return refuse(401, 'AUTH204', "That code isn't right. Please check it and try again.");
  }
  sentCodes(tenant).delete(to);
}
