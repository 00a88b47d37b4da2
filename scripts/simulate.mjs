import './tools/end-with-parent.mjs';
import { installPackages } from './tools/install.mjs';
import { run } from './tools/processes.mjs';

await installPackages();
const { code } = await run('tsx', ['simulation/simulate.ts', ...process.argv.slice(2)], {
  onOutput: (text) => process.stdout.write(text),
});
process.exit(code);
