/** What the phone's own modules answer. Those that aren't here answer nothing, which most callers expect. */

const screen = { width: 390, height: 800, scale: 2, fontScale: 1 };
/**
 * The same screen in physical pixels, so it has to change together with `screen`: 390 × 2 = 780
 * and 800 × 2 = 1600. Android counts 160 dpi as scale 1, which makes 320 at scale 2.
 */
const pixels = { width: 780, height: 1600, scale: 2, fontScale: 1, densityDpi: 320 };
const constants = {
  PlatformConstants: {
    isTesting: false,
    isDisableAnimations: false,
    reactNativeVersion: { major: 0, minor: 86, patch: 3, prerelease: null },
    Version: 34,
    Release: '14',
    Model: 'Phone',
    Brand: 'Phone',
    Manufacturer: 'Phone',
    uiMode: 'normal',
    osVersion: '17.0',
    systemName: 'iOS',
    interfaceIdiom: 'phone',
  },
  DeviceInfo: {
    Dimensions: { window: screen, screen, windowPhysicalPixels: pixels, screenPhysicalPixels: pixels },
    isEdgeToEdge: true,
  },
  SourceCode: { scriptURL: 'file:///main.jsbundle' },
  I18nManager: { isRTL: false, doLeftAndRightSwapInRTL: true, localeIdentifier: 'en_GB' },
  StatusBarManager: { HEIGHT: 24, DEFAULT_BACKGROUND_COLOR: 0 },
  AppState: { initialAppState: 'active' },
  RNCSafeAreaContext: {
    initialWindowMetrics: {
      insets: { top: 24, right: 0, bottom: 16, left: 0 },
      frame: { x: 0, y: 0, width: 390, height: 800 },
    },
  },
  DialogManagerAndroid: {
    buttonClicked: 'buttonClicked',
    dismissed: 'dismissed',
    buttonPositive: 'buttonPositive',
    buttonNegative: 'buttonNegative',
    buttonNeutral: 'buttonNeutral',
  },
  SettingsManager: { settings: {} },
};

/** The size of any view: left, top, width, height. */
export const size = [0, 0, 390, 40];

/**
 * One answer serves both location and camera. Callers pass it through `toApp`, so the app gets a
 * copy and can't change this object.
 */
const granted = {
  granted: true,
  canAskAgain: true,
  status: 'granted',
  expires: 'never',
  android: { accuracy: 'fine' },
  ios: { scope: 'whenInUse' },
};
const place = { latitude: 46.18, longitude: -24.62, accuracy: 5, heading: 0 };
const permitted = async () => granted;

/** Stand-ins for React Native's modules. `toApp` makes values that the app's program takes for its own. */
export function nativeModules({ os, toApp, emit, answer, alerts }) {
  // The app's storage lives as long as this call's modules, so each phone starts with nothing
  // stored.
  const texts = {};
  const network = {
    type: 'wifi',
    isConnected: true,
    isInternetReachable: true,
    details: { isConnectionExpensive: false },
  };
  const links = { getInitialURL: async () => null, canOpenURL: async () => true, openURL: async () => {} };
  // Counts requests on iOS, where the native side hands out the ids. On Android the app brings its
  // own.
  let asked = 0;

  // Sends one request through `answer` and tells the app of it by events, in the order that React
  // Native expects: status and headers, then the body, then completion. If anything throws on the
  // way, completion carries the error's text, so the app sees a failed request instead of waiting
  // forever.
  async function request(id, { method, url, headers, data }) {
    // The constructor of `Request` throws when a GET or HEAD has a body, so data is dropped for
    // those. Of other bodies just the `string` form is passed on.
    const hasBody = method !== 'GET' && method !== 'HEAD';
    try {
      const reply = await answer(
        new Request(url, { method, headers, body: hasBody ? data?.string : undefined }),
      );
      const text = await reply.text();
      emit('didReceiveNetworkResponse', [id, reply.status, Object.fromEntries(reply.headers), url]);
      emit('didReceiveNetworkData', [id, text]);
      emit('didCompleteNetworkResponse', [id, '', false]);
    } catch (error) {
      emit('didCompleteNetworkResponse', [id, String(error), false]);
    }
  }

  const modules = {
    AppState: { getCurrentAppState: (tell) => tell(toApp({ app_state: 'active' })) },
    Appearance: { getColorScheme: () => 'light' },
    StatusBarManager: { getHeight: (tell) => tell(toApp({ height: 24 })) },
    RNCNetInfo: { getCurrentState: async () => toApp(network) },
    RNCAsyncStorage: {
      // Gives a pair for each key asked for, in the same order, with null where nothing is stored.
      // The leading null in these callbacks means that there was no error.
      multiGet: (keys, tell) => tell(null, toApp(keys.map((key) => [key, texts[key] ?? null]))),
      multiSet: (pairs, tell) => {
        for (const [key, text] of pairs) texts[key] = text;
        tell(null);
      },
      multiRemove: (keys, tell) => {
        for (const key of keys) delete texts[key];
        tell(null);
      },
      getAllKeys: (tell) => tell(null, toApp(Object.keys(texts))),
    },
    AccessibilityInfo: {
      // Asks for reduced motion, here and in the iOS module below, so that components which heed
      // the setting skip their animations.
      isReduceMotionEnabled: (tell) => tell(true),
      isTouchExplorationEnabled: (tell) => tell(false),
      isAccessibilityServiceEnabled: (tell) => tell(false),
      getRecommendedTimeoutMillis: (usual, tell) => tell(usual),
    },
    AccessibilityManager: {
      getCurrentReduceMotionState: (tell) => tell(true),
      getCurrentVoiceOverState: (tell) => tell(false),
      getCurrentBoldTextState: (tell) => tell(false),
      getCurrentPrefersCrossFadeTransitionsState: (tell) => tell(false),
    },
    IntentAndroid: links,
    LinkingManager: links,
    DialogManagerAndroid: {
      // Notes the alert as "title: message" and hangs a `press` on the same array, with which a
      // caller answers it by label. The next alert replaces `press`, so just the latest one can be
      // answered.
      showAlert({ title, message, ...buttons }, _fail, act) {
        alerts.push(`${title}: ${message}`);
        alerts.press = (text) => {
          const names = Object.keys(buttons).filter((name) => name.startsWith('button'));
          // With `buttonPositive` "OK" and `buttonNegative` "Cancel", `press('Cancel')` reports
          // `buttonNegative`. A label that isn't there presses the first button. The names
          // reported must equal those in `constants`, since the app compares them.
          act('buttonClicked', names.find((name) => buttons[name] === text) ?? names[0]);
        };
      },
    },
    AlertManager: {
      alertWithArgs({ title, message, buttons }, act) {
        alerts.push(`${title}: ${message}`);
        alerts.press = (text) => {
          // Each button on iOS is an object from an id to a label: `[{ 0: 'No' }, { 1: 'Yes' }]`
          // becomes the pairs 0/No and 1/Yes, and `press('Yes')` answers with 1. An unknown label
          // takes the first pair.
          const labels = buttons.flatMap(Object.entries);
          act((labels.find(([, label]) => label === text) ?? labels[0])[0]);
        };
      },
    },
    PermissionsAndroid: {
      checkPermission: async () => true,
      requestPermission: async () => 'granted',
      requestMultiplePermissions: async (all) =>
        toApp(Object.fromEntries(all.map((one) => [one, 'granted']))),
    },
    Networking: {
      // The two platforms call this differently: iOS passes one object and a callback that wants
      // the id, Android passes everything in a row with the id third.
      sendRequest: (...given) => {
        if (os === 'ios') {
          asked += 1;
          const id = asked;
          // The app must know the id before events arrive that carry it, so the request itself
          // waits for `setImmediate`.
          given[1](id);
          setImmediate(() => request(id, given[0]));
        } else {
          const [method, url, id, headers, data] = given;
          setImmediate(() => request(id, { method, url, headers, data }));
        }
      },
    },
    NativePerformanceCxx: {
      now: () => performance.now(),
      getSupportedPerformanceEntryTypes: () => toApp([]),
    },
    NativeDOMCxx: {
      getChildNodes: () => toApp([]),
      getParentNode: () => null,
      isConnected: () => true,
      getBoundingClientRect: () => toApp(size),
      // Position in the parent, size, then position on the page: 0, 0, 390, 40, 0, 0. Since every
      // view has the same size, layouts that depend on measuring can't be told apart.
      measure: (_view, tell) => tell(...size, 0, 0),
      measureInWindow: (_view, tell) => tell(...size),
      measureLayout: (_view, _relative, _fail, tell) => tell(...size),
    },
    NativeMicrotasksCxx: { queueMicrotask },
    NativeIdleCallbacksCxx: {
      // Runs the work in a later turn, as a real idle callback would, and not inside the call that
      // asks for it.
      requestIdleCallback: (run) => setTimeout(() => run(toApp({ didTimeout: false }))),
    },
  };
  for (const [name, values] of Object.entries(constants)) {
    // Adds the constants to the methods above, or makes a module of constants alone, as for
    // `PlatformConstants`. Spreading the old entry first keeps its methods: `AppState` ends up
    // with both. Each call converts the values anew, so callers don't share an object.
    modules[name] = { ...modules[name], getConstants: () => toApp(values) };
  }
  return modules;
}

/** Stand-ins for Expo's modules. */
export function expoModules({ manifest, toApp }) {
  // Kept apart from the `texts` of the ordinary storage, so clearing one leaves the other as it
  // was.
  const sealed = {};
  return {
    ExponentConstants: { manifest: JSON.stringify(manifest), executionEnvironment: 'bare' },
    ExpoLocalization: {
      getLocales: () =>
        toApp([
          {
            languageTag: 'en-GB',
            languageCode: 'en',
            regionCode: 'GB',
            textDirection: 'ltr',
            currencyCode: 'GBP',
            decimalSeparator: '.',
            digitGroupingSeparator: ',',
          },
        ]),
      getCalendars: () => toApp([{ calendar: 'gregory', timeZone: 'Europe/London' }]),
    },
    ExpoSecureStore: {
      getValueWithKeyAsync: async (key) => sealed[key] ?? null,
      // The value comes first and the key second, the reverse of what one might expect from a
      // store.
      setValueWithKeyAsync: async (text, key) => {
        sealed[key] = text;
      },
      deleteValueWithKeyAsync: async (key) => {
        delete sealed[key];
      },
    },
    ExpoLocation: {
      getForegroundPermissionsAsync: async () => toApp(await permitted()),
      requestForegroundPermissionsAsync: async () => toApp(await permitted()),
      // The last known and the current position are the same point, stamped with the time of the
      // call, so the app never finds it outdated.
      getLastKnownPositionAsync: async () => toApp({ coords: place, timestamp: Date.now() }),
      getCurrentPositionAsync: async () => toApp({ coords: place, timestamp: Date.now() }),
    },
    ExpoCamera: {
      getCameraPermissionsAsync: async () => toApp(await permitted()),
      requestCameraPermissionsAsync: async () => toApp(await permitted()),
    },
    ExponentFileSystem: {
      documentDirectory: 'file:///documents/',
      cacheDirectory: 'file:///cache/',
      bundleDirectory: null,
    },
    ExpoFontLoader: { getLoadedFonts: () => toApp(['RiderIcons']), isLoaded: () => true },
    ExpoApplication: {
      applicationName: manifest.name,
      applicationId: manifest.extra.applicationId,
      nativeApplicationVersion: manifest.version,
      nativeBuildVersion: '1',
    },
    ExpoDevice: {
      modelName: 'Phone',
      deviceName: 'Phone',
      osVersion: '14',
      platformApiLevel: 34,
      isDevice: true,
    },
  };
}
