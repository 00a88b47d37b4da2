import { readFileSync } from 'node:fs';
import vm from 'node:vm';
import { expoModules, nativeModules } from './facilities.mjs';
import { paymentSheets } from './payment-sheets.mjs';
import { createRenderer } from './renderer.mjs';
import { traces } from './traces.mjs';

/**
 * Modules of services that need a key. They are made when their library loads, and a build without the key doesn't
 * have them by then.
 */
const behindKeys = /^(FB|BrazeReactBridge|RNAppsFlyer|PCAppsFlyer|RNSentry|RNUsercentrics|Amplitude)/;
/** Modules for developers, and of parts that no phone of today has. */
const missing =
  /^(ExpoUpdates|ExpoGo|ExpoDevMenu|ExpoDevLauncher|EXDev|ExpoObserve|ExpoAppMetrics|ExpoFontUtils|ExpoLogBox|ExpoRouter|ExponentKernel|DevLoading|DevMenu|DevSettings|HMRClient|JSC|NativeFantom|NativeIntersection|NativeMutation|NativeUnimodule|PlatformLocalStorage|ReactDevTools|RedBox|RNC_AsyncSQLite|RNEdgeToEdge)/;
const notFunctions = ['then', 'toJSON', '$$typeof', '__esModule', 'ViewPrototypes'];

/**
 * A phone without glass: runs the program that phones get, on stand-ins for everything around it. `answer` takes the
 * app's requests, `report` hears of all that goes wrong.
 */
export function createPhone({ program, os, manifest, answer, report }) {
  const context = vm.createContext({});
  const world = vm.runInContext('globalThis', context);
  const inApp = (code) => vm.runInContext(code, context);
  const parse = inApp('JSON.parse');
  // The context has its own `Object` and `Array`, so a list from here would fail `instanceof
  // Array` in the app. Parsing with the context's own `JSON.parse` gives values of the app's kind,
  // and a copy each time. Functions don't survive this. Undefined is let through first, because it
  // has no JSON form.
  const toApp = (value) => (value === undefined ? undefined : parse(JSON.stringify(value)));
  const tell = (what) =>
    report(what?.stack ?? (typeof what === 'object' ? JSON.stringify(what) : String(what)));
  // An error thrown in a timer would end the whole process, so it is reported instead. Promises
  // that fail later aren't caught here.
  const guarded =
    (run) =>
    (...given) => {
      try {
        return run(...given);
      } catch (error) {
        tell(error);
      }
    };

  const alerts = [];
  const callable = {};
  // Until the program has registered its emitter, events are dropped without a word.
  const emit = (event, body) => callable.RCTDeviceEventEmitter?.().emit(event, toApp(body));
  const renderer = createRenderer(toApp, (run) => setTimeout(guarded(run)));

  /** A stand-in for a module that answers every question, at least with nothing. */
  const filled = (known, other) =>
    new Proxy(known, {
      // Known members win, while symbols and the names in `notFunctions` give what the target
      // really has, mostly undefined. For the rest `other` makes up an answer.
      get: (target, name) =>
        name in target || typeof name === 'symbol' || notFunctions.includes(name)
          ? target[name]
          : other(name),
      has: () => true,
    });
  const made = {};
  const kept = new Set();
  const sheets = paymentSheets({ os, answer, emit, toApp, kept });
  const { answered, ...forgetful } = traces({ os, toApp, kept });
  // `answered` sees each request of the app before the reply is made. The payment sheets get the
  // plain `answer`, so what they send doesn't pass here.
  const network = (request) => {
    answered(request);
    return answer(request);
  };
  // When two sources name the same module, the later one replaces it whole, without merging their
  // methods.
  const known = {
    ...nativeModules({ os, toApp, emit, answer: network, alerts }),
    ...sheets.native,
    ...forgetful.native,
  };
  // Makes a module at its first use and keeps it, so that libraries which ask again share it. Null
  // means that the phone lacks the module. One that needs a key throws if the manifest has no
  // `brazeEndpoint`, which stands for all the keys.
  function moduleOf(name) {
    if (missing.test(name)) return null;
    if (!manifest.extra.brazeEndpoint && behindKeys.test(name))
      throw new Error(`${name} was made in a build without its key`);
    made[name] ??= filled(known[name] ?? {}, (method) => {
      if (method === 'getConstants') return () => toApp({});
      // Methods whose names begin with `install` report success with true. Others answer
      // undefined.
      return () => (method.startsWith('install') ? true : undefined);
    });
    return made[name];
  }

  // These classes are made inside the context so that the app's own classes can extend them. The
  // ids count up, the first one ending in 000000000001, so they differ from each other but repeat
  // from run to run.
  inApp(`
    class EventEmitter {
      addListener() { return { remove() {} }; }
      removeListener() {} removeAllListeners() {} emit() {} listenerCount() { return 0; }
    }
    class NativeModule extends EventEmitter {}
    class SharedObject extends EventEmitter { release() {} }
    class SharedRef extends SharedObject {}
    let ids = 0;
    globalThis.expo = {
      EventEmitter, NativeModule, SharedObject, SharedRef,
      uuidv4: () => '11111111-1111-4111-8111-' + String(++ids).padStart(12, '0'),
      uuidv5: () => '11111111-1111-5111-8111-111111111111',
      getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
      reloadAppAsync: async () => {},
      expoModulesCoreVersion: { major: 57, minor: 0, patch: 0 },
      cacheDir: 'file:///cache/', documentsDir: 'file:///documents/',
    };
  `);
  const knownExpo = { ...expoModules({ manifest, toApp }), ...sheets.expo, ...forgetful.expo };
  const madeExpo = {};
  world.expo.modules = new Proxy(
    {},
    {
      get: (_, name) => {
        if (typeof name === 'symbol' || missing.test(name)) return undefined;
        madeExpo[name] ??= filled(
          Object.assign(inApp('new (class extends expo.NativeModule {})()'), knownExpo[name]),
          (member) => {
            // A capital letter marks a class, which the app may extend or call with `new`, so a
            // plain arrow function wouldn't do. Names that end in `Async` must give a promise, as
            // callers may chain on it.
            if (/^[A-Z]/.test(member)) return inApp('(class extends expo.SharedObject {})');
            return () => (member.endsWith('Async') ? Promise.resolve() : undefined);
          },
        );
        return madeExpo[name];
      },
      has: (_, name) => !missing.test(String(name)),
    },
  );

  const threads = () =>
    filled({ getSettledUpdates: () => toApp([]) }, () => () => inApp('({ __serializableRef: true })'));
  const quiet = () => {};
  Object.assign(world, {
    global: world,
    window: world,
    self: world,
    console: Object.assign(toApp({}), {
      ...Object.fromEntries(Object.keys(console).map((name) => [name, quiet])),
      // Warnings and errors count as things gone wrong and are reported, while the other console
      // methods stay silent.
      warn: (...said) => report(said.map(String).join(' ')),
      error: (...said) => report(said.map((one) => one?.stack ?? String(one)).join(' ')),
    }),
    setTimeout: (run, time, ...given) => setTimeout(guarded(run), time, ...given),
    setInterval: (run, time, ...given) => setInterval(guarded(run), time, ...given),
    setImmediate: (run, ...given) => setImmediate(guarded(run), ...given),
    queueMicrotask: (run) => queueMicrotask(guarded(run)),
    requestAnimationFrame: (run) =>
      setTimeout(
        guarded(() => run(performance.now())),
        5,
      ),
    requestIdleCallback: (run) =>
      setTimeout(guarded(() => run({ timeRemaining: () => 50, didTimeout: false }))),
    clearTimeout,
    clearInterval,
    clearImmediate,
    cancelAnimationFrame: clearTimeout,
    cancelIdleCallback: clearTimeout,
    TextEncoder,
    atob,
    btoa,
    nativeLoggingHook: quiet,
    nativePerformanceNow: () => performance.now(),
    nativeFabricUIManager: renderer.fabric,
    nativeModuleProxy: new Proxy(
      {},
      { get: (_, name) => (typeof name === 'symbol' ? undefined : moduleOf(name)) },
    ),
    __turboModuleProxy: moduleOf,
    __nativeComponentRegistry__hasComponent: () => true,
    __workletsModuleProxy: threads(),
    __reanimatedModuleProxy: threads(),
    HermesInternal: {
      getRuntimeProperties: () => ({ 'OSS Release Version': 'x' }),
      hasPromise: () => true,
      enablePromiseRejectionTracker: quiet,
      useEngineQueue: () => true,
      hasToStringBug: () => false,
    },
    RN$Bridgeless: true,
    RN$TurboInterop: true,
    RN$enableMicrotasksInReact: true,
    RN$LegacyInterop_UIManager_getConstants: () => toApp({}),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => toApp({}),
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => toApp([]),
    RN$registerCallableModule: (name, make) => {
      callable[name] = make;
    },
    RN$useAlwaysAvailableJSErrorHandling: true,
    RN$hasHandledFatalException: () => false,
    RN$notifyOfFatalException: quiet,
    RN$inExceptionHandler: () => false,
    // Answering true says that the error has been dealt with, so React Native doesn't handle it a
    // second time.
    RN$handleException: (error) => {
      tell(error);
      return true;
    },
  });

  const textOf = ({ view, props, children }) =>
    view === 'RCTRawText' ? props.text : children.map(textOf).join('');
  /** The top of the tree that a view is in. Of some views only the twin of their component is still in the tree. */
  function rootOf({ handle }) {
    let top = handle;
    // Climbs to the topmost node, whose `stateNode` is React's root. `current` there is the tree
    // on screen, even if the climb began in the other copy that React keeps.
    while (top?.return) top = top.return;
    return top?.stateNode?.current;
  }
  // Any one view that leads to a root is enough to find the whole tree, so the search stops at the
  // first.
  function* components() {
    const waiting = [];
    for (const [node] of renderer.walk()) {
      const root = rootOf(node);
      if (root) {
        waiting.push(root);
        break;
      }
    }
    while (waiting.length) {
      const one = waiting.pop();
      yield one;
      // The sibling goes in first so that the child comes out first: a component is followed by
      // all that is inside it, then by its neighbour.
      if (one.sibling) waiting.push(one.sibling);
      if (one.child) waiting.push(one.child);
    }
  }

  return {
    alerts,
    toApp,
    sheets,
    kept,
    walk: renderer.walk,
    components,
    start() {
      // Puts a counter before the call that runs a module of the bundle. It is raised first and so
      // never 0, which means that `&&` always goes on to the factory.
      const text = readFileSync(program, 'utf8').replace(
        ': factory(global,',
        ': ++modulesRun && factory(global,',
      );
      // Must exist before the bundle runs, since raising an undeclared name throws.
      world.modulesRun = 0;
      vm.runInContext(text, context, { filename: program });
      const screen = { rootTag: 11, initialProps: { concurrentRoot: true }, fabric: true };
      world.RN$AppRegistry.runApplication('main', toApp(screen));
    },
    texts: () =>
      [...renderer.walk()].filter(([{ view }]) => view === 'RCTRawText').map(([{ props }]) => props.text),
    textOf,
    modulesRun: () => world.modulesRun,
  };
}
