// This file must not import packages, because it runs before they are installed.
import { spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { browserNames, findBrowser, isProgram } from './browser.mjs';

const readPackages = (file) => {
  try {
    return JSON.parse(readFileSync(new URL(`../${file}`, import.meta.url), 'utf8')).packages;
  } catch {
    return undefined;
  }
};

/** Returns whether node_modules matches the lock file, apart from optional packages for other systems. */
function isInstalled() {
  const locked = readPackages('package-lock.json');
  const installed = readPackages('node_modules/.package-lock.json');
  if (!installed) return false;
  return Object.entries(locked).every(
    ([path, { version, optional }]) =>
      path === '' || (installed[path] ? installed[path].version === version : optional),
  );
}

/** Runs a program, shows its errors, and returns whether it succeeded. */
const succeeds = (program, args, env = {}) =>
  new Promise((resolve) => {
    const child = spawn(program, args, {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, ...env },
      shell: process.platform === 'win32',
    });
    child.on('error', () => resolve(false));
    child.on('close', (code) => resolve(code === 0));
  });

/** Installs the packages of the lock file if necessary. Returns whether they are installed. */
export async function installPackages() {
  if (isInstalled()) return true;
  console.log('Installing the packages (about a minute, once) …');
  if (await succeeds('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])) return true;
  console.error('The packages could not be installed. Can this machine reach the npm registry?');
  return false;
}

/** Returns whether there is a browser. On Debian it is installed if this runs as root. */
export async function installBrowser() {
  if (!findBrowser() && process.getuid?.() === 0 && isProgram('/usr/bin/apt-get')) {
    console.log('Installing Chromium for the browser tests (once) …');
    const environment = { DEBIAN_FRONTEND: 'noninteractive' };
    const install = (name) =>
      succeeds('apt-get', ['-qq', 'install', '-y', '--no-install-recommends', name], environment);
    if (await succeeds('apt-get', ['-qq', 'update'], environment)) {
      // Older systems have no package of the headless shell.
      if (!(await install('chromium-headless-shell'))) await install('chromium');
    }
  }
  const browser = findBrowser();
  if (browser && isProgram(browser)) return true;
  console.error(
    browser
      ? `CHROMIUM names ${browser}, which is not a program.`
      : `The browser tests need Chromium or Chrome. Looked for ${browserNames.join(', ')} on the PATH.`,
  );
  console.error('Install one (Debian: apt-get install chromium), or set CHROMIUM to its path.');
  return false;
}
