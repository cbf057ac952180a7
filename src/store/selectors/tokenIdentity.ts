import { lruMemoize } from 'reselect';
import { getTavroChainName } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import type { EnabledCoin } from '@/types/assets';
import { ETavroChains } from '@/types/chains';
import type { AssetId } from '../activeAsset/state';

/** Identifies a token. Records of the token list have no chain. */
export type TokenIdentity = Partial<AssetId>;

export const isSameChain = (a: TokenIdentity, b: TokenIdentity): boolean =>
  !a.chain || !b.chain || a.chain === b.chain;

/**
 * Tells whether both are the same token. Except on Tavro the contract must be the same, since
 * anybody can issue a token with a known symbol.
 */
export const isSameTokens = (a: TokenIdentity, b: TokenIdentity): boolean =>
  a.symbol === b.symbol &&
  (appService.wallet.isTavroWallet ? isSameChain(a, b) : a.contract === b.contract);

/** Tells whether the coin of the bridge is this token. */
export const isSameCoins = (
  coin: Pick<EnabledCoin, 'xtokenSymbol' | 'xtokenContract'>,
  token: TokenIdentity,
): boolean =>
  token.symbol === coin.xtokenSymbol &&
  (!appService.wallet.isNorvixWallet || token.contract === coin.xtokenContract);

export const isPChainToken = ({ chain }: TokenIdentity): boolean =>
  appService.wallet.isTavroWallet && chain === ETavroChains.P;

export const buildTavroTokenName = (chain: string): string => `Tavro ${getTavroChainName(chain)}`;

/** Strangers can send thousands of tokens with the same symbol, but not with the same contract. */
const groupKeyOf = ({ symbol, contract }: TokenIdentity): string =>
  appService.wallet.isTavroWallet ? `${symbol}` : `${symbol} ${contract}`;

const groupTokens = lruMemoize(
  <Token extends TokenIdentity>(tokens: readonly Token[]): Map<string, Token[]> => {
    const groups = new Map<string, Token[]>();
    for (const token of tokens) {
      const key = groupKeyOf(token);
      const group = groups.get(key);
      if (group) group.push(token);
      else groups.set(key, [token]);
    }
    return groups;
  },
  { maxSize: 2 }, // the listed tokens and the held ones
);

/** Finds a token in a list. Lists can have thousands of tokens, so each is indexed once. */
export const findSameToken = <Token extends TokenIdentity>(
  tokens: readonly Token[],
  token: TokenIdentity,
): Token | undefined =>
  groupTokens(tokens)
    .get(groupKeyOf(token))
    ?.find((other) => isSameTokens(other, token));
