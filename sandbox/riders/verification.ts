import { randomUUID } from 'node:crypto';
import { SECOND } from '../engine/clock';
import { bodyOf, done, notFound, originOf, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Rider } from './riders';

interface Start {
  supportedTypes?: string[];
  documentVerificationType?: string;
}

type Checked = 'licenseVerificationState' | 'idVerificationState';

const runs = kept((_state: object) => new Map<string, { rider: Rider; checked: Checked }>());
const reviews = kept((_rider: Rider): Partial<Record<Checked, number>> => ({}));

const REVIEW_TIME = 20 * SECOND;

/** Papers that were sent in are looked at, and found good, after a while. */
function settleReviews(rider: Rider) {
  const open = reviews(rider);
  for (const checked of Object.keys(open) as Checked[]) {
    if (rider.tenant.clock.now() < (open[checked] ?? 0)) continue;
    rider.customer[checked] = 'VERIFIED';
    delete open[checked];
  }
}

export const verification: Subsystem = {
  settleRider: settleReviews,
  front(routes) {
    routes.post('/verification/init', async (c) => {
      const rider = riderOf(c);
      const { supportedTypes = [], documentVerificationType } = await bodyOf<Start>(c);
      const type = supportedTypes.includes('ONFIDO_SDK') ? 'ONFIDO_SDK' : supportedTypes[0];
      if (type !== 'ONFIDO_SDK' && type !== 'VERIFF_SDK') {
        return refuse(400, 'VF400', 'Please update the app to have your papers checked.');
      }
      const run = randomUUID();
      const checked = documentVerificationType ? 'idVerificationState' : 'licenseVerificationState';
      runs(c.var.operator.state).set(run, { rider, checked });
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
      const { rider, checked } = runs(c.var.operator.state).get(run) ?? notFound('This check');
      rider.customer[checked] = 'PROCESSING';
      reviews(rider)[checked] = rider.tenant.clock.now() + REVIEW_TIME;
      return done(c);
    });
  },
};
