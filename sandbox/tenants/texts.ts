import { reply, type Subsystem } from '../engine/http';
import arabic from './texts/ar.json';
import german from './texts/de-AT.json';
import english from './texts/en.json';

type Table = Record<string, string>;

/**
 * The operator's own texts by language; they lie over the app's. Arabic also shows the app from right to
 * left.
 */
const tables: Record<string, Table> = { en: english, de: german, ar: arabic };

export const texts: Subsystem = {
  front(routes) {
    routes.get('/resources/messages', (c) => {
      const language = c.req.query('locale')?.split('-')[0] ?? '';
      const entries = Object.entries(tables[language] ?? {});
      return reply(
        c,
        Object.fromEntries(
          entries.map(([key, value]) => [key, { value: value.replace('Fernwick', c.var.tenant.name) }]),
        ),
      );
    });
  },
};
