import { createHash } from 'node:crypto';
import { type Call, refuse } from '../engine/http';
import { secrets } from '../secrets';

const FRESH_SECONDS = 5 * 60;

export const signatureOf = (timestamp: number | string, value: string) =>
  createHash('sha256')
    .update(`${secrets.apiSigning}${timestamp}${value}${secrets.apiSigning}`, 'utf8')
    .digest('hex');

/**
 * Refuses calls without a valid signature. Those that create an account or send something to an address only
 * pass when an app of ours made them.
 */
export function checkSignature(c: Call, value: string) {
  const { timestamp = '', signature = '' } = c.req.query();
  const age = Math.abs(c.var.tenant.clock.now() / 1000 - Number(timestamp));
  if (!/^\d+$/.test(timestamp) || age > FRESH_SECONDS) {
    refuse(
      403,
      'SIG002',
      "Your phone's clock seems to be wrong. Please check it and try again.",
      'Stale timestamp',
    );
  }
  if (signature !== signatureOf(timestamp, value)) {
    refuse(403, 'SIG001', 'Something went wrong. Please update the app and try again.', 'Wrong signature');
  }
}
