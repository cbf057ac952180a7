import { bigToBN } from '@libs/tavro-client/kit/amounts';
import type Big from 'big.js';
import { lruMemoize } from 'reselect';
import { appService } from '@/services/appService';
import type { AccountAsset } from '@/types/assets';
import { type AssetEntry, compareTotalBalanceAndRank, mergeSorted, toEntry } from './assetOrder';
import { getBalance } from './assetValue';
import { type MarketTokenRecord, nameToken } from './marketTokens';
import { getStakedAmountOf, getStakedToken } from './stakedAmounts';
import { findSameToken, type TokenIdentity } from './tokenIdentity';
import type { WalletAsset } from './walletAsset';

type Held = readonly AccountAsset[];
type Market = readonly MarketTokenRecord[];

const buildRow = (held: AccountAsset, record?: MarketTokenRecord): WalletAsset => ({
  symbol: held.symbol,
  contract: held.contract,
  chain: held.chain,
  amount: held.amount,
  decimals: held.decimals,
  name: nameToken(held, record),
  iconurl: record?.iconurl,
  rank: record?.rank || Number.MAX_SAFE_INTEGER,
  price: record?.price ?? 0,
  priceChangePercent: record?.priceChangePercent ?? 0,
  currentCurrencyAmount: '0',
  totalStakingAmount: '0',
});

function buildEntry(
  held: AccountAsset,
  record: MarketTokenRecord | undefined,
  staked: Big,
  position: number,
): AssetEntry {
  const row = buildRow(held, record);
  const amount = getBalance(row);
  const value = amount.times(row.price);
  const stakeOfAsset = getStakedAmountOf(row, staked);
  row.currentCurrencyAmount = bigToBN(value, row.decimals).toString();
  row.totalStakingAmount = bigToBN(stakeOfAsset, appService.constants.TOKEN_PRECISION).toString();
  const totalBalance = value.plus(stakeOfAsset.times(row.price)).toNumber();
  return toEntry(row, position, totalBalance, amount.toNumber());
}

const sortEntries = (entries: AssetEntry[]) => entries.sort(compareTotalBalanceAndRank);
const toRows = (entries: AssetEntry[]) => entries.map(({ asset }) => asset);

/** Builds the rows of Tavro and EVM wallets: one for each asset that the account holds. */
export const mergeEVMAssetsTokens = (held: Held, market: Market, staked: Big): WalletAsset[] =>
  toRows(
    sortEntries(held.map((asset, i) => buildEntry(asset, findSameToken(market, asset), staked, i))),
  );

/** Builds a row with a balance of zero for each listed token, and sorts them. Caches the last result. */
const entriesOfTokenList = lruMemoize((market: Market) => {
  const decimals = appService.constants.TOKEN_PRECISION;
  const entries = market.map((record, position) => {
    const { symbol, contract } = record;
    const row = buildRow({ symbol, contract, amount: '0', decimals }, record);
    return [record, toEntry(row, position)] as const;
  });
  return new Map(entries.sort(([, a], [, b]) => compareTotalBalanceAndRank(a, b)));
});

/**
 * Builds the rows of Norvix wallets: one for each listed token, and one for each other token that the
 * account holds. The list has thousands of tokens, so a new balance recomputes only the held ones.
 */
export function mergeAssetsTokens(held: Held, market: Market, staked: Big): WalletAsset[] {
  const listed = entriesOfTokenList(market);
  const findListed = (token: TokenIdentity) => {
    const record = findSameToken(market, token);
    return record && listed.get(record);
  };
  // If everything is staked, the account has no balance of the coin, but the coin's row must show the stake.
  const coin = findListed(getStakedToken())?.asset;
  const heldOrStaked = coin && !findSameToken(held, coin) ? [...held, coin] : held;
  const entries = heldOrStaked.map((asset, i) => {
    const position = findListed(asset)?.position ?? listed.size + i;
    return buildEntry(asset, findSameToken(market, asset), staked, position);
  });
  const replaced = new Set(heldOrStaked.map(findListed));
  const others = [...listed.values()].filter((entry) => !replaced.has(entry));
  return toRows(mergeSorted(sortEntries(entries), others, compareTotalBalanceAndRank));
}
