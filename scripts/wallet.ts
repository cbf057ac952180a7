/*
 * Serves a finished browser bundle as three targets on consecutive ports, and prints the addresses
 * once all of them listen. Settings named `sandbox` also start a sandbox, whose own settings then
 * replace the chosen ones. By default the sandbox has port 4100 and the targets have 4101 to 4103.
 */
import { startSandbox } from '../sandbox/server';
import { browserBundle } from './bundle';
import { servePages, type Target } from './pages';
import { chosenSettings } from './settings';

const titles: Record<Target, string> = { android: 'Android', ios: 'iPhone', web: 'Web' };

async function startWallet() {
  const firstPort = Number(process.env.PORT || 4100);
  const chosen = chosenSettings();
  const inSandbox = chosen.name === 'sandbox';
  const sandbox = inSandbox ? await startSandbox({ port: firstPort }) : undefined;
  const settings = sandbox?.settings ?? chosen.settings;

  const app = await browserBundle();
  const lines = [];
  for (const [index, target] of (['android', 'ios', 'web'] as const).entries()) {
    const { origin } = await servePages({ target, settings, app, port: firstPort + 1 + index });
    lines.push(`  ${titles[target].padEnd(9)}${origin}${target === 'web' ? '' : '/phone'}`);
  }
  console.log(`\nTolvane is running. Open it in a browser:\n\n${lines.join('\n')}\n`);
  console.log('Ctrl+C stops it.');
}

startWallet().catch((error) => {
  const taken = error.code === 'EADDRINUSE';
  console.error(
    taken
      ? `Port ${error.port} is in use: is the wallet running already? PORT=4200 npm start takes other ports.`
      : error.message,
  );
  // Without this, servers that started before the error would keep the process running.
  process.exit(1);
});
