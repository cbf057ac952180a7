import { execFile } from 'node:child_process';
import { createHash } from 'node:crypto';
import {
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import path from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { promisify } from 'node:util';
import { previewReports } from '../sandbox/previewReports';
import { checkLoading, readChunkReport } from './loading';
import { pageScript, pageWithPolicy } from './pages';
import { chosenSettings } from './settings';

export const root = path.join(__dirname, '..');

const folders = ['src', 'libs', 'assets', 'public', 'settings', 'metro'];
const files = [
  'index.ts',
  'app.json',
  'app.config.js',
  'scripts/reportingPackages.js',
  'metro.config.js',
  'babel.config.js',
  'package-lock.json',
  'tsconfig.json',
];

type Bundle = 'preview' | 'phones' | 'reporting' | 'users' | 'kit' | 'blank' | 'rows';
/** More source folders, for bundles that show something other than the wallet. */
const extraFolders: Partial<Record<Bundle, string[]>> = {
  kit: ['kit'],
  blank: ['scripts/bench'],
  rows: ['scripts/bench'],
};

function sourceHash(kind: Bundle): string {
  const inFolders = [...folders, ...(extraFolders[kind] ?? [])]
    .map((folder) => path.join(root, folder))
    .filter((folder) => existsSync(folder))
    .flatMap((folder) => readdirSync(folder, { recursive: true, withFileTypes: true }))
    .filter((entry) => entry.isFile() && !entry.name.includes('.test.'))
    .map((entry) => path.join(entry.parentPath, entry.name));
  const hash = createHash('sha256');
  for (const file of [...inFolders.sort(), ...files.map((name) => path.join(root, name))]) {
    hash.update(`${path.relative(root, file)}\n`).update(readFileSync(file));
  }
  return hash.digest('hex').slice(0, 16);
}

/** Runs `expo export`. The environment determines the kind of build (see metro.config.js). */
async function exportApp(args: string[], environment: Record<string, string> = {}): Promise<void> {
  const cli = path.join(root, 'node_modules/expo/bin/cli');
  try {
    await promisify(execFile)(process.execPath, [cli, 'export', ...args], {
      cwd: root,
      env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...environment },
      maxBuffer: 1e8,
    });
  } catch (error) {
    const { stdout = '', stderr = '' } = error as { stdout?: string; stderr?: string };
    throw new Error(`The app could not be bundled.\n${stdout}${stderr}`);
  }
}

/**
 * Returns the folder of a bundle, which is built only if a source has changed. "phones" is the
 * JavaScript of Android and iOS, and "reporting" that of an Android build with keys for push,
 * attribution and crash reports. The others are for the browser: "preview" is for the tests and the
 * simulated phones, "users" is the web build, "kit" shows the widgets, "blank" an empty page for
 * comparison, and "rows" measures how fast a long list follows the state.
 *
 * Each state of the sources has a folder of its own that never changes, so that parallel runs do not
 * disturb each other.
 */
async function bundle(kind: Bundle): Promise<string> {
  const bundles = path.join(root, 'dist/bundles');
  const folder = path.join(bundles, `${kind}-${sourceHash(kind)}`);
  const lock = `${folder}.lock`;
  mkdirSync(bundles, { recursive: true });
  while (!existsSync(folder)) {
    if (isBeingBuilt(lock)) {
      await setTimeout(200);
      continue;
    }
    writeFileSync(lock, String(process.pid));
    console.log('Bundling the app …');
    const temporary = `${folder}.${process.pid}`;
    try {
      if (kind === 'phones') await exportPhones(temporary);
      else if (kind === 'reporting') await exportWithReports(temporary);
      else await exportPages(kind, temporary);
      if (!existsSync(folder)) renameSync(temporary, folder);
    } finally {
      rmSync(temporary, { recursive: true, force: true });
      rmSync(lock, { force: true });
    }
  }
  removeOldBundles(bundles, folder);
  return folder;
}

export const browserBundle = (kind: Exclude<Bundle, 'phones' | 'reporting'> = 'preview') =>
  bundle(kind);
export const phoneBundles = () => bundle('phones');
export const reportingBundle = () => bundle('reporting');

const exportPages = (kind: Bundle, folder: string) =>
  exportApp(['-p', 'web', '--source-maps', '--output-dir', folder], { WALLET_BUILD: kind });

const exportPhones = (folder: string) =>
  exportApp(['-p', 'android', '-p', 'ios', '--no-bytecode', '--output-dir', folder], {
    WALLET_SETTINGS: 'sandbox',
  });

async function exportWithReports(folder: string): Promise<void> {
  const { settings } = chosenSettings('sandbox');
  const file = `${folder}.json`;
  writeFileSync(file, JSON.stringify({ ...settings, reports: previewReports }));
  try {
    await exportApp(['-p', 'android', '--no-bytecode', '--output-dir', folder], {
      // A settings file is named by its path from `settings`, without `.json`.
      WALLET_SETTINGS: path.relative(path.join(root, 'settings'), folder),
    });
  } finally {
    rmSync(file);
  }
}

/** Returns whether the process that has written the lock is still running. */
function isBeingBuilt(lock: string): boolean {
  try {
    return process.kill(Number(readFileSync(lock, 'utf8')), 0);
  } catch {
    return false;
  }
}

/** A bundle that has not been used for this long is deleted. */
const MAX_UNUSED_MS = 86_400_000;

function removeOldBundles(bundles: string, used: string): void {
  const now = new Date();
  utimesSync(used, now, now);
  for (const name of readdirSync(bundles)) {
    const bundle = path.join(bundles, name);
    const unusedFor = now.getTime() - (statSync(bundle, { throwIfNoEntry: false })?.mtimeMs ?? 0);
    if (unusedFor > MAX_UNUSED_MS) rmSync(bundle, { recursive: true, force: true });
  }
}

/** Returns the source files of the simulated phone that a browser bundle contains. */
const simulatedPhoneFiles = (bundle: string): string[] =>
  Object.keys(readChunkReport(bundle).graph).filter((file) =>
    file.startsWith('src/platform/preview/'),
  );

interface WebBuild {
  /** By default the settings that WALLET_SETTINGS names. */
  settings?: WalletSettings;
  folder?: string;
}

/** Writes the web build for users, which any static web server can serve. */
export async function exportWeb({
  settings = chosenSettings().settings,
  folder = path.join(root, 'dist/web'),
}: WebBuild = {}): Promise<{ kilobytes: number }> {
  const bundle = await browserBundle('users');
  const firstLoad = checkLoading(bundle);
  const leaked = simulatedPhoneFiles(bundle);
  if (leaked.length > 0) throw new Error(`The web build contains a simulated phone: ${leaked}`);
  if (simulatedPhoneFiles(await browserBundle()).length === 0) {
    throw new Error(
      'The preview bundle contains no simulated phone either, so this check looks in the wrong folder.',
    );
  }

  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  cpSync(bundle, folder, {
    recursive: true,
    filter: (file) => !/(\.map|chunks\.json)$/.test(file),
  });
  writeFileSync(path.join(folder, 'page.js'), pageScript('web', settings));
  const page = path.join(folder, 'index.html');
  writeFileSync(page, pageWithPolicy(readFileSync(page, 'utf8'), settings));
  return firstLoad;
}
