import { chromium } from '@playwright/test';
import { chooseNetwork, nameSheet } from '../../e2e/evmWallet';
import { enterPin, totalBalance } from '../../e2e/steps';
import { median } from '../../libs/bridge/median';
import { evmAddresses } from '../../sandbox/evm/addresses';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import { findBrowser } from '../browser.mjs';
import { LATENCY_MS, openPhone, setLatency } from './openWallet';
import { rounds } from './rounds';

const RUNS = 5;

/** The node and the explorer need only the address, so one round of parallel requests is enough. */
export default async function evmSwitch(): Promise<Figure> {
  const sandbox = await startSandbox();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const { control } = sandbox;
  const { page, stop } = await openPhone(browser, sandbox);
  const goTo = async (network: string, shown: string) => {
    await chooseNetwork(page, network);
    const start = performance.now();
    await enterPin(page);
    await totalBalance(page).getByText(shown).waitFor();
    return performance.now() - start;
  };
  const switchOnce = async (latency: number) => {
    await goTo('NVX Network', '$');
    await setLatency(control, latency);
    await control.requests(true);
    const time = await goTo('Ethereum', '$10,450.00');
    const requests = await control.requests();
    return { time, rounds: rounds(requests.filter(({ service }) => /^evm|forex/.test(service))) };
  };

  await control.world('evm.balance', 'ethereum', evmAddresses.alice);
  await enterPin(page);
  await goTo('Ethereum', '$10,450.00');
  await nameSheet(page).getByRole('button', { name: 'Close' }).click();
  const near = [];
  const far = [];
  for (let run = 0; run < RUNS; run++) {
    near.push(await switchOnce(0));
    far.push(await switchOnce(LATENCY_MS));
  }
  await browser.close();
  await stop();
  await sandbox.stop();

  const minRounds = Math.min(...far.map((run) => run.rounds));
  return {
    name: `From choosing Ethereum, the PIN typed at once, to the balances: ${minRounds} round(s) of ${LATENCY_MS} ms`,
    value: median(far.map(({ time }) => time)),
    unit: 'ms',
    beside: {
      name: 'with services at hand, plus 1 bare round trip',
      value: median(near.map(({ time }) => time)) + LATENCY_MS,
    },
  };
}
