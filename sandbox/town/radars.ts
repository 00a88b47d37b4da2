import type { GeoPoint, Radar } from '../../src/foundation/records';
import { DAY, iso } from '../engine/clock';
import { bodyOf, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Rider } from '../riders/riders';
import { streetAt } from './ground';

interface Wish {
  startTime: string;
  position: GeoPoint;
  radius: number;
}

/** One radar at a time. It ends a day after it began. */
const held = kept((_rider: Rider): { radar: Radar | null; count: number } => ({ radar: null, count: 0 }));

function radarOf(rider: Rider): Radar | null {
  const { radar } = held(rider);
  return radar && Date.parse(radar.endTime ?? '') > rider.tenant.clock.now() ? radar : null;
}

const endOf = (startTime: string) => {
  const start = Date.parse(startTime);
  return Number.isNaN(start) ? refuse(400, 'RR100.2', 'Please choose a time.') : iso(start + DAY);
};

const checkRadius = (radius: number) =>
  radius >= 1 && radius <= 1000
    ? radius
    : refuse(400, 'RR100.2', 'Please choose a radius of up to one kilometre.');

const gone = (code: string) => refuse(404, code, 'This radar has already ended.');

export const radars: Subsystem = {
  front(routes) {
    routes.get('/radars', (c) => {
      const radar = radarOf(riderOf(c));
      return reply(c, radar ? [radar] : []);
    });

    routes.post('/radars', async (c) => {
      const rider = riderOf(c);
      const { startTime, position, radius } = await bodyOf<Wish>(c);
      const mine = held(rider);
      const endTime = endOf(startTime);
      const id = rider.id * 100 + ++mine.count;
      const address = streetAt(position.coordinates);
      mine.radar = {
        id,
        startTime,
        endTime,
        position,
        radius: checkRadius(radius),
        address,
        status: 'ACTIVE',
      };
      return reply(c, mine.radar);
    });

    routes.patch('/radars/:id', async (c) => {
      const radar = radarOf(riderOf(c));
      if (radar?.id !== Number(c.req.param('id'))) return gone('RR100.3');
      const { startTime = radar.startTime, radius = radar.radius } = await bodyOf<Partial<Wish>>(c);
      return reply(
        c,
        Object.assign(radar, { startTime, endTime: endOf(startTime), radius: checkRadius(radius) }),
      );
    });

    routes.delete('/radars/:id', (c) => {
      const rider = riderOf(c);
      const radar = radarOf(rider);
      if (radar?.id !== Number(c.req.param('id'))) return gone('RR100.4');
      held(rider).radar = null;
      return reply(c, radar);
    });
  },
};
