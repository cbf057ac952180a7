import type Big from 'big.js';
import { toDecimal, ZERO_BIG } from '@/lib/numbers/values';
import { appService } from '@/services/appService';
import { parseStoreTokenID } from '@/services/networks/constants/storeTokenId';
import { isTokenNVX } from '@/services/networks/nvxToken';
import type { MarketTokenRecord } from './marketTokens';
import { findSameToken, isPChainToken, type TokenIdentity } from './tokenIdentity';

// Only the network's own coin can be staked. `staked` is the account's stake in whole tokens, including
// the amount that is being unstaked.

export const isStakingToken = (token: TokenIdentity): boolean =>
  isTokenNVX(token) || isPChainToken(token);

export const getStakedAmountOf = (token: TokenIdentity, staked: Big): Big =>
  isStakingToken(token) ? staked : ZERO_BIG;

export const getStakedToken = (): TokenIdentity =>
  parseStoreTokenID(appService.constants.STORE_TOKEN_ID);

/** Returns the value of the stake in the current currency. */
export const getAllStakeBalance = (staked: Big, market: readonly MarketTokenRecord[]): Big =>
  staked.times(toDecimal(findSameToken(market, getStakedToken())?.price));
