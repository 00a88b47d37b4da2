import { join } from 'node:path';
import type { ExpoConfig } from 'expo/config';
import type { TenantBuild } from './build';
import {
  withBackupRules,
  withCustomerMessaging,
  withMatchingLibraries,
  withOwnPushLinks,
  withPhotosForPages,
} from './native-parts';

const leftOut: string[] = require('./left-out');

/**
 * What the phone's libraries need in the native projects. A service whose key the machine doesn't know is
 * left out, and the app runs without it.
 */
export function nativeSettings(tenant: TenantBuild, folder: string, addresses: unknown[]) {
  const { env } = process;
  const { name } = tenant;
  const launcher = join('tenants', folder, 'assets/launcher');
  const build = Number(env.BUILD_NUMBER ?? 1);
  // Only the provider of identity checks records sound. If any library declined the microphone, the build
  // would take it from all.
  const microphonePermission = `${name} records your voice only where the check of your identity asks for a video.`;

  const whereYouAre = `${name} shows the vehicles around you and the way to yours.`;

  const plugins: ExpoConfig['plugins'] = [
    [
      'expo-splash-screen',
      {
        image: join(launcher, 'splash.png'),
        imageWidth: 200,
        backgroundColor: tenant.extra.splash.background,
      },
    ],
    [
      'expo-build-properties',
      {
        // Apple ends apps at launch that are built with its current tools and don't start by scenes.
        ios: { enableSceneSupport: true },
        android: {
          // The providers of identity checks support no older Android.
          minSdkVersion: 26,
          // Several libraries bring this file, and no app reads it.
          packagingOptions: { exclude: ['META-INF/versions/9/OSGI-INF/MANIFEST.MF'] },
          // The local operator answers without a certificate, so its builds permit plain HTTP.
          usesCleartextTraffic: addresses.some((each) => String(each).startsWith('http://')),
          extraMavenRepos: ['https://zendesk.jfrog.io/artifactory/repo', 'https://cdn.veriff.me/android/'],
          manifestQueries: {
            intent: opened.map((scheme) => ({ action: 'VIEW', data: { scheme } })),
          },
        },
      },
    ],
    'expo-asset',
    // The icon font is built in, so that no button waits for its icon.
    ['expo-font', { fonts: ['./assets/icons/RiderIcons.ttf'] }],
    'expo-image',
    'expo-sharing',
    'expo-web-browser',
    'expo-apple-authentication',
    [
      'expo-location',
      {
        locationWhenInUsePermission: whereYouAre,
        // The app never asks for the position at all times. Apple wants a text for whatever a library could
        // ask for.
        locationAlwaysPermission: whereYouAre,
        locationAlwaysAndWhenInUsePermission: whereYouAre,
        motionUsagePermission: `${name} turns the map with you.`,
      },
    ],
    [
      'expo-camera',
      {
        cameraPermission: `${name} scans the codes on vehicles and takes the photos that a ride needs.`,
        microphonePermission,
      },
    ],
    [
      'expo-image-picker',
      {
        photosPermission: `${name} lets you choose photos of your documents.`,
        cameraPermission: `${name} scans the codes on vehicles and takes the photos that a ride needs.`,
        microphonePermission,
      },
    ],
    [
      'expo-calendar',
      { calendarPermission: `${name} adds your bookings to your calendar.`, remindersPermission: false },
    ],
    [
      'expo-local-authentication',
      { faceIDPermission: `${name} makes sure that it is you who takes a booked vehicle.` },
    ],
    ['expo-secure-store', { faceIDPermission: false }],
    [
      'react-native-ble-plx',
      {
        bluetoothAlwaysPermission: `${name} opens and closes the lock of the vehicle beside you.`,
      },
    ],
    '@rnmapbox/maps',
    [
      '@stripe/stripe-react-native',
      // Apple ties the operator's name for payments to the app. Without it the payment sheet has no Apple
      // Pay.
      { merchantIdentifier: env.APPLE_MERCHANT_ID ?? '', enableGooglePay: true },
    ],
  ];

  if (env.APPS_FLYER_DEV_KEY) plugins.push('react-native-appsflyer');
  if (env.SENTRY_ORG && env.SENTRY_PROJECT) {
    plugins.push([
      '@sentry/react-native',
      { organization: env.SENTRY_ORG, project: env.SENTRY_PROJECT, url: env.SENTRY_URL },
    ]);
  }
  if (env.GOOGLE_IOS_CLIENT_ID) {
    const iosUrlScheme = env.GOOGLE_IOS_CLIENT_ID.split('.').reverse().join('.');
    plugins.push(['@react-native-google-signin/google-signin', { iosUrlScheme }]);
  }
  // With the one and without the other, its button would end the app.
  const facebookAppId = env.FACEBOOK_CLIENT_TOKEN && env.FACEBOOK_APP_ID;
  if (facebookAppId) {
    plugins.push([
      'react-native-fbsdk-next',
      {
        appID: facebookAppId,
        clientToken: env.FACEBOOK_CLIENT_TOKEN,
        displayName: name,
        scheme: `fb${facebookAppId}`,
        // Facebook gets the rider's sign-in and nothing else: no events, no advertising identifier.
        isAutoInitEnabled: false,
        autoLogAppEventsEnabled: false,
        advertiserIDCollectionEnabled: false,
      },
    ]);
  }

  return {
    plugins,
    /** Settings that no library's own plugin makes. They come last, as they mend what those leave. */
    complete: (config: ExpoConfig) =>
      [withBackupRules, withMatchingLibraries, withPhotosForPages, withOwnPushLinks].reduce(
        (made, withPart) => withPart(made),
        leftOut.includes('@braze/react-native-sdk')
          ? config
          : withCustomerMessaging(config, { senderId: env.BRAZE_SENDER_ID }),
      ),
    android: {
      versionCode: build,
      adaptiveIcon: {
        foregroundImage: join(launcher, 'foreground.png'),
        monochromeImage: join(launcher, 'foreground.png'),
        backgroundColor: tenant.colors.primary,
      },
      // Google's description of the project that delivers messages.
      googleServicesFile: env.GOOGLE_SERVICES_FILE,
      blockedPermissions: [
        'com.google.android.gms.permission.AD_ID',
        'android.permission.SYSTEM_ALERT_WINDOW',
      ],
    },
    ios: {
      buildNumber: String(build),
      usesAppleSignIn: true,
      // Xcode turns "development" into the store's form when it makes an archive.
      entitlements: { 'aps-environment': 'development' },
      infoPlist: {
        LSApplicationQueriesSchemes: opened,
        // Apple's own menus save pictures, from web pages and when files are shared.
        NSPhotoLibraryAddUsageDescription: `${name} saves the pictures that you choose to keep.`,
        UIBackgroundModes: ['remote-notification'],
        OneSignal_suppress_launch_urls: true,
        // Apple wants this text because a library for identity checks could read chips. The app switches that off.
        NFCReaderUsageDescription: `${name} reads the chip of your document only where the check of your identity asks for it.`,
      },
    },
    /** Public names of the app at the providers; the running app needs them too. */
    extra: { facebookAppId, googleIosClientId: env.GOOGLE_IOS_CLIENT_ID },
  };
}

/** Addresses of other apps that the app may ask about: both systems answer only for those named here. */
const opened = [
  'https',
  'tel',
  'mailto',
  'sms',
  'geo',
  'google.navigation',
  'comgooglemaps',
  'maps',
  'waze',
  'market',
  'itms-apps',
  'whatsapp',
  'tg',
  'fb-messenger',
  'instagram',
];
