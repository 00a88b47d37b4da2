import { reply, type Subsystem } from '../engine/http';
import arabic from './texts/ar.json';
import german from './texts/de-AT.json';
import english from './texts/en.json';

/** The local operators' texts by language; they lie over the app's. Arabic also shows the app from right to left. */
const tables: Record<string, Record<string, string>> = { de: german, ar: arabic };

export const texts: Subsystem = {
  front(routes) {
    routes.get('/resources/messages', (c) => {
      const { name, texts = {} } = c.var.tenant;
      const language = c.req.query('locale')?.split(/[-_]/)[0] ?? '';
      // Some texts are the operator's own, and the app has none in their place: whatever the language lacks is English.
      const told = { ...english, ...texts.en, ...tables[language], ...texts[language] };
      return reply(
        c,
        Object.fromEntries(
          Object.entries(told).map(([key, value]) => [key, { value: value.replaceAll('Fernwick', name) }]),
        ),
      );
    });
  },
};
