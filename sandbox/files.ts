/*
 * Keeps uploaded files in memory and gives them back by id. Uploading and reading meet in one map,
 * found through the operator's `state` object, so the files last no longer than that object does.
 */
import { randomUUID } from 'node:crypto';
import { notFound, refuse, reply, riderOf, type Subsystem } from './http';
import { kept } from './kept';

const storedIn = kept((_state: object) => new Map<string, File>());

/** Only those who were told the id find the file. */
export const linkTo = (id: string) => `operator:/files/${id}`;

export const files: Subsystem = {
  front(routes) {
    routes.post('/files/', async (c) => {
      riderOf(c);
      const { multipart } = await c.req.parseBody();
      // A missing field or plain text under this name is no `File` and ends here, before an id is
      // made.
      if (!(multipart instanceof File))
        return refuse(400, 'F400', "We couldn't read this photo. Please try again.");
      const id = randomUUID();
      // The `File` keeps the media type that the sender gave; reading judges by that.
      storedIn(c.var.operator.state).set(id, multipart);
      const { name, type, size } = multipart;
      return reply(c, { id, name, mediaType: type, size, public: c.req.query('public') === 'true' });
    });
  },
  outside(routes) {
    routes.get('/files/:id', async (c) => {
      // `notFound` must throw, as the next lines need a file.
      const file = storedIn(c.var.operator.state).get(c.req.param('id')) ?? notFound('This file');
      // Whatever was sent here is shown as a picture, never run as a page.
      const type =
        file.type.startsWith('image/') && !file.type.includes('svg') ? file.type : 'application/octet-stream';
      return c.body(await file.arrayBuffer(), 200, {
        'content-type': type,
        'x-content-type-options': 'nosniff',
      });
    });
  },
};
