/*
 * Holds the phone's and the browser's form of each facility to the same exported names. A folder
 * counts as soon as it has an `index.web` file, so a new one is tested without being listed here;
 * the browser's form is really loaded, the phone's only searched as text.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const facilities = readdirSync(__dirname).filter((name) =>
  ['index.web.ts', 'index.web.tsx'].some((file) => existsSync(join(__dirname, name, file))),
);

/** Names that a module's text exports. The phone's forms can't be loaded without a phone. */
function exportedNames(folder: string, file: string): string[] {
  const path = [`${file}.ts`, `${file}.tsx`].map((name) => join(folder, name)).find(existsSync);
  const text = readFileSync(path ?? '', 'utf8');
  const declared = [...text.matchAll(/^export (?:const|function|async function|class) (\w+)/gm)];
  // From `export { a, type B }` only `a` remains below: types have no key in a loaded module.
  const listed = [...text.matchAll(/^export \{([^}]*)\}/gm)].flatMap(([, names = '']) => names.split(','));
  // Followed into the named file by recursion. `export type * from` doesn't match, which keeps
  // types out.
  const whole = [...text.matchAll(/^export \* from '\.\/(\w[\w-]*)'/gm)];
  return [
    ...declared.map(([, name = '']) => name),
    ...listed.map((name) => name.trim()).filter((name) => name && !name.startsWith('type ')),
    ...whole.flatMap(([, source = '']) => exportedNames(folder, source)),
  ].sort();
}

test.each(facilities)(
  '%s offers the same on the phone and in the browser, and loads in a unit test',
  (name) => {
    const browser = Object.keys(require(join(__dirname, name, 'index.web'))).sort();
    // Two empty lists would be equal and prove nothing.
    expect(browser.length).toBeGreaterThan(0);
    expect(exportedNames(join(__dirname, name), 'index')).toEqual(browser);
  },
);
