import { addressOfPublicKey, formatAddress } from '@libs/tavro-client/kit/addresses';
import { sumOf } from '@libs/tavro-client/kit/formats';
import { HDNode } from '@libs/tavro-client/kit/hdNode';
import { HDKey } from '@scure/bip32';
import { PublicKey } from '@wharfkit/antelope';
import type { MultiChainWalletAddress } from '@/screens/portfolio/messages';
import { tokenBalance } from '../evm/blockIndex';
import { evmNode } from '../evm/networks';
import { type EvmToken, evmTokens } from '../evm/tokens';
import { getAccountsByAuthorizers } from '../norvix/node/accounts';
import { NodeRequest } from '../norvix/node/nodeRequest';
import { holdingsOf } from '../services/holdings';
import type { World } from '../world';

/** The amounts are only displayed and never signed, so they can be numbers. */
interface Holding {
  symbol: string;
  amount: number;
  usd: number;
}

export interface SubAccount {
  chain: string;
  address: string;
  /** The name of a Norvix account. */
  tag?: string;
  holdings: Holding[];
}

/** The search for addresses ends after this many unused ones in a row. */
const ADDRESS_GAP = 20;

/**
 * Returns a list with the holding of a token, or an empty list if the amount is zero. Its price is that of
 * the Norvix token `pricedAs` of `contract`.
 */
function holding(
  { prices }: World,
  symbol: string,
  amount: number,
  pricedAs = symbol,
  contract = 'xtokens',
): Holding[] {
  const usd = amount * (prices.usd(contract, pricedAs) ?? 0);
  return amount > 0 ? [{ symbol, amount, usd }] : [];
}

function norvixSubAccounts(world: World, key: string): SubAccount[] {
  const chain = world.norvix.norvix;
  const { accounts } = getAccountsByAuthorizers(chain, new NodeRequest({ keys: [key] }));
  return [...new Set(accounts.map(({ account_name }) => account_name))].map((name) => ({
    chain: 'norvix',
    address: name,
    tag: name,
    holdings: holdingsOf(chain, name).flatMap(({ symbol, amount, contract }) =>
      holding(world, symbol, Number(amount), symbol, contract),
    ),
  }));
}

async function evmSubAccount(
  world: World,
  chain: 'ethereum' | 'optimism' | 'tavrol2',
  address: string,
): Promise<SubAccount> {
  const node = await evmNode(world, chain);
  const wei = await node.call('eth_getBalance', address, 'latest');
  const holdings = holding(world, 'ETH', Number(wei) / 1e18, 'XETH');
  for (const token of Object.values<EvmToken>(evmTokens).filter(({ pricedAs }) => pricedAs)) {
    const units = Number(await tokenBalance(node, token.address, address));
    holdings.push(...holding(world, token.symbol, units / 10 ** token.decimals, token.pricedAs));
  }
  return { chain, address, holdings };
}

async function cChainSubAccount(world: World, chain: string, address: string): Promise<SubAccount> {
  const node = await world.tavro.tavro.cChain();
  const wei = await node.call('eth_getBalance', address, 'latest');
  return { chain, address, holdings: holding(world, 'TAVRO', Number(wei) / 1e18) };
}

/** Returns the addresses of an extended public key, first those for payments and then those for change. */
function addressesOfXpub({ tavro }: World, xpub: string): string[] {
  const { X, P } = tavro.tavro.ledger.used;
  return [0, 1].flatMap((index) => {
    const branch = new HDNode(HDKey.fromExtendedKey(xpub).deriveChild(index));
    const addresses: string[] = [];
    for (let unused = 0; unused < ADDRESS_GAP; ) {
      const address = branch.addressAt(addresses.length);
      unused = X.has(address) || P.has(address) ? 0 : unused + 1;
      addresses.push(address);
    }
    return addresses;
  });
}

/** `path` tells how the addresses were derived: "avax" is Tavro's own derivation path, and "nvx" is Norvix's. */
function xAndPSubAccounts(world: World, path: 'nvx' | 'avax', addresses: string[]): SubAccount[] {
  const { ledger, parameters } = world.tavro.tavro;
  return (['X', 'P'] as const).map((letter) => {
    const coins = ledger
      .ownedBy(addresses, letter)
      .flatMap(({ output }) =>
        'amount' in output && output.assetID === parameters.assetID ? output : [],
      );
    return {
      chain: `tavro-${letter.toLowerCase()}-${path}`,
      address: formatAddress(letter, parameters.hrp, addresses[0] ?? ''),
      holdings: holding(world, 'TAVRO', Number(sumOf(coins)) / 1e9),
    };
  });
}

/**
 * Returns the accounts of a wallet on all main networks, with their holdings. `evm60` is its address on the
 * derivation path of EVM wallets, and `evm194` the one on the path of Norvix.
 */
export async function subAccountsOf(
  world: World,
  { nvx, evm60, evm194, xpubNvx, xpubAvax }: MultiChainWalletAddress,
): Promise<SubAccount[]> {
  const found: (SubAccount | Promise<SubAccount>)[] = nvx ? norvixSubAccounts(world, nvx) : [];
  if (xpubNvx) found.push(...xAndPSubAccounts(world, 'nvx', addressesOfXpub(world, xpubNvx)));
  else if (nvx) {
    // The wallet of a private key has no extended public key, only one address.
    found.push(
      ...xAndPSubAccounts(world, 'nvx', [addressOfPublicKey(PublicKey.from(nvx).data.array)]),
    );
  }
  if (xpubAvax) found.push(...xAndPSubAccounts(world, 'avax', addressesOfXpub(world, xpubAvax)));
  if (evm194) found.push(cChainSubAccount(world, 'tavro-c-194', evm194));
  if (evm60) found.push(cChainSubAccount(world, 'tavro-c-60', evm60));
  for (const chain of ['tavrol2', 'ethereum', 'optimism'] as const) {
    for (const address of [evm194, evm60]) {
      if (address) found.push(evmSubAccount(world, chain, address));
    }
  }
  return Promise.all(found);
}
