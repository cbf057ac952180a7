/*
 * Fetches responses from the sandbox's services and runs them through the wallet's own zod
 * parsers, so a response of another shape fails the test. The service URLs come from the wallet
 * settings on the page's global object. A control object reads the simulated world directly for
 * comparison, and changes its price and puts it back in the chart test.
 */
import { initializeCoins } from '@libs/bridge/coins';
import { getMarketsResponseParser, getOhlcvResponseParser } from '@libs/bridge/dexSchemas';
import {
  getHistoryActionsResponseParser,
  getHistoryTransactionResponseParser,
} from '@libs/bridge/historySchemas';
import {
  exchangeRatesParser,
  otcOrderResponseParser,
  otcQuoteResponseParser,
  withdrawHistoryTavroResponseParser,
} from '@libs/bridge/schemas';
import { setChainSettings } from '@libs/chain-constants/chainSettings';
import { expect, test } from 'vitest';
import type { z } from 'zod';
import { SandboxControl } from '../control';
import type { ExecutedAction } from '../norvix/actions';

const settings = globalThis.walletPage?.settings as WalletSettings;
const { dexApi, identity, otc } = settings.norvix.norvix;
const control = new SandboxControl(new URL(identity).origin);

async function read<T>(url: string, parser: z.ZodType<T>): Promise<T> {
  // parse throws on a mismatch, so even a test that ignores the result checks the schema.
  return parser.parse(await (await fetch(url)).json());
}

test('responses match the schemas of the wallet', async () => {
  await read(`${identity}/v1/chain/exchange-rates/info`, exchangeRatesParser);
  await read(`${otc}/v1/quote/NVX/100/USDC`, otcQuoteResponseParser);
  await read(`${otc}/v1/order/7`, otcOrderResponseParser);
  const withdrawals = `${settings.explorerApi}/norvix-wrap-public2/withdrawals/alice`;
  await read(withdrawals, withdrawHistoryTavroResponseParser);

  const history = `${dexApi}/dex/v1/history`;
  const filter = 'contract_filters=eosio.token:transfer&limit=3';
  const { data } = await read(
    `${history}/actions?account=alice&${filter}`,
    getHistoryActionsResponseParser,
  );
  // This applies the query's filter to the control's own history, so the three IDs must agree in
  // order as well as in content.
  const newest = (await control.run<ExecutedAction[]>('norvix.history', 'norvix', 'alice'))
    .filter(({ contract, name }) => contract === 'eosio.token' && name === 'transfer')
    .slice(0, 3);
  expect(data.map(({ trx_id }) => trx_id)).toEqual(newest.map(({ transaction }) => transaction));
  const url = `${history}/transaction?trx_id=${data[0]?.trx_id}`;
  expect((await read(url, getHistoryTransactionResponseParser)).data).not.toBeNull();
});

test('a chart ends with the current price, and matches the price change of the last 24 hours', async () => {
  const { data: markets } = await read(`${dexApi}/dex/v1/markets/all`, getMarketsResponseParser);
  expect(markets[0]).toMatchObject({ symbol: 'NVX_QVB', bid_token: { precision: 4 } });

  const now = await control.run<number>('time');
  // A fraction works for `days` too: 1 / 24 asks for the last hour.
  const chart = (interval: string, days: number) => {
    const from = new Date(now - days * 86_400_000).toISOString();
    const to = new Date(now).toISOString();
    const query = new URLSearchParams({ interval, from, to, symbol: 'NVX_QVB', limit: '1000' });
    return read(`${dexApi}/dex/v1/chart/ohlcv?${query}`, getOhlcvResponseParser);
  };
  // Candles of 30 minutes over 24 hours make 48.
  const day = (await chart('30', 1)).data;
  expect(day).toHaveLength(48);
  expect(day.at(-1)?.close).toBeCloseTo(0.02, 4);
  // A rise of 4.2% to 0.02 means a price of about 0.0192 a day earlier. The quotient may differ
  // from 1 by less than 0.05.
  expect((day[0]?.open ?? 0) / (0.02 / 1.042)).toBeCloseTo(1, 1);
  expect((await chart('1D', 365)).data).toHaveLength(365);

  await control.run('prices.set', 'eosio.token', 'NVX', 0.04);
  expect((await chart('1', 1 / 24)).data.at(-1)?.close).toBeCloseTo(0.04, 4);
  await control.reset();
});

test.each([
  ['norvix', 'mainnet'],
  ['norvix-test', 'testnet'],
])('the wallet knows all coins that the exchange lists for %s', async (network, document) => {
  setChainSettings(settings);
  const coins = await (await fetch(`${settings.sites.swap}/${document}-coins.json`)).json();
  const { allCoins } = initializeCoins(network);
  for (const { coin, xtokenSymbol, xtokenContract, xtokenPrecision, wallets } of coins) {
    // find returns undefined for an unknown coin, which also fails here. The wallet may know more
    // coins than the list.
    expect(allCoins.find((known) => known.coin === coin)).toMatchObject({
      xtokenSymbol,
      xtokenContract,
      xtokenPrecision,
      wallets,
    });
  }
  // Without this, an empty list would pass, as the loop would check nothing.
  expect(coins.length).toBeGreaterThan(5);
});
