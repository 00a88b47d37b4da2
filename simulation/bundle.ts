import { createRequire } from 'node:module';
import { join } from 'node:path';
import { Script } from 'node:vm';
import { type BuildOptions, build, type Plugin } from 'esbuild';
import { forgetWorkflows, monitor } from './census';

const root = join(__dirname, '..');

const options: BuildOptions = {
  absWorkingDir: root,
  bundle: true,
  write: false,
  platform: 'node',
  format: 'cjs',
  target: 'node20',
  logLevel: 'error',
  jsx: 'automatic',
  resolveExtensions: ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.jsx', '.js', '.mjs', '.json'],
  mainFields: ['module', 'main'],
  conditions: ['node', 'import'],
  loader: {
    '.js': 'jsx',
    '.png': 'dataurl',
    '.jpg': 'dataurl',
    '.svg': 'text',
    '.ttf': 'dataurl',
    '.css': 'empty',
  },
  alias: { 'react-native': 'react-native-web' },
  define: { __DEV__: 'false', 'process.env.NODE_ENV': '"production"', global: 'globalThis' },
};

/** The constants that a build machine adds to the operator's build. */
const constants = `
  import tenant from './tenants/fernwick/tenant';
  export default { expoConfig: { extra: {
    ...tenant.extra,
    apiSigningSecret: 'simulation',
    awsPublicAssetsBaseUrl: 'https://assets.example/',
    tenantDirectoryUrl: 'https://operator.test/directory',
    tenantDirectoryUrlStaging: 'https://operator.test/directory',
  } } };`;
/** Stands in for the phone's storage, which outlives the app. Deleting is writing, too: a full phone refuses both. */
const storage = (name: string) => `
  const texts = () => {
    if (globalThis.phoneStorage.isFull) throw new Error('No space is left on the phone');
    return globalThis.phoneStorage.${name};
  };
  const kept = {
    getItem: async (key) => globalThis.phoneStorage.${name}.get(key) ?? null,
    setItem: async (key, value) => void texts().set(key, value),
    removeItem: async (key) => void texts().delete(key),
    hasItem: async (key) => globalThis.phoneStorage.${name}.has(key),
    clear: async () => texts().clear(),
    followOthers: () => {},
  };`;
const ownModules: Record<string, string> = {
  'expo-constants': constants,
  '#/platform/storage': `${storage('plain')} export const storage = kept;`,
  '#/platform/secure-storage': `${storage('secure')} export const secureStorage = kept;`,
};

/** Resolves the app's own names for its folders. Its libraries are only evaluated when it needs them. */
const appModules = (libraries: Set<string>): Plugin => ({
  name: 'app',
  setup({ onResolve, onLoad, resolve }) {
    onResolve({ filter: /^[^./]/ }, ({ path, kind }) => {
      if (kind === 'entry-point') return undefined;
      if (path in ownModules) return { path, namespace: 'own' };
      const at = (folder: string) =>
        resolve(join(root, folder), { resolveDir: root, kind: 'import-statement' });
      if (/^#\/platform\/[^/]+$/.test(path)) return at(`src/${path.slice(2)}/index.web`);
      if (path.startsWith('#/')) return at(`src/${path.slice(2)}`);
      if (path.startsWith('#assets/')) return at(`assets/${path.slice(8)}`);
      if (path.startsWith('#tenant/')) return at(`tenants/fernwick/${path.slice(8)}`);
      libraries.add(path);
      return { path, external: true };
    });
    onLoad({ filter: /./, namespace: 'own' }, ({ path }) => ({
      contents: ownModules[path],
      loader: 'ts',
      resolveDir: root,
    }));
  },
});

const textOf = ({ outputFiles }: { outputFiles?: { text: string }[] }) => outputFiles?.[0]?.text ?? '';

/** The app as text, for every process that plays it. */
export interface Bundle {
  app: string;
  libraries: string;
}

export async function bundleApp(): Promise<Bundle> {
  const libraries = new Set<string>();
  const entryPoints = [join(__dirname, 'app.ts')];
  const app = await build({ ...options, entryPoints, plugins: [appModules(libraries)] });
  const lines = [...libraries].map(
    (name) => `${JSON.stringify(name)}: () => require(${JSON.stringify(name)})`,
  );
  const contents = `module.exports = {${lines.join(',\n')}}`;
  const shared = await build({ ...options, stdin: { contents, resolveDir: root } });
  return { app: textOf(app), libraries: textOf(shared) };
}

/** Makes the app's workflows report to the census. */
function countWorkflows(saga: { default: (options: object) => unknown }) {
  return {
    __esModule: true,
    default: (options: object) => saga.default({ ...options, sagaMonitor: monitor }),
  };
}

type Require = (name: string) => unknown;

function compile(code: string, filename: string, PhoneDate: DateConstructor) {
  const run = new Script(`(function (require, module, exports, Date) {${code}\n})`, {
    filename,
  }).runInThisContext();
  return (require: Require) => {
    const module = { exports: {} };
    run(require, module, module.exports, PhoneDate);
    return module.exports as object;
  };
}

/** Evaluates the app as after a tap on its icon: no variable keeps its value. */
export type StartApp = () => typeof import('./app');
/** An action, or a thunk as the cached queries have them. */
export type Wanted = Parameters<ReturnType<StartApp>['dispatch']>[0];
/**
 * Prepares a new phone, on which nothing of the story before is left, in the libraries neither. They stay loaded
 * when the app starts anew.
 */
export type NewPhone = () => StartApp;

/** Loads the app. `PhoneDate` is what app and libraries take for the time. */
export function loadApp({ app, libraries }: Bundle, PhoneDate: DateConstructor): NewPhone {
  const startLibraries = compile(libraries, 'libraries.cjs', PhoneDate);
  const start = compile(app, 'app.cjs', PhoneDate);
  const usual = new Set(Reflect.ownKeys(globalThis));
  return () => {
    // What the apps before have left on the global object would keep all of them in memory.
    for (const name of Reflect.ownKeys(globalThis)) {
      if (!usual.has(name)) Reflect.set(globalThis, name, undefined);
    }
    const load = startLibraries(createRequire(join(root, 'package.json'))) as Record<string, () => unknown>;
    return () => {
      globalThis.riderApp = undefined;
      forgetWorkflows();
      const find = (name: string) => {
        const library = load[name]?.();
        return name === 'redux-saga' ? countWorkflows(library as never) : library;
      };
      return start(find) as ReturnType<StartApp>;
    };
  };
}
