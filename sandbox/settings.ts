/*
 * Answers with those of the asked-for settings that the tenant has; unknown keys are left out
 * without an error.
 */
import { reply, type Subsystem } from './http';

export const settings: Subsystem = {
  front(routes) {
    routes.get('/settings', (c) => {
      const keys = c.req.query('keys')?.split(',') ?? [];
      const { settings } = c.var.tenant;
      return reply(
        c,
        keys.filter((key) => key in settings).map((key) => ({ key, value: settings[key] })),
      );
    });
  },
};
