import { BN } from '@libs/tavro-client/bn';
import {
  boolean,
  listOf,
  matching,
  nullish,
  number,
  object,
  optional,
  partial,
  recordOf,
  type Shape,
  string,
} from '@/lib/shape';
import { authShape } from '@/services/accounts/savedAccounts';

// The shape of each saved slice after `deserializeSlice`, as far as selectors and screens rely on it. Without this check, a
// damaged value could crash the app at every start.

/** This number must be raised when a property changes its meaning but not its shape. */
export const SAVED_VERSION = 1;

const strings = listOf(string);
const integerString = matching(/^-?\d+$/);
const numeric: Shape = (value) => number(value) || integerString(value);
const decimals: Shape = (value) => Number.isInteger(value) && Math.abs(Number(value)) < 256;

export const chainAccount = object({
  permissions: listOf(
    object({
      perm_name: string,
      required_auth: object({ keys: listOf(object({ key: string })) }),
    }),
  ),
  voter_info: nullish(partial({ producers: strings })),
});

const linkSession = object({
  name: string,
  publicKey: string,
  actor: string,
  permission: string,
  linkId: optional(string),
  lastUsed: optional(string),
  displayName: nullish(string),
  avatar: nullish(string),
  nonces: optional(strings),
});

const transfer = object({
  from: nullish(string),
  to: nullish(string),
  memo: nullish(string),
  name: nullish(string),
  avatar: nullish(string),
  symbol: nullish(string),
  amount: optional(integerString),
  precision: optional(decimals),
  timestamp: nullish(number),
  transactionId: optional(string),
  balances: optional(recordOf(object({ amount: (value) => value instanceof BN, decimals }))),
  blockchainSpecificData: optional(
    partial({
      stakeAmt: integerString,
      potentialReward: integerString,
      validatorRewardAmount: integerString,
      delegatorRewardAmount: integerString,
    }),
  ),
});

const staking = partial({
  stake: partial({ quantity: integerString, decimals }),
  unstake: partial({ info: object({ quantity: integerString, decimals, requestTime: string }) }),
  delegator: object({ claimamount: numeric, lastclaim: numeric }),
  apr: number,
  validators: listOf(object({ nodeID: string, endTime: string, stakeAmount: integerString })),
  minStake: object({ minValidatorStake: integerString, minDelegatorStake: integerString }),
  validatorsMetadata: object({ validators: listOf(object({ id: string, name: string })) }),
  currentSupply: integerString,
});

export const savedShapes = {
  account: partial({ currentAuth: authShape, allAuths: listOf(authShape), chain: chainAccount }),
  sessions: recordOf(partial({ linkId: string, linkUrl: string, sessions: listOf(linkSession) })),
  wcSessions: listOf(
    object({
      topic: string,
      peer: object({ metadata: object({ name: string, url: string, icons: listOf(string) }) }),
    }),
  ),
  settings: object({
    currentCurrency: string,
    allCurrencies: recordOf(number),
    isTestNetworksEnabled: boolean,
  }),
  assetsTransfers: recordOf(partial({ list: listOf(transfer) })),
  staking: recordOf(staking),
  portfolio: object({ filterState: object({ chains: strings, accounts: strings }) }),
};
