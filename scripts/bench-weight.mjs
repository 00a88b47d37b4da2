/*
 * Exports the Android program twice into one temporary folder and prints what it weighs. The first
 * export is compiled and has a source map, from which the bytes are shared out among packages. The
 * second stays uncompiled and unminified, and goes to `play.mjs`, whose output ends the report.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { decode } from '@jridgewell/sourcemap-codec';
import './tools/end-with-parent.mjs';
import { operatorAddresses } from './tools/operator.mjs';
import { run } from './tools/processes.mjs';

const folder = mkdtempSync(join(tmpdir(), 'phone-weight-'));
// Exit handlers can't wait for promises, so the removal is synchronous. It also covers the
// `process.exit` after a failed export.
process.on('exit', () => rmSync(folder, { recursive: true, force: true }));

/** The program that Android phones get, in a form that the options choose. */
async function programOf(name, ...options) {
  const out = join(folder, name);
  const { code, output } = await run(
    'expo',
    ['export', '--platform', 'android', '--output-dir', out, ...options],
    { env: { ...operatorAddresses(), CI: '1' } },
  );
  if (code) {
    console.log(output);
    process.exit(1);
  }
  const programs = join(out, '_expo/static/js/android');
  // The pattern is tied to the end of the name, so that a `.hbc.map` beside the program isn't
  // taken for it.
  const [file] = readdirSync(programs).filter((one) => /\.(hbc|js)$/.test(one));
  return join(programs, file);
}

/** The package that a file belongs to; the app's own files are one. */
const packageOf = (source = '') =>
  /.*node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(source)?.[1] ??
  (/(^|\/)src\//.test(source) ? 'the app itself' : 'other');

const megabytes = (bytes) => `${(bytes / 1e6).toFixed(2)} MB`;

const compiled = await programOf('compiled', '--source-maps');
console.log(
  `Compiled program of a phone: ${megabytes(statSync(compiled).size)}. Its heaviest packages, without their texts:`,
);
const { sources, mappings } = JSON.parse(readFileSync(`${compiled}.map`, 'utf8'));
const weights = new Map();
for (const line of decode(mappings)) {
  // A segment reaches to the start of the next: starts 0, 40 and 100 give 40, 60 and, for the
  // last, 0. Segments without a source count as "other".
  line.forEach(([start, source], index) => {
    const name = packageOf(sources[source]);
    weights.set(name, (weights.get(name) ?? 0) + (line[index + 1]?.[0] ?? start) - start);
  });
}
for (const [name, bytes] of [...weights].sort(([, a], [, b]) => b - a).slice(0, 10)) {
  console.log(`  ${megabytes(bytes).padStart(8)}  ${name}`);
}

const text = await programOf('text', '--no-bytecode', '--no-minify');
const { output } = await run(process.execPath, [
  '--import=tsx',
  'scripts/phones/play.mjs',
  'android',
  text,
  '--count',
]);
console.log(output.trim());
