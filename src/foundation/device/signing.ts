import { sha256Hex } from '#/platform/crypto';
import { now } from '../dates/clock';
import { Env } from './env';

const secret = Env.API_SIGNING_SECRET ?? '';

/** The present time in whole seconds since 1970. */
export const generateTimestamp = () => Math.floor(now() / 1000);

/** Signs an address or number, so that the backend sees that a request to write to it comes from the app. */
export function generateSignatureHash(value: string) {
  const timestamp = generateTimestamp();
  return { signature: sha256Hex(`${secret}${timestamp}${value}${secret}`), timestamp };
}
