import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fromRoot, run } from './processes.mjs';

// The first one has no window of its own to draw, and plays journeys with a third less work.
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'msedge',
];
const programs = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
];

// Some systems have a "chromium" that only tells how to install it.
function runs(path) {
  if (process.platform === 'win32') return true;
  try {
    execFileSync(path, ['--version'], { stdio: 'ignore' });
    return true;
  } catch {
    return false;
  }
}

async function find() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const onPath = names.flatMap((name) => folders.map((folder) => join(folder, name)));
  const { chromium } = await import('playwright-core');
  return [process.env.CHROMIUM, ...onPath, ...programs, chromium.executablePath()].find(
    (path) => path && existsSync(path) && runs(path),
  );
}

async function install() {
  console.log('No Chromium found for the browser journeys. Installing one …');
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    await run('apt-get', ['update']);
    for (const name of ['chromium-headless-shell', 'chromium']) {
      await run('apt-get', ['install', '-y', '--no-install-recommends', name], {
        env: { DEBIAN_FRONTEND: 'noninteractive' },
      });
      if (await find()) return;
    }
  }
  await run(process.execPath, [fromRoot('node_modules/playwright-core/cli.js'), 'install', 'chromium']);
}

/** The path of a Chromium, installed when the machine has none and allows it; else null. */
export async function findBrowser() {
  const found = await find();
  if (found) return found;
  await install();
  return (await find()) ?? null;
}
