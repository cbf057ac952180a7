import settings from '../../settings/sandbox.json';
import { parseAmount } from './amounts';
import { Chain } from './chain';
import type { Contract } from './contract';
import { atomicAssetsContract } from './contracts/atomicassets';
import { longStakingContract } from './contracts/longStaking';
import { msigContract } from './contracts/msig';
import { oraclesContract } from './contracts/oracles';
import { profileContract } from './contracts/profiles';
import { globalState, LIMITS } from './contracts/resources';
import { global4, INFLATION } from './contracts/staking';
import { systemContract } from './contracts/system';
import { tokenContract } from './contracts/token';
import { webauthnContract } from './contracts/webauthn';
import { wrapContract } from './contracts/wrap';
import type { Authority } from './storage';

export type NetworkName = Chain['name'];

const CONTRACTS: Record<string, Contract> = {
  eosio: systemContract,
  'eosio.msig': msigContract,
  'eosio.norvix': profileContract,
  'norvix.wrap': wrapContract,
  atomicassets: atomicAssetsContract,
  longstaking: longStakingContract,
  oracles: oraclesContract,
  webauthn: webauthnContract,
};

/** Accounts of the network itself that have no contract. They hold its coins or create accounts. */
const NETWORK_ACCOUNTS = ['eosio.stake', 'eosio.vpay', 'eosio.ram', 'norvix'];

/** The accounts where the pay service and the exchanges receive deposits. These need a memo. */
const DEPOSIT_ACCOUNTS = [
  settings.accounts.payDeposits,
  'kucoindotnvx',
  'bithumbnvxr1',
  'gatedeposit',
  'hitbtcnvxins',
  'coinex1x1dep',
  'mexcbrimbrim',
];

/** The total supply of every token, by contract. At first it belongs to eosio. */
const TOKENS: Record<string, string> = {
  'eosio.token': '30000000000.0000 NVX',
  'brim.token': '200000000.0000 BRIM',
  'qvb.token': '50000000.000000 QVB',
  'vyq.token': '1000000.000000 VYQ',
  storex: '100000000.0000 STRX',
  norvixmint: '100000000.0000 MINT',
  snipcoins: '1000000000.0000 SNIPS',
  sense: '100000000.0000 XSENSE',
  // These tokens represent coins of other chains.
  xtokens: `
    500000000.000000 XUSDC, 20000000.00000000 QOR, 40000000.00000000 TAVRO, 21000.00000000 XBTC,
    300000.00000000 XETH, 400000000.000000 XUSDT, 1000000.000000 XTUSD, 1000000.000000 XEUROC,
    90000000.0000 XDC, 1000000.000000 XPAX, 5000.00000000 XPAXG, 900000.000000 XUNI,
    900000.000000 XINCH, 900000.000000 XLINK, 84000.00000000 XLTC, 1000000.000000 XPYUSD,
    21000.00000000 XBCH, 9000000.0000 XLUNR, 90000000.000000 XXLM, 900000.00000000 XDOT,
    90000.00000000 XBNB, 1000000.000000 XBUSD, 9000000.0000 XEOS, 900000000.000000 XDOGE,
    90000000.000000 XADA, 900000.000000 XLUNA, 900000.000000 XUST, 900000.000000 XSOL,
    90000000.000000 XXRP, 900000.000000000 XAVAX, 9000000.00000000 XMATIC, 90000000.000000 XHBAR`,
};

/** The contract of each token, by symbol. */
export const tokenContracts: ReadonlyMap<string, string> = new Map(
  Object.entries(TOKENS).flatMap(([contract, supplies]) =>
    supplies.split(',').map((supply) => [parseAmount(supply.trim()).symbol, contract] as const),
  ),
);

/** An authority that no key satisfies. */
const NOBODY: Authority = { threshold: 1, keys: [], accounts: [], waits: [] };

/** Adds an account that no key controls and whose storage has no limit. */
export function addSystemAccount(chain: Chain<string>, name: string, contract?: Contract): void {
  const permissions = {
    owner: { parent: '', authority: NOBODY },
    active: { parent: 'owner', authority: NOBODY },
  };
  const quota = Number.MAX_SAFE_INTEGER;
  chain.storage.setAccount({ name, created: chain.now(), quota, permissions, links: [] });
  if (contract) chain.deploy(name, contract);
}

/**
 * Adds the account that submits transactions that were signed with RSA or Ethereum keys. Users with such
 * keys authorise its permission "push" to do so.
 */
function addCredentialPusher(chain: Chain): void {
  const name = settings.accounts.credentialPusher;
  addSystemAccount(chain, name);
  const account = chain.storage.account(name);
  if (!account) return;
  const push = { parent: 'active', authority: NOBODY };
  chain.storage.setAccount({ ...account, permissions: { ...account.permissions, push } });
}

/** Creates a network with its system accounts, contracts and tokens, but without users. */
export function createNetwork(name: NetworkName, now: () => number): Chain {
  const chain = new Chain(name, settings.norvix[name].chainId, now, now());
  for (const [account, contract] of Object.entries(CONTRACTS)) {
    addSystemAccount(chain, account, contract);
  }
  for (const account of [...NETWORK_ACCOUNTS, ...DEPOSIT_ACCOUNTS]) {
    addSystemAccount(chain, account);
  }
  addCredentialPusher(chain);
  chain.storage.put('eosio', global4, 'eosio', INFLATION);
  chain.storage.put('eosio', globalState, 'eosio', LIMITS);

  for (const [contract, supplies] of Object.entries(TOKENS)) {
    addSystemAccount(chain, contract, tokenContract);
    for (const supply of supplies.split(',').map((text) => text.trim())) {
      const token = { issuer: 'eosio', maximum_supply: supply };
      chain.execute(contract, 'create', token, contract);
      chain.execute(contract, 'issue', { to: 'eosio', quantity: supply, memo: '' }, 'eosio');
    }
  }
  return chain;
}
