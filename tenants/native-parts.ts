import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import {
  AndroidConfig,
  type ConfigPlugin,
  withAndroidManifest,
  withAppBuildGradle,
  withAppDelegate,
  withDangerousMod,
  withGradleProperties,
  withMainActivity,
  withMainApplication,
  withPodfile,
  withProjectBuildGradle,
} from 'expo/config-plugins';

/** Changes to the native projects that libraries ask for and bring no plugin for. */

type Insertion = [after: string, text: string];

/**
 * Inserts texts into a file of a template, or ends the preparation when the template has changed: the app
 * would build, and lack a part.
 */
function insert(source: string, insertions: Insertion[]) {
  return insertions.reduce((text, [after, added]) => {
    const [before, ...rest] = text.split(after);
    if (!rest.length) throw new Error(`The native project has no place for: ${added.trim()}`);
    return before + after + added + rest.join(after);
  }, source);
}

/**
 * Rules for what a new phone takes over from the old one. Sealed values open only where they were sealed, and
 * an installation counts once. Two libraries bring rules of their own, which Android refuses to choose from.
 */
const taken = `
    <include domain="sharedpref" path="."/>
    <exclude domain="sharedpref" path="SecureStore"/>
    <exclude domain="sharedpref" path="appsflyer-data"/>
    <exclude domain="sharedpref" path="appsflyer-purchase-data"/>`;
const backupRules = {
  rider_backup_rules: `<full-backup-content>${taken}
</full-backup-content>`,
  rider_data_extraction_rules: `<data-extraction-rules>
  <cloud-backup>${taken}
  </cloud-backup>
  <device-transfer>${taken}
  </device-transfer>
</data-extraction-rules>`,
};

export const withBackupRules: ConfigPlugin = (config) => {
  const withFiles = withDangerousMod(config, [
    'android',
    (step) => {
      const folder = join(step.modRequest.platformProjectRoot, 'app/src/main/res/xml');
      mkdirSync(folder, { recursive: true });
      for (const [name, rules] of Object.entries(backupRules)) {
        writeFileSync(join(folder, `${name}.xml`), `<?xml version="1.0" encoding="utf-8"?>\n${rules}\n`);
      }
      return step;
    },
  ]);
  return withAndroidManifest(withFiles, (step) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(step.modResults);
    Object.assign(application.$, {
      'android:fullBackupContent': '@xml/rider_backup_rules',
      'android:dataExtractionRules': '@xml/rider_data_extraction_rules',
      'tools:replace': 'android:fullBackupContent,android:dataExtractionRules',
    });
    return step;
  });
};

/**
 * Android's build stops when one library is compiled for an older Android than the others need, when a service has
 * compiled its part with a newer Kotlin than the app's, and when two bring different editions of the same cipher
 * classes. So all get the app's Android and one edition, and no Kotlin is refused for its number. With the fifth edition
 * of the network's library, React Native reaches nobody, so none may bring it.
 */
export const withMatchingLibraries: ConfigPlugin = (config) => {
  const withOneAndroid = withProjectBuildGradle(config, (step) => {
    step.modResults.contents = insert(step.modResults.contents, [
      [
        'apply plugin: "expo-root-project"\n',
        `subprojects { library ->
  library.tasks.withType(org.jetbrains.kotlin.gradle.tasks.KotlinCompile).configureEach {
    it.compilerOptions.freeCompilerArgs.add('-Xskip-metadata-version-check')
  }
  library.pluginManager.withPlugin('com.android.library') {
    library.androidComponents.finalizeDsl({ it.compileSdk = rootProject.ext.compileSdkVersion } as Action)
  }
}
`,
      ],
    ]);
    return step;
  });
  return withAppBuildGradle(withOneAndroid, (step) => {
    step.modResults.contents += `
configurations.configureEach {
  resolutionStrategy.eachDependency {
    def edition = ~/-jdk15(on|to18)$/
    if (it.requested.group == 'org.bouncycastle' && it.requested.name =~ edition) {
      it.useTarget('org.bouncycastle:' + (it.requested.name - edition) + '-jdk18on:1.84')
    }
    if (it.requested.group == 'com.squareup.okhttp3' && it.requested.version?.startsWith('5.')) {
      it.useVersion('4.12.0')
    }
  }
}
`;
    return step;
  });
};

/**
 * Web pages receive photos through an address that the payment library claims as well, for exports that this app
 * doesn't offer. Android would give it to only one of them.
 */
export const withPhotosForPages: ConfigPlugin = (config) =>
  withAndroidManifest(config, (step) => {
    const application: AndroidConfig.Manifest.ManifestApplication & { provider?: object[] } =
      AndroidConfig.Manifest.getMainApplicationOrThrow(step.modResults);
    application.provider = [
      ...(application.provider ?? []),
      { $: { 'android:name': 'com.reactnativestripesdk.StripeFileProvider', 'tools:node': 'remove' } },
    ];
    return step;
  });

/**
 * A tapped message opens the app, which follows its link. The push service would open a browser as well. It
 * also knows how to watch the rider's position, and leaves that part out only if it is told so.
 */
export const withOwnPushLinks: ConfigPlugin = (config) => {
  const withManifest = withAndroidManifest(config, (step) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(step.modResults);
    AndroidConfig.Manifest.addMetaDataItemToMainApplication(
      application,
      'com.onesignal.suppressLaunchURLs',
      'true',
    );
    return step;
  });
  const withGradle = withGradleProperties(withManifest, (step) => {
    step.modResults.push({ type: 'property', key: 'onesignal.disableLocation', value: 'true' });
    return step;
  });
  return withPodfile(withGradle, (step) => {
    step.modResults.contents = `ENV['ONESIGNAL_DISABLE_LOCATION'] = 'true'\n${step.modResults.contents}`;
    return step;
  });
};

interface Messaging {
  /** Google's number for the project that delivers messages to Android. */
  senderId?: string;
}

/** The service for customer messages waits until the app starts it, and then gets its pushes. */
export const withCustomerMessaging: ConfigPlugin<Messaging> = (config, { senderId }) => {
  const settings = [
    '<bool name="com_braze_enable_delayed_initialization">true</bool>',
    '<bool name="com_braze_handle_push_deep_links_automatically">true</bool>',
    ...(senderId
      ? [
          '<bool name="com_braze_firebase_cloud_messaging_registration_enabled">true</bool>',
          `<string translatable="false" name="com_braze_firebase_cloud_messaging_sender_id">${senderId}</string>`,
        ]
      : []),
  ];
  const waiting = withDangerousMod(config, [
    'android',
    (step) => {
      const folder = join(step.modRequest.platformProjectRoot, 'app/src/main/res/values');
      mkdirSync(folder, { recursive: true });
      writeFileSync(join(folder, 'braze.xml'), `<resources>\n  ${settings.join('\n  ')}\n</resources>\n`);
      return step;
    },
  ]);
  const withService = withAndroidManifest(waiting, (step) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(step.modResults);
    application.service = [
      ...(application.service ?? []),
      {
        $: { 'android:name': 'com.braze.push.BrazeFirebaseMessagingService', 'android:exported': 'false' },
        'intent-filter': [{ action: [{ $: { 'android:name': 'com.google.firebase.MESSAGING_EVENT' } }] }],
      },
    ];
    return step;
  });
  const withOpeningMessage = withMainActivity(withService, (step) => {
    step.modResults.contents = insert(step.modResults.contents, [
      ['import android.os.Bundle\n', 'import com.braze.reactbridge.BrazeReactUtils\n'],
      ['super.onCreate(null)\n', '    BrazeReactUtils.populateInitialPushPayloadFromIntent(intent)\n'],
    ]);
    return step;
  });
  // The service counts sessions, and each return to the app begins one.
  const withSessions = withMainApplication(withOpeningMessage, (step) => {
    step.modResults.contents = insert(step.modResults.contents, [
      ['import android.app.Application\n', 'import com.braze.BrazeActivityLifecycleCallbackListener\n'],
      [
        'super.onCreate()\n',
        '    registerActivityLifecycleCallbacks(BrazeActivityLifecycleCallbackListener())\n',
      ],
    ]);
    return step;
  });
  return withAppDelegate(withSessions, (step) => {
    step.modResults.contents = insert(step.modResults.contents, [
      ['import React\n', 'import BrazeKit\nimport braze_react_native_sdk\n'],
      [
        ') -> Bool {\n',
        `    BrazeReactInitializer.configure { configuration in
      configuration.push.automation = true
      // The app asks when the rider knows what for.
      configuration.push.automation.requestAuthorizationAtLaunch = false
    }
    BrazeReactUtils.sharedInstance().populateInitialPayload(fromLaunchOptions: launchOptions)
`,
      ],
    ]);
    return step;
  });
};
