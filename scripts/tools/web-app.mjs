import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { operatorAddresses } from './operator.mjs';
import { run } from './processes.mjs';

/** The app as browsers load it, in a folder that goes with this process. `BENCH_WEB` names one that is there. */
export async function exportWebApp() {
  if (process.env.BENCH_WEB) return process.env.BENCH_WEB;
  const folder = mkdtempSync(join(tmpdir(), 'rider-app-'));
  process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
  const { code, output } = await run('expo', ['export', '--platform', 'web', '--output-dir', folder], {
    env: { ...operatorAddresses(), CI: '1' },
  });
  if (!code) return folder;
  console.log(output);
  process.exit(1);
}
