// Plain Node, no dependencies: the test command looks for the browser while the packages install.
import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import path from 'node:path';

const names = [
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
  'chrome.exe',
  'msedge.exe',
];
const applications = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

function isProgram(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** The Chromium for the browser tests: the one CHROMIUM names, else the first on the PATH. */
export function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? '').split(path.delimiter);
  const onPath = names.flatMap((name) => folders.map((folder) => path.join(folder, name)));
  return [...onPath, ...applications].find(isProgram);
}

/** Finds the browser; on Debian, as root, installs it if there is none. */
export function installBrowser() {
  const apt = (...args) =>
    spawnSync('apt-get', ['-qq', ...args], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    }).status === 0;

  if (!findBrowser() && process.getuid?.() === 0 && isProgram('/usr/bin/apt-get')) {
    console.log('Installing Chromium for the browser tests (once) …');
    apt('update') && apt('install', '-y', '--no-install-recommends', 'chromium');
  }
  const browser = findBrowser();
  if (browser && isProgram(browser)) return browser;
  throw new Error(
    `The browser tests need Chromium or Chrome. ${
      browser
        ? `CHROMIUM names ${browser}, which is no program.`
        : `Looked for ${names.join(', ')} on the PATH.`
    }\nInstall one (Debian: apt-get install chromium; macOS: brew install --cask chromium), or set CHROMIUM to its path.`,
  );
}
