import { takesRequests } from '../bookings/bookings';
import { reply, type Subsystem } from '../engine/http';

export const settings: Subsystem = {
  front(routes) {
    routes.get('/settings', (c) => {
      const keys = c.req.query('keys')?.split(',') ?? [];
      const branchIds = c.req.query('branchIds')?.split(',').filter(Boolean).map(Number) ?? [];
      const { settings } = c.var.tenant;
      const known = keys.filter((key) => key in settings).map((key) => ({ key, value: settings[key] }));
      // "booking.shared" is the only setting that each station decides for itself.
      const ofStations = branchIds.map((id) => ({
        key: 'booking.shared',
        branchIds: [id],
        value: { request: { enabled: takesRequests(id) } },
      }));
      return reply(c, keys.includes('booking.shared') ? [...ofStations, ...known] : known);
    });
  },
};
