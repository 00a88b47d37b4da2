import { reply, type Subsystem } from './http';
import arabic from './texts/ar.json';
import german from './texts/de-AT.json';

type Table = Record<string, string>;

/** By language; Arabic also shows the app from right to left. */
const tables: Record<string, Table> = { de: german, ar: arabic };

export const texts: Subsystem = {
  front(routes) {
    routes.get('/resources/messages', (c) => {
      const language = c.req.query('locale')?.split('-')[0] ?? '';
      const entries = Object.entries(tables[language] ?? {});
      return reply(c, Object.fromEntries(entries.map(([key, value]) => [key, { value }])));
    });
  },
};
