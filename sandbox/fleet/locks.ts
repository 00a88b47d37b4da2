import { createHash } from 'node:crypto';
import type { Vehicle } from '../../src/foundation/records';
import { bookingsBy } from '../bookings/bookings';
import { HOUR, iso } from '../engine/clock';
import { bodyOf, done, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import type { Rider } from '../riders/riders';
import { currentRides } from '../rides/rides';
import { busyVehicles, findVehicle } from './vehicles';

const families: Record<number, string> = { 7: 'ILOCKIT', 8: 'SEGWAY_QUECLINK', 9: 'INVERS' };

const hash = (text: string) => createHash('sha256').update(text).digest();

/**
 * The keys of a lock. They follow from its name, so that a lock played by a browser knows its own: each is
 * the SHA-256 of the name and a word. A real lock would have learned them in the workshop.
 */
function lockParameters(
  deviceType: string,
  deviceName: string,
  use: 'ride' | 'rental',
): Record<string, string> {
  const bytes = (word: string) => hash(`${deviceName} ${word}`);
  if (deviceType === 'ILOCKIT') {
    return {
      key: bytes('key').subarray(0, 16).toString('hex'),
      seed: bytes('seed').subarray(0, 16).toString('hex'),
    };
  }
  if (deviceType === 'SEGWAY_QUECLINK') return { key: bytes('key').toString('hex').slice(0, 8) };
  return {
    token: Buffer.concat([bytes(`${use} token`), bytes(`${use} more`)]).toString('base64'),
    sessionKey: bytes(`${use} session`).subarray(0, 20).toString('base64'),
  };
}

/** Whether the rider has the vehicle, or it was brought for them. */
const isFor = (rider: Rider, vehicle: Vehicle) =>
  [...currentRides(rider), ...bookingsBy(rider)].some((one) => one.vehicle === vehicle);

export const locks: Subsystem = {
  front(routes) {
    // A vehicle blinks for a rider who looks for it, but not while somebody else rides it.
    routes.post('/vehicles/:id/locate', (c) => {
      const [rider, vehicle] = [riderOf(c), findVehicle(c.var.tenant, Number(c.req.param('id')))];
      if (busyVehicles(c.var.tenant).has(vehicle.id) && !isFor(rider, vehicle)) {
        refuse(409, 'R201', 'Somebody else was faster. Please choose another vehicle.');
      }
      return done(c);
    });

    routes.post('/vehicles/:id/bluetooth/generate-tokens', async (c) => {
      await bodyOf(c);
      const vehicle = findVehicle(c.var.tenant, Number(c.req.param('id')));
      if (!isFor(riderOf(c), vehicle)) {
        return refuse(403, 'BT403', 'Please reserve this vehicle first.');
      }
      const deviceType =
        families[vehicle.categoryId] ?? refuse(404, 'BT404', "This vehicle's lock has no Bluetooth.");
      const deviceName = `${deviceType}-${vehicle.code}`;
      const now = c.var.tenant.clock.now();
      const token = (bluetoothKeyId: number, use: 'ride' | 'rental') => ({
        deviceType,
        bluetoothKeyId,
        validFrom: iso(now),
        validTo: iso(now + 12 * HOUR),
        parameters: { deviceName, ...lockParameters(deviceType, deviceName, use) },
      });
      return reply(c, {
        parkDriveToken: token(vehicle.id * 2, 'ride'),
        startEndToken: token(vehicle.id * 2 + 1, 'rental'),
      });
    });
  },
};
