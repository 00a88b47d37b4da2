/*
 * Plays the checking of a rider's papers. The app asks for a run and gets an address; a post to
 * that address marks the papers as processing and sets a time for their approval. Settling the
 * rider after that time approves them, unless someone has decided earlier with a lever on the
 * control page. Both ways write the same state on the customer, and both remove the open review.
 */
import { randomUUID } from 'node:crypto';
import { MINUTE } from '../engine/clock';
import { bodyOf, done, notFound, originOf, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Lever } from '../engine/levers';
import { type Rider, ridersOf } from './riders';

interface Start {
  supportedTypes?: string[];
  documentVerificationType?: string;
}

/** What a provider or the operator's own people check. */
const checks = {
  licenseVerificationState: 'driving licence',
  idVerificationState: 'identity',
  manualVerificationState: 'photos of papers',
};
type Checked = keyof typeof checks;

/**
 * Ties the id of a run to its rider and papers, because the post that ends the run carries nothing
 * else to tell them by.
 */
const runs = kept((_state: object) => new Map<string, { rider: Rider; checked: Checked }>());
/**
 * For each kind of papers under review, the time from which it counts as approved.
 */
const reviews = kept((_rider: Rider): Partial<Record<Checked, number>> => ({}));

const REVIEW_TIME = MINUTE;

/** Approves papers that a provider has after a while, unless the control page decides before. */
function settleReviews(rider: Rider) {
  const open = reviews(rider);
  // Object.keys makes a list of its own, so deleting from open inside the loop skips nothing.
  for (const checked of Object.keys(open) as Checked[]) {
    if (rider.tenant.clock.now() < (open[checked] ?? 0)) continue;
    rider.customer[checked] = 'VERIFIED';
    delete open[checked];
  }
}

function leverOf(rider: Rider, checked: Checked): Lever {
  const { customer } = rider;
  const isByHand = checked === 'manualVerificationState';
  // Removing the open review matters: otherwise settleReviews would later turn a refusal into an
  // approval.
  const decide = (state: string) => () => {
    customer[checked] = state;
    delete reviews(rider)[checked];
    // After a refusal, the rider sends all photos anew.
    if (isByHand && state !== 'VERIFIED') customer.fileIds = [];
  };
  return {
    name: `${customer.email || customer.phone}: ${checks[checked]}`,
    now: String(customer[checked]),
    moves: {
      Approve: decide('VERIFIED'),
      Refuse: decide('REJECTED'),
      'Ask for new ones': decide(isByHand ? 'UNVERIFIED' : 'RETRY'),
    },
  };
}

/** Whether nothing of the rider is being checked, as with most. */
const isSettled = (state: unknown) => !state || state === 'VERIFIED' || state === 'UNVERIFIED';

export const verification: Subsystem = {
  settleRider: settleReviews,
  // Papers in states such as PROCESSING, REJECTED or RETRY get a lever; once approved, they drop
  // off the page.
  levers: (tenant) => ({
    Papers: ridersOf(tenant).flatMap((rider) =>
      (Object.keys(checks) as Checked[])
        .filter((checked) => !isSettled(rider.customer[checked]))
        .map((checked) => leverOf(rider, checked)),
    ),
  }),
  front(routes) {
    routes.post('/verification/init', async (c) => {
      const rider = riderOf(c);
      const { supportedTypes = [], documentVerificationType } = await bodyOf<Start>(c);
      // Only licences can go to Veriff, and only if the operator's rule says so; a given
      // documentVerificationType means an identity check, which prefers Onfido.
      const usual =
        c.var.tenant.rules.licencesByVeriff && !documentVerificationType ? 'VERIFF_SDK' : 'ONFIDO_SDK';
      // An app without the usual provider gets the first one it names. An empty list gives
      // undefined and ends in the refusal below.
      const type = supportedTypes.includes(usual) ? usual : supportedTypes[0];
      if (type !== 'ONFIDO_SDK' && type !== 'VERIFF_SDK') {
        return refuse(400, 'VF400', 'Please update the app to have your papers checked.');
      }
      const run = randomUUID();
      const checked = documentVerificationType ? 'idVerificationState' : 'licenseVerificationState';
      runs(c.var.state).set(run, { rider, checked });
      // The stand-ins for the providers post to this address when the rider has finished.
      const address = `${originOf(c)}/services/identity-check/${run}`;
      const data =
        type === 'ONFIDO_SDK' ? { sdkToken: address, workflowRunId: run } : { url: address, token: address };
      return reply(c, { type, data });
    });
  },
  outside(routes) {
    routes.post('/services/identity-check/:run', (c) => {
      const run = c.req.param('run');
      const { rider, checked } = runs(c.var.state).get(run) ?? notFound('This check');
      rider.customer[checked] = 'PROCESSING';
      // A post at 10:00:00 leads to approval at the first settling from 10:01:00 on.
      reviews(rider)[checked] = rider.tenant.clock.now() + REVIEW_TIME;
      return done(c);
    });
  },
};
