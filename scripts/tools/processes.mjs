import { spawn } from 'node:child_process';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('../../', import.meta.url));
export const fromRoot = (...path) => join(root, ...path);

const windows = process.platform === 'win32';
const running = new Set();
// The started programs also end by themselves: this one can be killed, and then can't end them.
const endWithParent = `--import=${new URL('end-with-parent.mjs', import.meta.url)}`;

/**
 * Starts a program of this project or of the machine. Each one leads a group of its own, so that the
 * helpers it starts end with it.
 */
export function start(command, args, { env = {}, onOutput = () => {} } = {}) {
  const child = spawn(command, args, {
    cwd: root,
    env: {
      ...process.env,
      PATH: fromRoot('node_modules/.bin') + delimiter + process.env.PATH,
      NODE_OPTIONS: `${process.env.NODE_OPTIONS ?? ''} ${endWithParent}`,
      ...env,
    },
    stdio: ['ignore', 'pipe', 'pipe'],
    detached: !windows,
    shell: windows,
  });
  running.add(child);
  for (const stream of [child.stdout, child.stderr]) stream.setEncoding('utf8').on('data', onOutput);
  const ended = new Promise((resolve) => {
    child.on('error', (error) => {
      onOutput(`${error.message}\n`);
      resolve(1);
    });
    child.on('close', (code) => resolve(code ?? 1));
  }).finally(() => running.delete(child));
  return { child, ended };
}

/** Runs a program to its end and gives back all that it said. */
export async function run(command, args, { env, onOutput } = {}) {
  let output = '';
  const { ended } = start(command, args, {
    env,
    onOutput: (text) => {
      output += text;
      onOutput?.(text);
    },
  });
  return { code: await ended, output };
}

process.on('exit', () => {
  for (const { pid } of running) {
    try {
      process.kill(windows ? pid : -pid, 'SIGKILL');
    } catch {
      // The program ended by itself meanwhile.
    }
  }
});
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => process.exit(130));
