import { ApiClass } from '@libs/chain-api/apiClass';
import { setChainSettings } from '@libs/chain-constants/chainSettings';
import { seeds } from '../../sandbox/seeds';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import { countRoundTrips } from './countRoundTrips';
import { medianTime } from './medianTime';

const LATENCY_MS = 100;
/** One round trip finds the account of the key, and one reads the account's data. */
const MIN_ROUND_TRIPS = 2;

/** Reads the permissions, the balances and the last 20 transfers of a key's account. */
async function readAccount(client: ApiClass): Promise<void> {
  const [account = ''] = await client.getKeyAccounts(seeds.alice.publicKey);
  const [, balances, { actions }] = await Promise.all([
    client.rpc.get_account(account),
    client.getAccountTokens(account),
    client.getActionsFromHyperion(account, { limit: 20, sort: 'desc', skip: 0 }),
  ]);
  if (balances.length === 0 || actions.length < 20) throw new Error('Not everything was read.');
}

export default async function chainReads(): Promise<Figure> {
  // The chain client logs through this global, which the app sets when it starts.
  globalThis.debug ??= { log: () => {}, error: console.error };
  const { origin, settings, control, stop } = await startSandbox();
  try {
    setChainSettings(settings);
    await control.fault('*', { delay: LATENCY_MS });
    const client = new ApiClass('norvix');
    await readAccount(client);
    const roundTrips = countRoundTrips(await control.requests());

    const name = `A key's account, balances and last 20 transfers, ${roundTrips} round trips of ${LATENCY_MS} ms`;
    const value = await medianTime(() => readAccount(client));
    const requestsAlone = await medianTime(async () => {
      for (let count = 0; count < MIN_ROUND_TRIPS; count++)
        await (await fetch(`${origin}/status`)).text();
    });
    const reference = {
      name: `${MIN_ROUND_TRIPS} empty requests, one after the other`,
      value: requestsAlone,
    };
    return { name, value, unit: 'ms', reference };
  } finally {
    await stop();
  }
}
