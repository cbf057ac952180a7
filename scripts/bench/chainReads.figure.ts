import { ApiClass } from '@libs/chain-api/apiClass';
import { setChainAddresses } from '@libs/chain-constants/addresses';
import { seeds } from '../../sandbox/seeds';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import { medianTime } from './medianTime';
import { rounds } from './rounds';

const LATENCY_MS = 100;
/** The account must be known before its data can be read. */
const MIN_ROUNDS = 2;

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
  globalThis.debug ??= { log: () => {}, error: console.error };
  const { origin, settings, control, stop } = await startSandbox();
  try {
    setChainAddresses(settings);
    await control.fault('*', { delay: LATENCY_MS });
    const client = new ApiClass('norvix');
    await readAccount(client);
    const taken = rounds(await control.requests());

    const name = `A key's account, balances and last 20 transfers, ${taken} rounds of ${LATENCY_MS} ms`;
    const value = await medianTime(() => readAccount(client));
    const bare = await medianTime(async () => {
      for (let round = 0; round < MIN_ROUNDS; round++)
        await (await fetch(`${origin}/status`)).text();
    });
    const beside = { name: `${MIN_ROUNDS} bare requests, one after the other`, value: bare };
    return { name, value, unit: 'ms', beside };
  } finally {
    await stop();
  }
}
