import { execFile } from 'node:child_process';
import {
  cpSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { promisify } from 'node:util';
import { afterAll, expect, test } from 'vitest';
import { previewReports } from '../sandbox/previewReports';
import sandbox from '../settings/sandbox.json';

const root = path.join(import.meta.dirname, '..');
const workFolder = mkdtempSync(path.join(tmpdir(), 'native-projects-'));
afterAll(() => rmSync(workFolder, { recursive: true }));

/** A build with a key for crash reports changes files of this package, so each project gets a copy of it. */
const CRASH_REPORTER = 'node_modules/instabug-reactnative';
const copiedParts = [
  'app.json',
  'app.config.js',
  'package.json',
  'assets',
  'settings',
  'scripts',
  CRASH_REPORTER,
];

/** Writes both native projects as a real build does, and returns a function that reads their files. */
async function prebuild(name: string, reports: typeof previewReports) {
  const folder = path.join(workFolder, name);
  mkdirSync(folder);
  for (const part of copiedParts)
    cpSync(path.join(root, part), path.join(folder, part), { recursive: true });
  for (const entry of readdirSync(path.join(root, 'node_modules'))) {
    const part = `node_modules/${entry}`;
    if (part !== CRASH_REPORTER) symlinkSync(path.join(root, part), path.join(folder, part));
  }
  const settings = path.join(folder, 'settings', name);
  writeFileSync(`${settings}.json`, JSON.stringify({ ...sandbox, reports }));
  writeFileSync(`${settings}.google-services.json`, '{}');
  const cli = path.join(root, 'node_modules/expo/bin/cli');
  await promisify(execFile)(process.execPath, [cli, 'prebuild', '--no-install'], {
    cwd: folder,
    env: {
      ...process.env,
      CI: '1',
      EXPO_OFFLINE: '1',
      EXPO_NO_TELEMETRY: '1',
      WALLET_SETTINGS: name,
    },
  });
  return (file: string) => readFileSync(path.join(folder, file), 'utf8');
}

/** Returns the first group of each match. */
const allMatches = (text: string, pattern: RegExp) =>
  [...text.matchAll(pattern)].map(([, group]) => group);

test.concurrent.each([
  { name: 'not-reporting', reports: sandbox.reports, unlinked: 4, permissions: [] },
  { name: 'reporting', reports: previewReports, unlinked: 0, permissions: ['POST_NOTIFICATIONS'] },
])(
  'the build $name links only the packages and requests only the permissions that it needs',
  async ({ name, reports, unlinked, permissions }) => {
    const read = await prebuild(name, reports);

    const info = read('ios/Tolvane/Info.plist');
    // Built with Xcode 27, an app that does not use scenes ends when it is launched.
    expect(info).toContain('<string>EXExpoAppSceneDelegate</string>');
    expect(read('ios/Tolvane/AppDelegate.swift')).not.toContain('startReactNative');
    expect(info).toMatch(/<key>NSAllowsArbitraryLoads<\/key>\s*<false\/>/);
    const schemes = allMatches(info, /<key>CFBundleURLSchemes<\/key>\s*<array>(.*?)<\/array>/gs);
    expect(schemes.map((list) => allMatches(list ?? '', /<string>(.*)</g))).toEqual([
      ['tolvane', 'norvix', 'norvix-dev', 'app.tolvane.wallet'],
    ]);
    // iOS terminates an app that requests a permission without a usage description.
    expect(allMatches(info, /<key>NS(\w+)UsageDescription/g)).toEqual([
      'Camera',
      'Contacts',
      'FaceID',
      'PhotoLibraryAdd',
      'PhotoLibrary',
    ]);
    expect(info).not.toContain('Allow $(PRODUCT_NAME)');

    const manifest = read('android/app/src/main/AndroidManifest.xml');
    expect(manifest).toContain('android:allowBackup="false"');
    expect(manifest).not.toContain('usesCleartextTraffic');
    // The app's sizes are computed only once, so it must not turn with a tablet.
    expect(manifest).toMatch(/ALLOW_RESTRICTED_RESIZABILITY" android:value="true"/);
    expect(info).not.toContain('Landscape');
    const requested = allMatches(
      manifest,
      /<uses-permission android:name="android\.permission\.(\w+)"(?!.*remove)/g,
    );
    expect(requested.sort()).toEqual(
      [
        'CAMERA',
        'INTERNET',
        'READ_CONTACTS',
        'USE_BIOMETRIC',
        'USE_FINGERPRINT',
        'VIBRATE',
        'WRITE_EXTERNAL_STORAGE',
        ...permissions,
      ].sort(),
    );
    // The first scheme belongs to a query for browsers, and the others are the app's own.
    expect(allMatches(manifest, /<data android:scheme="([\w-]+)"/g).slice(1)).toEqual([
      'tolvane',
      'norvix',
      'norvix-dev',
    ]);

    // An old link must not be followed again when Android restores the app, and a new one must not be lost.
    const activity = read('android/app/src/main/java/app/tolvane/wallet/MainActivity.kt');
    expect(activity).toMatch(
      /onCreate\(.*\n +if \(savedInstanceState != null .* intent\.data = null\n/,
    );
    expect(activity).toMatch(/onNewIntent\(.*\n +setIntent\(intent\)\n/);

    const excluded = /exclude(?: =|:) (\[.*?\])/;
    for (const file of ['android/settings.gradle', 'ios/Podfile'])
      expect(JSON.parse(excluded.exec(read(file))?.[1] ?? '')).toHaveLength(unlinked);
    // app.config.js removes the repositories that the crash reporter adds.
    if (reports.crashToken)
      expect(read(`${CRASH_REPORTER}/android/build.gradle`)).not.toMatch(/jcenter|mvn/);
  },
  120_000,
);
