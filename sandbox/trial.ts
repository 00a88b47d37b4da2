/*
 * Gives tests an operator that runs in the same process and is asked without a network, through
 * `app.request`. `start` adds plain and signed calls and the sign-in, and `signedIn` builds on it
 * and sends the rider's token with each `ask`.
 */
import { createOperator } from './operator';
import { signatureOf } from './riders/signing';

export const fernwick = '7d0c7a52-3f0e-4d57-9c1c-2f6c0f2b8a11';
export const host = 'http://operator.test';
export const core = `${host}/core/${fernwick}/front`;
export const auth = `${host}/auth/api/${fernwick}`;
/** Starts a small operator for a test, with the calls that riders make. */
export function start() {
  const operator = createOperator({ vehicles: 40 });
  const { app, clock } = operator;
  const call = async (method: string, url: string, body?: unknown, token?: string) => {
    const headers = {
      'content-type': 'application/json',
      ...(token ? { authorization: `Bearer ${token}` } : {}),
    };
    const answer = await app.request(url, {
      method,
      headers,
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    const text = await answer.text();
    // An answer without a body would make `JSON.parse` throw, so it is read as text first.
    return { status: answer.status, headers: answer.headers, data: text ? JSON.parse(text) : '' };
  };
  // The timestamp is in whole seconds and goes into both the address and the signature, which must
  // agree. By default it follows the operator's clock, so a test that moves the clock signs for
  // the new time.
  const signed = (path: string, value: string, body: unknown, timestamp = Math.floor(clock.now() / 1000)) =>
    call('POST', `${core}${path}?timestamp=${timestamp}&signature=${signatureOf(timestamp, value)}`, body);
  const signIn = async (email = 'demo@fernwick.example') =>
    (await call('POST', `${auth}/sign-in-email`, { email, password: 'Fernwick-1' })).data;
  return { ...operator, call, signed, signIn };
}

/** Starts an operator with one rider signed in: `ask` gives the body of the answer. */
export async function signedIn(email?: string) {
  const operator = start();
  const { accessToken } = await operator.signIn(email);
  const ask = async (method: string, path: string, body?: unknown) =>
    (await operator.call(method, core + path, body, accessToken)).data;
  return { ...operator, accessToken, ask };
}
