/*
 * Runs the wallet on this machine with one server for each entry of `pages`, and prints their
 * addresses. The chosen settings decide whether a sandbox runs too, and `--live` whether the app
 * comes from Metro or from a finished bundle. Ports count up from `firstPort`: with 4100 the
 * sandbox gets 4100, the pages get 4101 to 4103 and Metro gets 4104.
 */
import { previewReports } from '../sandbox/previewReports';
import { seedList } from '../sandbox/seeds';
import { startSandbox } from '../sandbox/server';
import type { Mail } from '../sandbox/services/identity/outbox';
import { browserBundle } from './bundle';
import { startMetro } from './metro';
import { servePages } from './pages';
import { chosenSettings } from './settings';

const pages = [
  { target: 'android', title: 'Android', path: '/phone' },
  { target: 'ios', title: 'iPhone', path: '/phone' },
  { target: 'web', title: 'Web', path: '/' },
] as const;

const onMail = ({ to, code }: Mail) => console.log(`\nMail to ${to}: your code is ${code}`);

async function serve() {
  const firstPort = Number(process.env.PORT || 4100);
  const chosen = chosenSettings();
  const sandbox =
    chosen.name === 'sandbox' ? await startSandbox({ port: firstPort, onMail }) : undefined;
  // In the sandbox the preview values replace `reports` as a whole; other settings stay as they
  // were read.
  const settings = sandbox ? { ...sandbox.settings, reports: previewReports } : chosen.settings;
  const isLive = process.argv.includes('--live');
  const app = isLive ? startMetro(firstPort + 1 + pages.length) : await browserBundle();

  console.log('\nTolvane is running. Open it in a browser:\n');
  for (const [index, page] of pages.entries()) {
    const port = firstPort + 1 + index;
    // Waiting here means that an address is printed only once its server listens, and that a port
    // in use ends up in the `catch` below.
    const { origin } = await servePages({ target: page.target, settings, app, port });
    console.log(`  ${page.title.padEnd(9)}${origin}${page.path}`);
    if (sandbox && page.target === 'web') {
      console.log(
        `\nA site that asks the wallet for signatures:\n\n  ${sandbox.origin}/requester?web=${origin}`,
      );
    }
  }
  if (sandbox) {
    console.log('\nLog in with the recovery phrase of a user of the sandbox:\n');
    console.log(seedList());
    console.log('\nOr sign up with any e-mail address: the codes that are mailed appear here.');
  }
  console.log('\nCtrl+C stops it.');
}

// Without these handlers a signal would end only this process, and leave its child processes running.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());

serve().catch((error) => {
  const portInUse = `Port ${error.port} is in use. Is the wallet running already? PORT=4200 npm start uses other ports.`;
  console.error(error.code === 'EADDRINUSE' ? portInUse : error.message);
  // Servers that listen already would otherwise keep the process alive after the error.
  process.exit(1);
});
