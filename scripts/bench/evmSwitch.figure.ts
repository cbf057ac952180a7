/*
 * Measures how long the wallet takes to show the balances after a switch to Ethereum, with and
 * without added latency. Each measured switch starts from the NVX Network, and the log of requests
 * is emptied before it, so that its round trips can be counted. One switch beforehand gets the
 * sheet for the account's name out of the way.
 */
import { chromium } from '@playwright/test';
import { chooseNetwork, nameSheet } from '../../e2e/evmWallet';
import { enterPin, totalBalance } from '../../e2e/steps';
import { median } from '../../libs/bridge/median';
import { evmAddresses } from '../../sandbox/evm/addresses';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import { findBrowser } from '../browser.mjs';
import { countRoundTrips } from './countRoundTrips';
import { LATENCY_MS, openPhone, setLatency } from './openWallet';

const RUNS = 5;

/** One round trip is enough for a switch: the requests need only the address, so they can run in parallel. */
export default async function evmSwitch(): Promise<Figure> {
  const sandbox = await startSandbox();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const { control } = sandbox;
  const { page, stop } = await openPhone(browser, sandbox);
  // The clock starts after the network is chosen, just before the PIN is typed, and stops when the
  // balance is visible.
  const timeSwitch = async (network: string, balance: string) => {
    await chooseNetwork(page, network);
    const start = performance.now();
    await enterPin(page);
    await totalBalance(page).getByText(balance).waitFor();
    return performance.now() - start;
  };
  const measureSwitch = async (latency: number) => {
    // Going back is not measured. It still runs with the latency of the measurement before, and
    // any amount in dollars will do.
    await timeSwitch('NVX Network', '$');
    await setLatency(control, latency);
    await control.takeRequests(); // This clears the log of requests.
    const time = await timeSwitch('Ethereum', '$10,423.52');
    const requests = await control.requests();
    return {
      time,
      roundTrips: countRoundTrips(requests.filter(({ service }) => /^evm|forex/.test(service))),
    };
  };

  // The sandbox starts the node at its first request.
  await control.run('evm.balance', 'ethereum', evmAddresses.alice);
  await enterPin(page);
  await timeSwitch('Ethereum', '$10,423.52');
  // After the first switch a sheet asks for the account's name.
  await nameSheet(page).getByRole('button', { name: 'Close' }).click();
  const withoutLatency = [];
  const withLatency = [];
  // The two kinds alternate, so that a machine that gets slower or faster affects both.
  for (let run = 0; run < RUNS; run++) {
    withoutLatency.push(await measureSwitch(0));
    withLatency.push(await measureSwitch(LATENCY_MS));
  }
  await browser.close();
  await stop();
  await sandbox.stop();

  // A request that happens to start late can lengthen the chain in one run, so the shortest
  // counts: 2, 1, 1, 2 and 1 give 1.
  const roundTrips = Math.min(...withLatency.map((run) => run.roundTrips));
  return {
    name: `A switch to Ethereum, from typing the PIN to the balances: ${roundTrips} round trip(s) of ${LATENCY_MS} ms`,
    value: median(withLatency.map(({ time }) => time)),
    unit: 'ms',
    reference: {
      name: 'the same without latency, plus one round trip',
      value: median(withoutLatency.map(({ time }) => time)) + LATENCY_MS,
    },
  };
}
