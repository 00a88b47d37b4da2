import { existsSync } from 'node:fs';
import './tools/end-with-parent.mjs';
import { installPackages } from './tools/install.mjs';
import { fromRoot, run } from './tools/processes.mjs';

await installPackages();
let failed = 0;
// The measurements run one after the other: each needs the whole machine.
for (const measurement of ['bench-map.mjs', 'bench-tap.mjs', 'bench-start.mjs', 'bench-weight.mjs']) {
  const file = fromRoot('scripts', measurement);
  if (!existsSync(file)) continue;
  const { code } = await run(process.execPath, [file], { onOutput: (text) => process.stdout.write(text) });
  if (code) failed += 1;
}
process.exit(failed ? 1 : 0);
