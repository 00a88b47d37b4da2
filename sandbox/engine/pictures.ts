import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { folder } from '../tenants';
import type { Subsystem } from './http';

const folders = [join(__dirname, '../../tenants', folder, 'pictures'), join(__dirname, '../pictures')];

/** Serves map pins and pictures of vehicles, which operators keep on their asset server. */
export const pictures: Subsystem = {
  outside(routes) {
    // Only names made of plain words lead to a file.
    routes.get('/pictures/:path{([\\w-]+/)+[\\w-]+\\.png}', (c) => {
      const file = folders.map((one) => join(one, c.req.param('path'))).find((one) => existsSync(one));
      const headers = { 'content-type': 'image/png', 'cache-control': 'max-age=3600' };
      return file ? c.body(readFileSync(file), 200, headers) : c.notFound();
    });
  },
};

export const picture = (name: string) => `operator:/pictures/${name}.png`;
