const { readFileSync, writeFileSync } = require('node:fs');
const {
  withAndroidManifest,
  withDangerousMod,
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
  const plugins = [...config.plugins, [withoutExpoModules, reportingPackagesWithoutKey(settings)]];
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
