const { readFileSync, writeFileSync } = require('node:fs');
const {
  withAndroidManifest,
  withDangerousMod,
  withMainActivity,
  withPodfile,
  withSettingsGradle,
} = require('expo/config-plugins');
const { reportingPackagesWithoutKey } = require('./scripts/reportingPackages');
const { chosenSettings } = require('./scripts/settings');

// Adds to app.json what depends on the settings of the build.

/** @throws if Expo's template has changed, because the build would then contain the unused packages */
const replaceIn = (pattern, replacement) => (config) => {
  const { contents } = config.modResults;
  if (!pattern.test(contents)) throw new Error(`The native project lacks ${pattern}`);
  config.modResults.contents = contents.replace(pattern, replacement);
  return config;
};

/**
 * Leaves unused Expo modules out of the native projects. react-native.config.js does the same with React
 * Native's modules.
 */
function withoutExpoModules(config, names) {
  const list = JSON.stringify(names);
  const gradle = replaceIn(
    /(expoAutolinking\.exclude = .*\n)?expoAutolinking\.useExpoModules\(\)/,
    `expoAutolinking.exclude = ${list}\nexpoAutolinking.useExpoModules()`,
  );
  const pods = replaceIn(/use_expo_modules!.*/, `use_expo_modules!(exclude: ${list})`);
  return withPodfile(withSettingsGradle(config, gradle), pods);
}

/**
 * Corrects which link the app reads at its start (`getInitialURL`). Android can end the app in the background and
 * restore it later.
 *
 * - The restored app receives the link again that had once started it. The user would see a site's payment a second
 *   time, perhaps hours later, and could pay twice.
 * - If a new link restores the app, React Native is not ready for it yet, and would lose it.
 */
function withCurrentLaunchLink(config) {
  const intent = 'android.content.Intent';
  const newLink = `  override fun onNewIntent(intent: ${intent}) {
    setIntent(intent)
    super.onNewIntent(intent)
  }
`;
  const isRestored = `savedInstanceState != null || (intent.flags and ${intent}.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0`;
  // The pattern also matches what an earlier run has written.
  const start =
    /(class MainActivity .*\{\n)[\s\S]*?(.*fun onCreate\(savedInstanceState.*\n)( *if \(savedInstanceState .*\n)?/;
  const replaced = `$1${newLink}$2    if (${isRestored}) intent.data = null\n`;
  return withMainActivity(config, replaceIn(start, replaced));
}

/**
 * Keeps the app upright on tablets and unfolded phones, where Android 16 would ignore the orientation in app.json. The
 * sizes in src/platform/layout are computed only once. Android will ignore this property, too, when the app targets API
 * level 37. On iPads `requireFullScreen` in app.json does the same.
 */
const withFixedOrientation = (config) =>
  withAndroidManifest(config, (changed) => {
    const name = 'android.window.PROPERTY_COMPAT_ALLOW_RESTRICTED_RESIZABILITY';
    changed.modResults.manifest.application[0].property = [
      { $: { 'android:name': name, 'android:value': 'true' } },
    ];
    return changed;
  });

/** Our backup rules keep the keys out of backups. The attribution library would replace these rules. */
const withOwnBackupRules = (config) =>
  withAndroidManifest(config, (changed) => {
    changed.modResults.manifest.application[0].$['tools:replace'] =
      'android:allowBackup,android:dataExtractionRules,android:fullBackupContent';
    return changed;
  });

/**
 * The crash library adds two repositories to every project: jcenter, which no longer exists in
 * Gradle 9, and a private one of its vendor. The project's own repositories have all that the library
 * needs, so these lines are deleted from its build script in node_modules.
 */
const withoutCrashRepositories = (config) =>
  withDangerousMod(config, [
    'android',
    (changed) => {
      const file = require.resolve('instabug-reactnative/android/build.gradle');
      const script = readFileSync(file, 'utf8');
      writeFileSync(file, script.replace(/^rootProject\.allprojects \{.*^\}\n/ms, ''));
      return changed;
    },
  ]);

module.exports = ({ config }) => {
  const { name, settings } = chosenSettings();
  const { pushAccount, pushToken, attributionKey, crashToken } = settings.reports;
  const plugins = [
    ...config.plugins,
    withCurrentLaunchLink,
    withFixedOrientation,
    [withoutExpoModules, reportingPackagesWithoutKey(settings)],
  ];
  const android = { ...config.android };
  if (attributionKey) plugins.push('react-native-appsflyer', withOwnBackupRules);
  if (crashToken) plugins.push(withoutCrashRepositories);
  if (pushAccount) {
    android.googleServicesFile = `./settings/${name}.google-services.json`;
    android.permissions = [...(android.permissions ?? []), 'android.permission.POST_NOTIFICATIONS'];
    plugins.push([
      '@clevertap/clevertap-expo-plugin',
      {
        accountId: pushAccount,
        accountToken: pushToken,
        android: { features: { enablePush: true }, defaultNotificationChannelId: 'General' },
        ios: { mode: 'production' },
      },
    ]);
  }
  return { ...config, android, plugins };
};
