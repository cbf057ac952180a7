import settings from '../../settings/sandbox.json';
import { parseAmount } from './amounts';
import { Chain } from './chain';
import { tokenContract } from './contracts/token';
import type { Authority } from './storage';

export type NetworkName = Chain['name'];

const DAY = 86_400_000;

/** The accounts that belong to the network itself. Their storage has no limit. */
const SYSTEM_ACCOUNTS = ['eosio', 'eosio.token', 'xtokens'];

/** Contract and whole supply of each token. */
const TOKENS: [contract: string, supply: string][] = [
  ['eosio.token', '30000000000.0000 NVX'],
  ['xtokens', '500000000.000000 XUSDC'],
  ['xtokens', '2100000.00000000 XBTC'],
];

/** An authority that no key satisfies. */
const NOBODY: Authority = { threshold: 1, keys: [], accounts: [], waits: [] };

/** A network as it stood long ago: system accounts, contracts and tokens, and nobody else. */
export function genesis(name: NetworkName, now: () => number): Chain {
  const start = Math.floor(now() / DAY) * DAY - 400 * DAY;
  const chain = new Chain(name, settings.norvix[name].chainId, now, start);
  const permissions = {
    owner: { parent: '', authority: NOBODY },
    active: { parent: 'owner', authority: NOBODY },
  };
  chain.storage.attempt(() => {
    for (const account of SYSTEM_ACCOUNTS) {
      const quota = Number.MAX_SAFE_INTEGER;
      chain.storage.setAccount({ name: account, created: start, quota, permissions, links: [] });
    }
  });

  for (const contract of new Set(TOKENS.map(([account]) => account))) {
    chain.deploy(contract, tokenContract);
  }
  for (const [contract, supply] of TOKENS) {
    const { symbol } = parseAmount(supply);
    chain.execute(contract, 'create', { issuer: 'eosio', maximum_supply: supply }, contract);
    chain.execute(contract, 'issue', { to: 'eosio', quantity: supply, memo: symbol }, 'eosio');
  }
  return chain;
}
