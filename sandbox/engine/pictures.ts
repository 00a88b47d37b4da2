import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Subsystem } from './http';

/** Serves map pins and pictures of vehicles, which operators keep on their asset server. */
export const pictures: Subsystem = {
  outside(routes) {
    // Only names made of plain words lead to a file.
    routes.get('/pictures/:path{([\\w-]+/)+[\\w-]+\\.png}', (c) => {
      const file = join(__dirname, '..', 'pictures', c.req.param('path'));
      const headers = { 'content-type': 'image/png', 'cache-control': 'max-age=3600' };
      try {
        return c.body(readFileSync(file), 200, headers);
      } catch {
        return c.notFound();
      }
    });
  },
};

export const picture = (name: string) => `operator:/pictures/${name}.png`;
