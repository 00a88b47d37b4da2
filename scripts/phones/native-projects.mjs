/**
 * Prepares both native projects as a build does, without any keys and with all of them, and looks for what would
 * stop the build, the start or a store. Nothing is compiled.
 */
import {
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import '../tools/end-with-parent.mjs';
import { fromRoot, run } from '../tools/processes.mjs';
import { checkBinaries, hiddenClaims } from './binaries.mjs';
import { serviceKeys } from './keys.mjs';

/**
 * An ES module has no `require` of its own. This one finds packages as seen from this file.
 */
const require = createRequire(import.meta.url);
const { AndroidConfig, XML } = require('expo/config-plugins');
const plist = require('@expo/plist').default;

const scratch = mkdtempSync(join(tmpdir(), 'native-projects-'));
// Handlers of `exit` can't wait for anything asynchronous, hence `rmSync`. It also runs after the
// `process.exit` at the end, whether or not faults were found.
process.on('exit', () => rmSync(scratch, { recursive: true, force: true }));

const services = join(scratch, 'google-services.json');
// The variable holds a path and not a key, so a file has to exist there before the projects are
// prepared.
writeFileSync(services, '{}');
/** The keys of a machine that builds for a store. */
const allKeys = { ...serviceKeys, GOOGLE_SERVICES_FILE: services };
/**
 * Keeps each name from `allKeys` with an empty value, so both runs set the same variables and a
 * new service key joins both by itself.
 */
const noKeys = Object.fromEntries(Object.keys(allKeys).map((name) => [name, '']));

/** What each permission of Android is for. One that isn't here came with a library, and no rider expects it. */
const permissions = {
  ACCESS_COARSE_LOCATION: 'vehicles around the rider',
  ACCESS_FINE_LOCATION: 'vehicles around the rider',
  ACCESS_NETWORK_STATE: 'offline notices',
  BLUETOOTH: 'locks',
  BLUETOOTH_ADMIN: 'locks',
  BLUETOOTH_CONNECT: 'locks',
  BLUETOOTH_SCAN: 'locks',
  CAMERA: 'codes on vehicles, photos',
  INTERNET: 'the operator',
  READ_CALENDAR: 'bookings in the calendar',
  READ_EXTERNAL_STORAGE: 'photos of documents, up to Android 12',
  RECORD_AUDIO: 'videos for the check of identity',
  USE_BIOMETRIC: 'booked vehicles',
  USE_FINGERPRINT: 'booked vehicles',
  VIBRATE: 'messages',
  WRITE_CALENDAR: 'bookings in the calendar',
  WRITE_EXTERNAL_STORAGE: 'photos of documents, up to Android 12',
};

/**
 * The texts that Apple asks for. It refuses a program that refers to one of these and doesn't say what for,
 * whether the rider is ever asked or not.
 */
const texts = [
  [/CLLocationManager/, 'NSLocationWhenInUseUsageDescription'],
  [/requestAlwaysAuthorization|AuthorizedAlways/i, 'NSLocationAlwaysAndWhenInUseUsageDescription'],
  [/CMMotionActivity|CMPedometer|CMMotionManager|CMAltimeter/, 'NSMotionUsageDescription'],
  [/CBCentralManager|BleClientManager/, 'NSBluetoothAlwaysUsageDescription'],
  [/AVCaptureDevice|UIImagePickerController/, 'NSCameraUsageDescription'],
  [
    /AVAudioRecorder|AVAudioSessionCategoryRecord|AVMediaTypeAudio|for: \.audio/,
    'NSMicrophoneUsageDescription',
  ],
  [/PHPhotoLibrary/, 'NSPhotoLibraryUsageDescription'],
  [/EKEventStore/, 'NSCalendarsFullAccessUsageDescription'],
  [/LAContext/, 'NSFaceIDUsageDescription'],
  [/CNContactStore/, 'NSContactsUsageDescription'],
  [/requestTrackingAuthorization/, 'NSUserTrackingUsageDescription'],
  [/NFC/, 'NFCReaderUsageDescription'],
];

const { dependencies } = JSON.parse(readFileSync(fromRoot('package.json'), 'utf8'));
/**
 * Direct dependencies and the app's own modules. Libraries that come along with another library
 * are not looked through.
 */
const libraries = [
  ...Object.keys(dependencies).map((name) => fromRoot('node_modules', name)),
  ...readdirSync(fromRoot('modules')).map((name) => fromRoot('modules', name)),
];

/** What libraries claim in the manifest of the app: attributes, and addresses for files. */
async function readClaims() {
  // Starts from a copy, because the loop adds to the list and this function runs once for each of
  // the two builds.
  const claims = [...hiddenClaims];
  for (const library of libraries) {
    const file = join(library, 'android/src/main/AndroidManifest.xml');
    if (!existsSync(file)) continue;
    const { manifest } = await XML.readXMLAsync({ path: file });
    // The parser puts attributes under `$` and child elements into arrays, even single ones. The
    // defaults let a manifest without an application, or without providers, count as claiming
    // nothing.
    const { $: attributes = {}, provider: providers = [] } = manifest?.application?.[0] ?? {};
    claims.push({ library, attributes, providers: providers.map(({ $ }) => $) });
  }
  return claims;
}

/**
 * A folder that doesn't exist gives an empty list, so callers can ask for places that only some
 * libraries have. `ending` is tested against the file's name, not its path.
 */
function filesIn(folder, ending) {
  if (!existsSync(folder)) return [];
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile() && ending.test(entry.name))
    .map((entry) => join(entry.parentPath, entry.name));
}

/** The texts that are needed, each with a library that makes it necessary. */
function neededTexts() {
  // Searches the Apple sources for the patterns in `texts`. The first library that matches stands
  // for the text: a file naming `CBCentralManager` enters `NSBluetoothAlwaysUsageDescription` with
  // its library, and later matches are skipped. That also makes it harmless to read `ios` and
  // `iOS` twice on a disk that ignores case.
  const needed = new Map();
  for (const library of libraries) {
    for (const folder of ['ios', 'iOS', 'apple']) {
      for (const file of filesIn(join(library, folder), /\.(swift|m|mm)$/)) {
        const source = readFileSync(file, 'utf8');
        for (const [use, name] of texts) if (!needed.has(name) && use.test(source)) needed.set(name, library);
      }
    }
  }
  return needed;
}

const nameOf = (library) =>
  library.replace(fromRoot('node_modules/'), '').replace(fromRoot('modules/'), '').replace(fromRoot(), '');

/** A library whose licence asks for a key must be in builds with that key, and in no other. */
async function checkLicences(hasKeys, env, fault) {
  // The quotes belong to the search, so that a package with a longer name doesn't count. Comparing
  // with `hasKeys` covers both faults at once: absent from a build with keys, present in one
  // without. Later checks work the same way.
  for (const platform of ['android', 'ios']) {
    const args = ['react-native-config', '--json', '--platform', platform];
    const { output } = await run('expo-modules-autolinking', args, { env });
    if (output.includes('"@braze/react-native-sdk"') !== hasKeys) {
      fault(`Customer messaging ${hasKeys ? 'is missing' : 'is built in without its key'} (${platform})`);
    }
  }
}

function checkPods(fault) {
  for (const library of libraries) {
    // Podspecs lie either at the top of a library or in its `ios` folder, so both are listed,
    // without going deeper.
    for (const file of [library, join(library, 'ios')].flatMap((folder) =>
      existsSync(folder)
        ? readdirSync(folder)
            .filter((one) => one.endsWith('.podspec'))
            .map((one) => join(folder, one))
        : [],
    )) {
      const source = readFileSync(file, 'utf8');
      // A podspec may still mention the old pod if it also calls React Native's helper, which
      // picks the dependencies that fit the version in use.
      if (/React-Codegen/.test(source) && !source.includes('install_modules_dependencies')) {
        fault(`${nameOf(library)} needs the pod "React-Codegen", which no longer exists`);
      }
    }
  }
}

async function checkAndroid(project, config, hasKeys, claims, fault) {
  const main = join(project, 'android/app/src/main');
  const { manifest } = await AndroidConfig.Manifest.readAndroidManifestAsync(
    join(main, 'AndroidManifest.xml'),
  );
  const [application] = manifest.application;
  // Holds names separated by commas: "android:theme, android:label" gives two. Without the
  // attribute the list has one empty text, which equals no attribute's name.
  const replaced = (application.$['tools:replace'] ?? '').split(/\s*,\s*/);
  for (const { library, attributes } of claims) {
    for (const [name, value] of Object.entries(attributes)) {
      // An attribute that the app doesn't set falls back to the library's own value and so can't
      // differ. If the app says "false" and a library "true", that is a conflict, unless
      // `tools:replace` names the attribute.
      const isClaimed = name.startsWith('android:') && (application.$[name] ?? value) !== value;
      if (isClaimed && !replaced.includes(name)) {
        fault(`The manifest and ${nameOf(library)} differ in ${name}: name it in tools:replace`);
      }
    }
  }

  // Names of the providers that the app's own manifest mentions. A library's provider of the same
  // name is left out of the comparison below.
  const removed = (application.provider ?? []).map(({ $ }) => $['android:name']);
  const owners = new Map();
  for (const { library, providers = [] } of claims) {
    for (const provider of providers.filter((one) => !removed.includes(one['android:name']))) {
      const address = provider['android:authorities'];
      if (owners.has(address)) fault(`${nameOf(library)} and ${owners.get(address)} both claim ${address}`);
      // After a clash the later library takes the entry, so a third one is reported against the
      // second.
      owners.set(address, nameOf(library));
    }
  }

  // An entry marked `remove` tells the merger to take out a permission that a library brings, so
  // it doesn't ask for one.
  const asked = manifest['uses-permission'].filter(({ $ }) => $['tools:node'] !== 'remove');
  for (const { $ } of asked) {
    // Takes the last part of the name: `android.permission.CAMERA` is looked up as `CAMERA`.
    const [name] = $['android:name'].split('.').slice(-1);
    if (!(name in permissions)) fault(`No feature needs the permission ${$['android:name']}`);
  }

  // Libraries count too, because the app's manifest may name a resource that one of them brings.
  const resources = [main, ...libraries.map((library) => join(library, 'android/src/main'))].flatMap(
    (folder) => filesIn(join(folder, 'res'), /./),
  );
  // Files in `values` folders, including variants such as `values-night`, declare many resources
  // each, so their contents are needed and not just their names.
  const values = resources
    .filter((file) => /\/values[^/]*\/[^/]*$/.test(file))
    .map((file) => readFileSync(file, 'utf8'));
  const text = readFileSync(join(main, 'AndroidManifest.xml'), 'utf8');
  for (const [, kind, name] of text.matchAll(/"@(xml|mipmap|drawable|string|color)\/(\w+)"/g)) {
    const isFile = resources.some((file) => new RegExp(`/${kind}[^/]*/${name}\\.\\w+$`).test(file));
    if (!isFile && !values.some((file) => file.includes(`name="${name}"`)))
      fault(`The manifest names @${kind}/${name}, which isn't there`);
  }

  const links = application.activity
    .flatMap((activity) => activity['intent-filter'] ?? [])
    .flatMap(({ data = [] }) => data);
  for (const scheme of config.scheme) {
    if (!links.some(({ $ }) => $['android:scheme'] === scheme))
      fault(`No link with ${scheme}:// opens the app on Android`);
  }
  const home = new URL(config.extra.deepLinkUrl);
  // Host and path must match in the same entry: the prefix `/app` covers a link to `/app/ride`. An
  // entry without a prefix doesn't match, since `startsWith` then looks for the text "undefined".
  if (
    !links.some(
      ({ $ }) => $['android:host'] === home.host && home.pathname.startsWith($['android:pathPrefix']),
    )
  ) {
    fault(`No link below ${home} opens the app on Android`);
  }

  // The values stay texts, as they stand in the XML, so a switch compares with 'true' and not with
  // a boolean.
  const settings = Object.fromEntries(
    (application['meta-data'] ?? []).map(({ $ }) => [$['android:name'], $['android:value']]),
  );
  if (settings['com.onesignal.suppressLaunchURLs'] !== 'true')
    fault('A tapped message opens a browser on Android');
  const isMessaging = values.some((file) =>
    file.includes('com_braze_firebase_cloud_messaging_registration_enabled'),
  );
  if (hasKeys && !values.some((file) => file.includes('com_braze_enable_delayed_initialization">true'))) {
    fault('Customer messaging would start by itself on Android');
  }
  const [program] = filesIn(join(main, 'java'), /^MainApplication\.kt$/);
  if (readFileSync(program, 'utf8').includes('BrazeActivityLifecycleCallbackListener') !== hasKeys) {
    fault(
      `Customer messaging ${hasKeys ? 'hears of one session only' : 'is there without its key'} on Android`,
    );
  }
  const receives = (application.service ?? []).some(({ $ }) => /Braze/.test($['android:name']));
  // The setting and the service must both be there with keys and both be absent without them. Half
  // of the pair is a fault in either build.
  if (isMessaging !== hasKeys || receives !== hasKeys) {
    fault(`Customer messaging ${hasKeys ? 'gets no messages' : 'is there without its key'} on Android`);
  }
  const isFacebook = 'com.facebook.sdk.ApplicationId' in settings;
  if (isFacebook !== hasKeys)
    fault(`Facebook ${hasKeys ? 'lacks its id' : 'is there without its key'} on Android`);
}

function checkApple(project, config, hasKeys, needed, fault) {
  const ios = join(project, 'ios');
  // The first `Info.plist` found decides which folder is the app's target. The entitlements, icons
  // and `AppDelegate.swift` are then sought in that folder.
  const [information] = filesIn(ios, /^Info\.plist$/);
  const target = join(information, '..');
  const read = (file) => plist.parse(readFileSync(file, 'utf8'));
  const info = read(information);
  for (const [name, library] of needed) {
    // An empty text counts as missing, just like an absent one.
    if (!info[name]) fault(`${nameOf(library)} refers to what needs the text ${name}`);
  }
  if (!info.UIApplicationSceneManifest) fault('An app built with the current Xcode ends at launch');
  // No library calls this: Apple's own menus do, over web pages and when files are shared.
  if (!info.NSPhotoLibraryAddUsageDescription) fault('iPhones end the app when a rider saves a picture');
  const schemes = info.CFBundleURLTypes.flatMap(({ CFBundleURLSchemes }) => CFBundleURLSchemes);
  // These follow from the values in `serviceKeys` and must change with them: the id 4711 gets "fb"
  // in front, and the Google client id is written with its parts in reverse order.
  const own = hasKeys ? ['fb4711', 'com.googleusercontent.apps.12-ab'] : [];
  for (const scheme of [...config.scheme, ...own]) {
    if (!schemes.includes(scheme)) fault(`No link with ${scheme}:// opens the app on iPhones`);
  }
  if (info.OneSignal_suppress_launch_urls !== true) fault('A tapped message opens a browser on iPhones');
  if (!info.UIBackgroundModes?.includes('remote-notification'))
    fault('iPhones get no messages in the background');
  // iOS limits how many schemes an app may ask about with `canOpenURL`. Exactly 50 still pass.
  if (info.LSApplicationQueriesSchemes.length > 50) fault('iPhones answer for 50 other apps at most');

  const [rights] = filesIn(target, /\.entitlements$/).map(read);
  const { host } = new URL(config.extra.deepLinkUrl);
  if (!rights['com.apple.developer.associated-domains']?.includes(`applinks:${host}`))
    fault(`Links to ${host} open no app on iPhones`);
  if (!rights['aps-environment']) fault('iPhones get no messages');
  if (!filesIn(join(target, 'Images.xcassets/AppIcon.appiconset'), /\.png$/).length)
    fault('The app has no icon on iPhones');

  const podfile = readFileSync(join(ios, 'Podfile'), 'utf8');
  if (!podfile.includes("ENV['ONESIGNAL_DISABLE_LOCATION']"))
    fault('The push service would watch the position of iPhones');
  const program = readFileSync(join(target, 'AppDelegate.swift'), 'utf8');
  if (program.includes('BrazeReactInitializer.configure') !== hasKeys) {
    fault(`Customer messaging ${hasKeys ? 'lacks its native half' : 'is there without its key'} on iPhones`);
  }
}

/**
 * Prepares one build in a folder of its own and gives its faults, each starting with `name`. The
 * checks add to the list through `fault` and carry on, so one run shows everything it finds.
 */
async function check(name, keys) {
  const faults = [];
  // Compares the object itself, so a caller has to pass `allKeys` and not a copy of it.
  const hasKeys = keys === allKeys;
  const fault = (text) => faults.push(`${name}: ${text}`);
  const project = join(scratch, hasKeys ? 'all-keys' : 'no-keys');
  mkdirSync(project);
  // These are copied because preparing the projects can change files such as `package.json`, which
  // must not happen in the repository.
  for (const file of ['app.config.ts', 'package.json', 'tsconfig.json', 'index.ts', 'tenants']) {
    cpSync(fromRoot(file), join(project, file), { recursive: true });
  }
  // Links spare copying large folders, but whatever writes through them writes into the
  // repository. The type `junction` matters on Windows alone, where it needs no special rights.
  for (const folder of ['node_modules', 'assets', 'modules'])
    symlinkSync(fromRoot(folder), join(project, folder), 'junction');
  const env = { ...keys, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_GIT_STATUS: '1' };
  const expo = (...args) => run('expo', args, { env });
  const [prepared, described] = await Promise.all([
    expo('prebuild', project, '--no-install'),
    expo('config', project, '--type', 'public', '--json'),
  ]);
  // Without prepared projects the checks below would have no files to read, so the tool's output
  // is the one fault reported.
  if (prepared.code) return [`${name}: the projects could not be prepared\n${prepared.output}`];
  // The tool may print other lines before the JSON, so reading starts at the first brace.
  const config = JSON.parse(described.output.slice(described.output.indexOf('{')));
  await checkAndroid(project, config, hasKeys, await readClaims(), fault);
  checkApple(project, config, hasKeys, neededTexts(), fault);
  await checkLicences(hasKeys, env, fault);
  // The podspecs belong to the libraries, which are the same in both builds, so looking at them
  // once avoids reporting each fault twice.
  if (!hasKeys) {
    checkPods(fault);
    checkBinaries({ libraries, nameOf, android: join(project, 'android'), fault });
  }
  return faults;
}

/**
 * Both builds can run side by side because they share no project folder and each gets its own
 * environment.
 */
const faults = (await Promise.all([check('Without keys', noKeys), check('With all keys', allKeys)])).flat();
for (const fault of faults) console.log(fault);
process.exit(faults.length ? 1 : 0);
