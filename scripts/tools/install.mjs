import { existsSync, readFileSync } from 'node:fs';
import { fromRoot, run } from './processes.mjs';

const packagesIn = (lockFile) => {
  const file = fromRoot(lockFile);
  return existsSync(file) ? (JSON.parse(readFileSync(file, 'utf8')).packages ?? {}) : {};
};

/** Packages that the lock file names and node_modules hasn't got. Optional ones depend on the machine. */
function missingPackages() {
  const installed = packagesIn('node_modules/.package-lock.json');
  return Object.entries(packagesIn('package-lock.json')).filter(
    ([path, { version, optional }]) => path && !optional && installed[path]?.version !== version,
  );
}

/** Installs what the app needs. Once that is done, this costs a few milliseconds. */
export async function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    console.error(`This needs Node 20.19 or later; ${process.version} is running.`);
    process.exit(1);
  }
  const missing = missingPackages().length;
  if (missing === 0) return;
  console.log(`Installing ${missing} packages. This happens once and can take a few minutes …`);
  const { code, output } = await run('npm', [existsSync(fromRoot('node_modules')) ? 'install' : 'ci']);
  if (code !== 0) {
    console.error(`${output}\nThe packages could not be installed.`);
    process.exit(1);
  }
}
