import { sha256Hex } from '#/platform/crypto';
import { now } from './clock';
import { Env } from './env';

const secret = Env.API_SIGNING_SECRET ?? '';

/** Whole seconds. */
export const generateTimestamp = () => Math.floor(now() / 1000);

/** Shows the backend that a request to write to this address or number comes from the app. */
export function generateSignatureHash(value: string) {
  const timestamp = generateTimestamp();
  return { signature: sha256Hex(`${secret}${timestamp}${value}${secret}`), timestamp };
}
