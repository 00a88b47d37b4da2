import { openDialog } from '../browser/dialog';
import { hasPage } from '../browser/page';
import type { IdentityCheckOutcome, IdentityChecks } from './types';

export type * from './types';

/** The local operator puts an address in the token's place, and hears there that the papers were sent in. */
async function sendPapers(address: string): Promise<IdentityCheckOutcome> {
  const { ok, status } = await fetch(address, { method: 'POST' });
  if (!ok) throw new Error(`The papers were answered with ${status}`);
  return 'completed';
}

const check = async (address: string): Promise<IdentityCheckOutcome> => {
  if (!hasPage) return 'completed';
  return new Promise((resolve, reject) => {
    openDialog({
      role: 'dialog',
      title: 'Identity check',
      message: 'A stand-in for the provider, which takes photos of the rider and of an ID card.',
      buttons: [
        { text: 'Leave', style: 'cancel', press: () => resolve('left') },
        { text: 'Fail', style: 'destructive', press: () => reject(new Error('The check broke off')) },
        { text: 'Complete', press: () => sendPapers(address).then(resolve, reject) },
      ],
    });
  });
};

export const identityChecks: IdentityChecks = {
  onfido: ({ sdkToken }) => check(sdkToken),
  veriff: ({ sessionUrl, sessionToken }) => check(sessionUrl ?? sessionToken ?? ''),
};
