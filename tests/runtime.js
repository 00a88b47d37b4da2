const { join, sep } = require('node:path');
const { default: JestRuntime } = require('jest-runtime');

const root = join(__dirname, '..');
const source = join(root, 'src', sep);
/** The phone and what is on its screen, which tests play, outlive the app that runs on it. */
const ofPhone = [join(source, 'platform', sep), join(source, 'foundation', 'navigation.')];
const isTest = (file) => file.startsWith(join(root, 'tests', sep)) || /\.test\.tsx?$/.test(file);
const isOfApp = (file) =>
  file.startsWith(source) && !isTest(file) && !ofPhone.some((start) => file.startsWith(start));

/** An object that always stands for the one that `current` gives. */
const standIn = (current) =>
  new Proxy(
    {},
    {
      get: (_, name) => current()[name],
      set: (_, name, value) => Reflect.set(current(), name, value),
      has: (_, name) => name in current(),
      ownKeys: () => Reflect.ownKeys(current()),
      getOwnPropertyDescriptor: (_, name) =>
        name in current()
          ? { value: current()[name], enumerable: true, configurable: true, writable: true }
          : undefined,
    },
  );

/**
 * Runs the tests as Jest does, with one more ability: `forgetApp()` drops the modules of the app, so that the
 * next start evaluates them anew and no variable outlives the app that set it. What a test has imported is
 * from then on the new app's.
 */
module.exports = class Runtime extends JestRuntime {
  #paths = new Map();
  #files = new Map();
  #codes = new Map();
  #scripts = new Map();

  constructor(config, environment, ...others) {
    super(config, environment, ...others);
    environment.global.forgetApp = () => {
      for (const file of this._moduleRegistry.keys()) if (isOfApp(file)) this._moduleRegistry.delete(file);
    };
  }

  requireModule(from, name, ...options) {
    const load = () => super.requireModule(from, name, ...options);
    const loaded = load();
    const isLive = name && isTest(from) && /^[#.]/.test(name) && isOfApp(this._resolveCjsModule(from, name));
    return isLive ? standIn(load) : loaded;
  }

  /** The places of files are remembered: looking for them again would take most of a start. */
  _resolveCjsModule(from, name) {
    if (!isOfApp(from)) return super._resolveCjsModule(from, name);
    const key = `${from}\0${name}`;
    const file = this.#paths.get(key) ?? super._resolveCjsModule(from, name);
    this.#paths.set(key, file);
    return file;
  }
  requireModuleOrMock(from, name) {
    if (!isOfApp(from)) return super.requireModuleOrMock(from, name);
    const key = `${from}\0${name}`;
    const known = this._moduleRegistry.get(this.#files.get(key));
    if (known) return known.exports;
    const found = super.requireModuleOrMock(from, name);
    const file = this._resolveCjsModule(from, name);
    // A module that a test has put in the file's place isn't remembered.
    if (this._moduleRegistry.get(file)?.exports === found) this.#files.set(key, file);
    return found;
  }

  _createJestObjectFor(file) {
    return (isOfApp(file) && this.jestObjectCaches.get(file)) || super._createJestObjectFor(file);
  }

  /** Compiled code is remembered: reading and compiling it again would take the rest of a start. */
  transformFile(filename, options) {
    if (!isOfApp(filename)) return super.transformFile(filename, options);
    const code = this.#codes.get(filename) ?? super.transformFile(filename, options);
    this.#codes.set(filename, code);
    return code;
  }
  createScriptFromCode(code, filename) {
    if (!isOfApp(filename)) return super.createScriptFromCode(code, filename);
    const script = this.#scripts.get(filename) ?? super.createScriptFromCode(code, filename);
    this.#scripts.set(filename, script);
    return script;
  }
};
