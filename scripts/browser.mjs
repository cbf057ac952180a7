// Plain Node, no dependencies: the browser is installed while the packages are.
import { accessSync, constants } from 'node:fs';
import path from 'node:path';
import { succeeds } from './install.mjs';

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

/** Makes sure that there is a browser: on Debian, as root, it is installed. */
export async function installBrowser() {
  if (!findBrowser() && process.getuid?.() === 0 && isProgram('/usr/bin/apt-get')) {
    console.log('Installing Chromium for the browser tests (once) …');
    const quietly = { DEBIAN_FRONTEND: 'noninteractive' };
    const install = ['-qq', 'install', '-y', '--no-install-recommends', 'chromium'];
    (await succeeds('apt-get', ['-qq', 'update'], quietly)) &&
      (await succeeds('apt-get', install, quietly));
  }
  const browser = findBrowser();
  if (browser && isProgram(browser)) return;
  console.error(
    browser
      ? `CHROMIUM names ${browser}, which is no program.`
      : `The browser tests need Chromium or Chrome. Looked for ${names.join(', ')} on the PATH.`,
  );
  console.error('Install one (Debian: apt-get install chromium), or set CHROMIUM to its path.');
  process.exit(1);
}
