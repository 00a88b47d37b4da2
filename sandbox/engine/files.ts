import { randomUUID } from 'node:crypto';
import { type Call, notFound, refuse, reply, riderOf, type Subsystem } from './http';
import { kept } from './kept';

const storedIn = kept((_state: object) => new Map<string, { file: File; isPublic: boolean }>());

export function keepFile(state: object, file: File, isPublic = false) {
  const id = randomUUID();
  storedIn(state).set(id, { file, isPublic });
  return id;
}

/** Refuses files that haven't arrived: a report or a ride can only name those that have. */
export function checkFiles(c: Call, ids: unknown[]) {
  const stored = storedIn(c.var.state);
  if (!ids.every((id) => stored.has(String(id)))) {
    refuse(400, 'F404', "Your photo hasn't arrived. Please take it again.", 'Unknown file');
  }
}

/** The link to a file. Only those who were told its id find it. */
export const linkTo = (id: string) => `operator:/files/${id}`;

export const files: Subsystem = {
  front(routes) {
    routes.post('/files/', async (c) => {
      riderOf(c);
      const { multipart } = await c.req.parseBody();
      if (!(multipart instanceof File))
        return refuse(400, 'F400', "We couldn't read this photo. Please try again.");
      const isPublic = c.req.query('public') === 'true';
      const id = keepFile(c.var.state, multipart, isPublic);
      const { name, type, size } = multipart;
      return reply(c, { id, name, mediaType: type, size, public: isPublic });
    });
  },
  outside(routes) {
    routes.get('/files/:id', async (c) => {
      const stored = storedIn(c.var.state).get(c.req.param('id'));
      // Private files are never served: licences and identity papers are for the operator's eyes only.
      const { file } = stored?.isPublic ? stored : notFound('This file');
      // A file is served as a picture or as plain data, never as a page that could run something.
      const type =
        file.type.startsWith('image/') && !file.type.includes('svg') ? file.type : 'application/octet-stream';
      return c.body(await file.arrayBuffer(), 200, {
        'content-type': type,
        'x-content-type-options': 'nosniff',
      });
    });
  },
};
