/*
 * Answers the queries of light APIs about keys, balances, permissions and rankings from the
 * sandbox's chains. There is a service for each network, but they share the same handlers: the
 * chain comes from the name in the path, and a key is looked up on both networks. Handlers read
 * the chain from the request's world and reshape its records, with many numbers turned into
 * strings.
 */
import type { Chain } from '../norvix/chain';
import { userres } from '../norvix/contracts/resources';
import { votersnvx } from '../norvix/contracts/staking';
import type { NetworkName } from '../norvix/genesis';
import { getAccountsByAuthorizers } from '../norvix/node/accounts';
import { NodeRequest } from '../norvix/node/nodeRequest';
import type { Service } from '../service';
import type { World } from '../world';
import { holdingsOf } from './holdings';
import { perNetwork } from './perNetwork';
import { Refusal } from './refusal';
import { routes } from './routes';

/** The networks, by the names that light APIs use for them. */
const CHAINS = new Map<string, NetworkName>([
  ['norvix', 'norvix'],
  ['norvixtest', 'norvix-test'],
]);

/**
 * The slice keeps the first 19 characters of the ISO time, up to the seconds, and so drops the
 * milliseconds and the Z.
 */
const chainStatus = (chain: Chain) => ({
  network: chain.name,
  chainid: chain.chainId,
  sync: 1,
  block_num: chain.head,
  block_time: new Date(chain.blockTime(chain.head)).toISOString().slice(0, 19),
});

/** Returns the accounts of a key by network and name. Networks without such an account are included. */
function accountsOfKey(world: World, key: string) {
  const entries = [...CHAINS].map(([name, network]) => {
    const chain = world.norvix[network];
    const { accounts } = getAccountsByAuthorizers(chain, new NodeRequest({ keys: [key] }));
    // Groups the flat list by account. An account that uses the key for two permissions gets one
    // list with two entries.
    const byName: Record<string, { perm: string; weight: string; threshold: string }[]> = {};
    for (const { account_name, permission_name, weight, threshold } of accounts) {
      byName[account_name] ??= [];
      byName[account_name]?.push({
        perm: permission_name,
        weight: String(weight),
        threshold: String(threshold),
      });
    }
    return [name, { chain: chainStatus(chain), accounts: byName }];
  });
  return Object.fromEntries(entries);
}

/**
 * Translates the name in the path, such as "norvixtest", into the network's key in the world.
 * Names outside CHAINS are refused, even if they are keys in the world, like "norvix-test".
 */
function chainOf(world: World, name: string): Chain {
  const network = CHAINS.get(name);
  if (network) return world.norvix[network];
  throw new Refusal(`invalid network: ${name}`);
}

/** Returns an account's balances. Numbers are strings in this API. */
const balances = (chain: Chain, account: string) => ({
  account_name: account,
  chain: chainStatus(chain),
  balances: holdingsOf(chain, account).map(({ contract, symbol, precision, amount }) => ({
    contract,
    currency: symbol,
    amount,
    decimals: String(precision),
  })),
});

/**
 * Refuses an unknown account with a 404. The thresholds become strings, but the keys and accounts
 * of an authority are passed on as the chain stores them.
 */
function accountInfo(chain: Chain, name: string) {
  const account = chain.storage.account(name);
  if (!account) throw new Refusal(`unknown account: ${name}`, undefined, 404);
  return {
    account_name: name,
    chain: chainStatus(chain),
    permissions: Object.entries(account.permissions).map(([perm, { authority }]) => ({
      perm,
      threshold: String(authority.threshold),
      auth: { keys: authority.keys, accounts: authority.accounts },
    })),
    linkauth: account.links.map(({ code, type, requirement }) => ({ code, type, requirement })),
  };
}

/** Returns the accounts with the largest values, each with its value. */
function ranking(values: [account: string, value: number][], count: string) {
  // The condition is written as a negated range so that it also catches text: "abc" becomes NaN,
  // fails both comparisons and is refused. Testing for "< 10 or > 1000" would let it through.
  if (!(Number(count) >= 10 && Number(count) <= 1000)) throw new Refusal(`invalid count: ${count}`);
  // This sorts the given array in place, so callers must pass one of their own. Both stakes and
  // quotas build a new array for each call.
  return values.sort((a, b) => b[1] - a[1]).slice(0, Number(count));
}

/**
 * One table of the system contract holds the stakes of all voters, so a single read is enough.
 */
const stakes = (chain: Chain): [string, number][] =>
  chain.rows('eosio', votersnvx).map(({ owner, staked }) => [owner, Number(staked)]);

/**
 * Here the rows are scoped by account, so the table is read once for each account on the chain.
 * Accounts without a row add nothing to the ranking.
 */
const quotas = (chain: Chain): [string, number][] =>
  chain.storage
    .allAccounts()
    .flatMap(({ name }) => chain.rows('eosio', userres, name))
    .map(({ owner, ram_bytes }) => [owner, Number(ram_bytes)]);

export const lightApiServices: Service[] = Object.values(
  perNetwork((network) => ({
    name: `${network}/light-api`,
    handle: routes({
      'GET /api/key/*': ({ world }, key = '') => accountsOfKey(world, key),
      'GET /api/balances/*/*': ({ world }, chain = '', account = '') =>
        balances(chainOf(world, chain), account),
      'GET /api/accinfo/*/*': ({ world }, chain = '', account = '') =>
        accountInfo(chainOf(world, chain), account),
      'GET /api/topstake/*/*': ({ world }, chain = '', count = '') =>
        ranking(stakes(chainOf(world, chain)), count),
      'GET /api/topram/*/*': ({ world }, chain = '', count = '') =>
        ranking(quotas(chainOf(world, chain)), count),
    }),
  })),
);
