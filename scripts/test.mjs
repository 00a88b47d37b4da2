import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import './tools/end-with-parent.mjs';
import { serviceKeys } from './phones/keys.mjs';
import { findBrowser } from './tools/browser.mjs';
import { installPackages } from './tools/install.mjs';
import { operatorAddresses } from './tools/operator.mjs';
import { fromRoot, run } from './tools/processes.mjs';

/**
 * `npm test -- types lint` runs those steps alone. After `journeys`, the beginning of a file's name plays that file,
 * any other word the journeys that have it in their names. `--bundled .local/web` plays what was bundled there before,
 * and bundles it there if nothing was.
 */
const { values, positionals: words } = parseArgs({
  options: { bundled: { type: 'string' } },
  allowPositionals: true,
});

// Every step plays Fernwick, whichever operator's app is built in this terminal.
delete process.env.TENANT_FOLDER;

await installPackages();
const folder = mkdtempSync(join(tmpdir(), 'rider-app-'));
process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
const inFolder = (name) => join(folder, name);
const webFolder = resolve(values.bundled ?? inFolder('web'));

const total = { passed: 0, failed: 0 };
const failures = [];

/** Runs a step and counts it. A step counts as one, unless it says how many parts of it passed and failed. */
async function step(name, work) {
  const began = Date.now();
  const { code, output, passed = code ? 0 : 1, failed = code ? 1 : 0 } = await work();
  const seconds = ((Date.now() - began) / 1000).toFixed(1);
  total.passed += passed;
  total.failed += failed;
  if (failed) failures.push({ name, output });
  const parts = passed + failed > 1 ? `${passed} passed, ${failed} failed  ` : '';
  console.log(`${failed ? '✗' : '✓'} ${name.padEnd(16)} ${parts}${seconds} s`);
  return failed === 0;
}

async function unitTests() {
  const report = inFolder('unit-tests.json');
  const result = await run('jest', ['--json', `--outputFile=${report}`, '--silent', '--maxWorkers=60%']);
  try {
    const { testResults, numPassedTests, numFailedTests } = JSON.parse(readFileSync(report, 'utf8'));
    const broken = testResults.filter(({ status }) => status === 'failed');
    // A file that doesn't even load has no failed test of its own.
    const unread = broken.filter(
      ({ assertionResults }) => !assertionResults.some((one) => one.status === 'failed'),
    );
    return {
      passed: numPassedTests,
      failed: numFailedTests + unread.length,
      output: broken.map(({ name, message }) => `${name}\n${message}`).join('\n'),
    };
  } catch {
    return { ...result, code: 1 };
  }
}

const outputOf = (platform) => (platform === 'web' ? webFolder : inFolder(platform));
/** Only Android's program has the keys of outside services; the iPhone's must do without. */
const keysOf = (platform) => (platform === 'android' ? serviceKeys : {});
const bundle =
  (platform, ...options) =>
  () =>
    run(
      'expo',
      [
        'export',
        '--platform',
        platform,
        '--output-dir',
        outputOf(platform),
        '--max-workers',
        '4',
        ...options,
      ],
      { env: { ...operatorAddresses(), ...keysOf(platform), E2E_TEST_RUN: 'true', CI: '1' } },
    );

/**
 * Bundles the phone's program as text, which Node runs as well, and then plays the app on a phone without glass.
 */
async function playPhone(platform, name) {
  if (!(await step(`${name} bundle`, bundle(platform, '--no-bytecode', '--no-minify')))) return;
  const programs = join(inFolder(platform), '_expo/static/js', platform);
  const [program] = readdirSync(programs).filter((file) => file.endsWith('.js'));
  await step(`${name} phone`, () =>
    run(process.execPath, ['--import=tsx', 'scripts/phones/play.mjs', platform, join(programs, program)]),
  );
}

async function playJourneys() {
  const browser = await findBrowser();
  if (!browser) {
    const output =
      'No browser found. Install Chromium or Google Chrome, or name one in the variable CHROMIUM.';
    return { code: 1, output };
  }
  const wanted = words.filter((word) => !(word in steps));
  if (!wanted.length) rmSync(fromRoot('e2e/screenshots'), { recursive: true, force: true });
  const files = readdirSync(fromRoot('e2e')).filter((file) => file.endsWith('.journey.ts'));
  const isFile = (word) => files.some((file) => file.startsWith(word));
  const names = wanted.filter((word) => !isFile(word));
  const result = await run(
    'playwright',
    [
      'test',
      '--config=e2e/playwright.config.ts',
      ...wanted.filter(isFile).map((word) => `e2e.${word}[^/]*$`),
      ...(names.length ? [`--grep=${names.join('|')}`] : []),
    ],
    {
      env: {
        CHROMIUM: browser,
        JOURNEYS_WEB: webFolder,
        ...(!words.length && { JOURNEYS_IN_HASTE: '1' }),
      },
    },
  );
  const [, passed, failed] = /(\d+) passed, (\d+) failed\s*$/.exec(result.output) ?? [];
  return passed ? { ...result, passed: Number(passed), failed: Number(failed) } : { ...result, code: 1 };
}

/** Plays the same stories each time, on a clock of their own: a busy machine only takes longer. */
const simulate = () => run('tsx', ['simulation/simulate.ts', '--from', '1', '--stories', '45']);

const steps = {
  types: () => step('types', () => run('tsc', ['-p', '.'])),
  lint: () =>
    Promise.all([
      step('lint', () => run('biome', ['check', '.'])),
      step('unused code', () => run('knip', ['--no-progress'])),
    ]),
  unit: () => step('unit tests', unitTests),
  simulation: () => step('simulation', simulate),
  native: () => step('native projects', () => run(process.execPath, ['scripts/phones/native-projects.mjs'])),
  phones: () => Promise.all([playPhone('android', 'Android'), playPhone('ios', 'iOS')]),
  journeys: async () =>
    (existsSync(join(webFolder, 'index.html')) || (await step('web bundle', bundle('web')))) &&
    step('browser journeys', playJourneys),
};

const chosen = words.filter((word) => word in steps);
const names = chosen.length ? chosen : Object.keys(steps);
await Promise.all(names.map((name) => steps[name]()));

for (const { name, output } of failures) console.log(`\n── ${name} ──\n${output.trim()}`);
console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed ? 1 : 0);
