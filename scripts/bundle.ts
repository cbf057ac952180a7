import { execFile } from 'node:child_process';
import { createHash } from 'node:crypto';
import {
  existsSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  utimesSync,
} from 'node:fs';
import path from 'node:path';
import { promisify } from 'node:util';

export const root = path.join(__dirname, '..');

const sources = ['src', 'libs', 'assets', 'public'];
const single = ['index.ts', 'app.json', 'metro.config.js', 'package-lock.json', 'tsconfig.json'];

function sourceHash(): string {
  const hash = createHash('sha256');
  const folders = sources.filter((folder) => existsSync(path.join(root, folder)));
  const files = folders.flatMap((folder) =>
    readdirSync(path.join(root, folder), { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile() && !entry.name.includes('.test.'))
      .map((entry) => path.join(entry.parentPath, entry.name)),
  );
  for (const file of [...files.sort(), ...single.map((name) => path.join(root, name))]) {
    hash.update(`${path.relative(root, file)}\n`).update(readFileSync(file));
  }
  return hash.digest('hex').slice(0, 16);
}

/** Runs `expo export`; `env` chooses the kind of build (see metro.config.js). */
export async function exportApp(args: string[], env: Record<string, string> = {}): Promise<void> {
  const cli = path.join(root, 'node_modules/expo/bin/cli');
  try {
    await promisify(execFile)(process.execPath, [cli, 'export', ...args], {
      cwd: root,
      env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...env },
      maxBuffer: 1e8,
    });
  } catch (error) {
    const { stdout = '', stderr = '' } = error as { stdout?: string; stderr?: string };
    throw new Error(`The app could not be bundled.\n${stdout}${stderr}`);
  }
}

/**
 * The folder of the browser bundle that the tests and the previews use, made anew only when a
 * source has changed. Each state of the sources has a folder of its own, which never changes:
 * several runs at once do not disturb each other.
 */
export async function browserBundle(): Promise<string> {
  const bundles = path.join(root, 'dist/browser');
  const folder = path.join(bundles, sourceHash());
  if (!existsSync(folder)) {
    const unfinished = `${folder}.${process.pid}`;
    await exportApp(['-p', 'web', '--output-dir', unfinished]);
    if (existsSync(folder)) rmSync(unfinished, { recursive: true });
    else renameSync(unfinished, folder);
  }
  const now = new Date();
  utimesSync(folder, now, now);
  for (const name of readdirSync(bundles)) {
    const unused = now.getTime() - statSync(path.join(bundles, name)).mtimeMs;
    if (unused > 86_400_000) rmSync(path.join(bundles, name), { recursive: true, force: true });
  }
  return folder;
}

/** The web build for users: always the target "web", with the settings that WALLET_SETTINGS names. */
export async function exportWeb(): Promise<void> {
  const folder = path.join(root, 'dist/web');
  await exportApp(['-p', 'web', '--source-maps', '--output-dir', folder], { WALLET_BUILD: 'web' });
}

/** The JavaScript of both phone builds. */
export async function exportPhones(): Promise<void> {
  const folder = path.join(root, 'dist/phones');
  await exportApp(['-p', 'android', '-p', 'ios', '--no-bytecode', '--output-dir', folder]);
}
