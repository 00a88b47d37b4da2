import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/**
 * What libraries declare in parts that only a real build downloads. `version` is the one that somebody looked up.
 * After an update, look at the sources again, and write down what they say now.
 *
 * - `minSdk`: the lowest Android that the library permits in an app
 * - `ciphers`: which edition of Bouncy Castle's classes it brings. Android takes one edition.
 * - `files`: what several of its parts bring. Android takes each file once.
 * - `attributes`: what it claims in the manifest of the app
 * - `hasManifest`: whether Apple finds the privacy manifest that it wants from libraries. Without the member, nobody
 *   has found a word on it yet, and Xcode's privacy report tells.
 */
const binaries = {
  '@adyen/react-native': {
    version: '2.12.0',
    ciphers: 'jdk15to18',
    hasManifest: true,
    sources: ['github.com/Adyen/adyen-android: verification-metadata.xml', 'Adyen/adyen-ios issue 1650'],
  },
  '@braze/react-native-sdk': {
    version: '22.0.0',
    minSdk: 21,
    hasManifest: true,
    sources: ['braze.com/docs: About the Braze Android SDK', 'github.com/braze-inc/braze-swift-sdk'],
  },
  '@onfido/react-native-sdk': {
    version: '16.4.0',
    ciphers: 'jdk15to18',
    hasManifest: true,
    sources: ['its README, "NFC"', 'github.com/onfido/onfido-ios-sdk: CHANGELOG, 29.8.0'],
  },
  '@react-native-google-signin/google-signin': {
    version: '16.2.0',
    hasManifest: true,
    sources: ['github.com/google/GoogleSignIn-iOS: GoogleSignIn/Sources/Resources'],
  },
  '@rnmapbox/maps': {
    version: '10.3.5',
    hasManifest: true,
    sources: ['github.com/mapbox/mapbox-maps-ios: Sources/MapboxMaps'],
  },
  '@sentry/react-native': {
    version: '7.11.0',
    hasManifest: true,
    sources: ['github.com/getsentry/sentry-cocoa: Sources/Resources'],
  },
  '@stripe/stripe-react-native': {
    version: '0.64.0',
    minSdk: 23,
    hasManifest: true,
    sources: ['stripe/stripe-android pull request 12580', 'github.com/stripe/stripe-ios: StripeCore'],
  },
  '@usercentrics/react-native-sdk': {
    version: '2.24.1',
    sources: ['github.com/Usercentrics/react-native-sdk: README'],
  },
  '@veriff/react-native-sdk': {
    version: '11.2.0',
    minSdk: 26,
    ciphers: 'jdk18on',
    files: ['META-INF/versions/9/OSGI-INF/MANIFEST.MF'],
    sources: ['devdocs.veriff.com: Android SDK guide', 'bcgit/bc-java issue 1685'],
  },
  'lottie-react-native': {
    version: '7.3.8',
    hasManifest: true,
    sources: ['github.com/airbnb/lottie-ios: Lottie/Sources'],
  },
  'react-native-appsflyer': {
    version: '6.18.0',
    attributes: { 'android:fullBackupContent': 'its own', 'android:dataExtractionRules': 'its own' },
    hasManifest: true,
    sources: [
      'dev.appsflyer.com: Install Android SDK, backup rules',
      'AppsFlyerSDK/segment-appsflyer-ios issue 135',
    ],
  },
  'react-native-fbsdk-next': {
    version: '13.4.3',
    hasManifest: true,
    sources: ['github.com/facebook/facebook-ios-sdk: FBSDKCoreKit'],
  },
  'react-native-onesignal': {
    version: '5.5.13',
    hasManifest: true,
    sources: ['github.com/OneSignal/OneSignal-iOS-SDK: OneSignalCore'],
  },
  'support-chat': {
    version: '2.39.0',
    minSdk: 21,
    hasManifest: true,
    sources: [
      'support.zendesk.com: Announcing a new minimum Android version, which came with version 3',
      'developer.zendesk.com: release notes for iOS, 2.19.2',
    ],
  },
};

/** Publishers whose parts declare nothing that could stop a build. */
const harmless = /^(androidx|com\.(android|facebook|google|polidea|squareup)|io\.reactivex|org\.jetbrains)\b/;

const read = (file) => (existsSync(file) ? readFileSync(file, 'utf8') : '');
const isOlder = (one, other) => Number(one) < Number(other);

/** Native code of our own has no version. What counts there is what it downloads for either phone. */
function versionOf(folder, downloads) {
  const manifest = read(join(folder, 'package.json'));
  if (manifest) return JSON.parse(manifest).version;
  const pods = existsSync(join(folder, 'ios'))
    ? readdirSync(join(folder, 'ios')).filter((name) => name.endsWith('.podspec'))
    : [];
  const wanted = pods.flatMap((name) => [
    ...read(join(folder, 'ios', name)).matchAll(/dependency '\w+', '([^']+)'/g),
  ]);
  const versions = [...downloads.map((part) => part.split(':')[2]), ...wanted.map(([, version]) => version)];
  return [...new Set(versions)].join(' and ');
}

function readLibrary(folder) {
  const gradle = ['build.gradle', 'build.gradle.kts']
    .map((name) => read(join(folder, 'android', name)))
    .join('');
  const parts = [...gradle.matchAll(/^\s*(?:api|implementation)[\s(]+["']([\w.-]+:[\w.-]+:[^"']+)/gm)];
  const downloads = parts.map(([, part]) => part).filter((part) => !harmless.test(part));
  /** The number that a library sets by itself. Most follow the setting of the project. */
  const ownNumber = (name) => {
    const [, value = ''] = new RegExp(`^\\s*${name}(?:Version)?\\b(.*)`, 'm').exec(gradle) ?? [];
    return new RegExp(`['"]${name}`).test(value) ? undefined : /\d+/.exec(value)?.[0];
  };
  return {
    downloads,
    version: versionOf(folder, downloads),
    compileSdk: ownNumber('compileSdk'),
    minSdk: ownNumber('minSdk'),
  };
}

/** Compares what libraries declare with each other and with the native project of Android. */
export function checkBinaries({ libraries, nameOf, android, fault }) {
  const settings = Object.fromEntries(
    read(join(android, 'gradle.properties'))
      .split('\n')
      .map((line) => line.split('=')),
  );
  const project = read(join(android, 'build.gradle'));
  const app = read(join(android, 'app/build.gradle'));
  const editions = new Map();

  for (const folder of libraries) {
    const name = nameOf(folder);
    const { downloads, version, compileSdk, minSdk } = readLibrary(folder);
    const row = binaries[name];
    if (!row && downloads.length && !name.startsWith('expo')) {
      fault(`${name} downloads ${downloads[0]}: look up what that declares, for scripts/phones/binaries.mjs`);
    }
    if (row && row.version !== version) {
      fault(`${name} is ${version} now: look at the sources of its row in scripts/phones/binaries.mjs`);
    }
    const lowest = Math.max(row?.minSdk ?? 0, minSdk ?? 0);
    if (isOlder(settings['android.minSdkVersion'] ?? 24, lowest))
      fault(`${name} permits no Android before ${lowest}`);
    if (compileSdk && isOlder(compileSdk, 36) && !project.includes('compileSdk = rootProject')) {
      fault(`${name} is compiled for Android ${compileSdk}, and others need a newer one`);
    }
    if (row?.ciphers) editions.set(row.ciphers, name);
    for (const file of row?.files ?? []) {
      if (!settings['android.packagingOptions.excludes']?.includes(file))
        fault(`${name} brings ${file} twice`);
    }
    if (row?.hasManifest === false) fault(`Apple refuses ${name}, which has no privacy manifest`);
  }
  if (editions.size > 1 && !app.includes('org.bouncycastle')) {
    fault(`${[...editions.values()].join(' and ')} bring the same cipher classes in two editions`);
  }
}

/** What libraries claim in the manifest of the app without showing it in theirs. */
export const hiddenClaims = Object.entries(binaries)
  .filter(([, { attributes }]) => attributes)
  .map(([library, { attributes }]) => ({ library, attributes }));
