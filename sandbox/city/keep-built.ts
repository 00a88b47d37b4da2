import { createHash } from 'node:crypto';
import { mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { deserialize, serialize } from 'node:v8';

const shelf = join(__dirname, '../../.local/city');

let edition: string | undefined;

/**
 * The folder for what is built from the present files of this room. When one of them changes, it is another,
 * and older ones are deleted.
 */
function folder() {
  if (edition) return edition;
  const files = readdirSync(__dirname).filter((name) => /(?<!test)\.ts$/.test(name));
  const hash = createHash('sha1');
  for (const name of files) hash.update(readFileSync(join(__dirname, name)));
  const own = hash.digest('hex').slice(0, 12);
  edition = join(shelf, own);
  mkdirSync(edition, { recursive: true });
  for (const name of readdirSync(shelf))
    if (name !== own) rmSync(join(shelf, name), { recursive: true, force: true });
  return edition;
}

/**
 * Reads what an earlier start has built, or builds it. The town is always the same, but takes seconds to
 * build, in which its operator answers nobody and riders look at an empty map.
 */
export function keepBuilt<Result>(name: string, build: () => Result): Result {
  const path = join(folder(), name);
  // The finished file is moved into its place: several starts may get here at once, and none may read a
  // half-written one.
  try {
    return deserialize(readFileSync(path));
  } catch {
    const result = build();
    const draft = `${path}.${process.pid}`;
    writeFileSync(draft, serialize(result));
    renameSync(draft, path);
    return result;
  }
}
