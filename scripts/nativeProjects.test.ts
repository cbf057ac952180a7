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
const work = mkdtempSync(path.join(tmpdir(), 'native-projects-'));
afterAll(() => rmSync(work, { recursive: true }));

/** A build with the key of this package changes its files. */
const CRASHES = 'node_modules/instabug-reactnative';
const parts = [
  'app.json',
  'app.config.js',
  'package.json',
  'assets',
  'settings',
  'scripts',
  CRASHES,
];

/** Writes both native projects as a real build does, and returns a function that reads their files. */
async function prebuild(name: string, reports: typeof previewReports) {
  const folder = path.join(work, name);
  mkdirSync(folder);
  for (const part of parts)
    cpSync(path.join(root, part), path.join(folder, part), { recursive: true });
  for (const entry of readdirSync(path.join(root, 'node_modules'))) {
    const part = `node_modules/${entry}`;
    if (part !== CRASHES) symlinkSync(path.join(root, part), path.join(folder, part));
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

const matches = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map(([, it]) => it);

test.concurrent.each([
  { name: 'keyless', reports: sandbox.reports, unlinked: 4, permissions: [] },
  { name: 'keyed', reports: previewReports, unlinked: 0, permissions: ['POST_NOTIFICATIONS'] },
])(
  'the native projects of a $name build',
  async ({ name, reports, unlinked, permissions }) => {
    const read = await prebuild(name, reports);

    const info = read('ios/Tolvane/Info.plist');
    expect(info).toContain('<string>EXExpoAppSceneDelegate</string>');
    expect(read('ios/Tolvane/AppDelegate.swift')).not.toContain('startReactNative');
    expect(info).toMatch(/<key>NSAllowsArbitraryLoads<\/key>\s*<false\/>/);
    const schemes = matches(info, /<key>CFBundleURLSchemes<\/key>\s*<array>(.*?)<\/array>/gs);
    expect(schemes.map((list) => matches(list ?? '', /<string>(.*)</g))).toEqual([
      ['tolvane', 'norvix', 'norvix-dev', 'app.tolvane.wallet'],
    ]);
    // An iPhone ends an app that requests a permission without such a description.
    expect(matches(info, /<key>NS(\w+)UsageDescription/g)).toEqual([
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
    const asked = matches(
      manifest,
      /<uses-permission android:name="android\.permission\.(\w+)"(?!.*remove)/g,
    );
    expect(asked.sort()).toEqual(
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
    expect(matches(manifest, /<data android:scheme="([\w-]+)"/g).slice(1)).toEqual([
      'tolvane',
      'norvix',
      'norvix-dev',
    ]);

    const excluded = /exclude(?: =|:) (\[.*?\])/;
    for (const file of ['android/settings.gradle', 'ios/Podfile'])
      expect(JSON.parse(excluded.exec(read(file))?.[1] ?? '')).toHaveLength(unlinked);
    if (reports.crashToken)
      expect(read(`${CRASHES}/android/build.gradle`)).not.toMatch(/jcenter|mvn/);
  },
  120_000,
);
