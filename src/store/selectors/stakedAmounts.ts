import type Big from 'big.js';
import { generateStoreTokenID, parseStoreTokenID } from '@/services/constants/storeTokenId';
import { NumberConverter } from '@/services/numbers/NumberConverter';
import { toDecimal, ZERO_BIG } from '@/services/numbers/values';
import { isTokenNVX } from '@/services/nvxToken';
import type { StakeQuantity, StakingEntry, StakingState } from '../staking/state';
import type { MarketTokenRecord } from './marketTokens';
import { findSameToken, isPChainToken, type TokenIdentity } from './tokenIdentity';

/** The tokens whose total counts what is staked, and what is on its way back from it. */
export const isStakingToken = (token: TokenIdentity): boolean =>
  isTokenNVX(token) || isPChainToken(token);

const toAmount = ({ quantity = '0', decimals = 0 }: Partial<StakeQuantity> = {}): Big =>
  new NumberConverter(quantity, decimals).asBig;

/** Staked and unstaking, in whole tokens. */
export const getStakedAmount = ({ stake, unstake }: StakingEntry = {}): Big =>
  toAmount(stake).plus(toAmount(unstake?.info));

export const getStakedAmountOf = (staking: StakingState, token: TokenIdentity): Big => {
  const { symbol = '', contract, chain } = token;
  const entry = staking[generateStoreTokenID(symbol, contract, chain)];
  return entry ? getStakedAmount(entry) : ZERO_BIG;
};

/** What everything staked and unstaking is worth. */
export const getAllStakeBalance = (
  staking: StakingState,
  market: readonly MarketTokenRecord[],
): Big =>
  Object.entries(staking).reduce((sum, [id, entry]) => {
    const price = findSameToken(market, parseStoreTokenID(id))?.price;
    return sum.plus(getStakedAmount(entry).times(toDecimal(price)));
  }, ZERO_BIG);
