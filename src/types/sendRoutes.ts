import type { BN } from '@libs/tavro-client/bn';
import type Big from 'big.js';
import type { AccountAsset, BridgeCoinWallet, EnabledCoin } from './assets';

// What the pages of the send flow hand on. The token is the store's active asset. Big integers and
// decimals travel as they are: parameters never leave the memory.

export interface Recipient {
  /** An account, an address, or for a move between the user's Tavro chains the letter of one. */
  acc: string;
  name?: string;
  /** 1 when the account is verified. */
  verified?: number;
  avatar?: string;
}

interface Target {
  recipient: Recipient;
  /** Which chain the money goes to, as the recipient page calls it. */
  chain: string;
}

export type SelectAmountRouteParams = Target;

export interface ConfirmationRouteParams extends Target, Omit<SendFeeData, 'totalFee'> {
  token: Pick<AccountAsset, 'symbol' | 'contract' | 'chain'>;
  /** How the bridge carries the token to that chain. Only for a withdrawal. */
  bridge?: { coin: EnabledCoin; wallet: BridgeCoinWallet };
  /** Integer text with `precision` decimals. */
  amount: string;
  precision: number;
  /** In whole tokens. Absent for a transfer on the Norvix chain, which costs none. */
  fee?: Big;
}

/** What a send costs, and the prices with which it is made. */
export interface SendFeeData {
  /** In whole units of the coin that pays it. */
  totalFee: Big;
  gasPrice?: BN;
  gasLimit?: number;
  /** Of an ERC-20 token: what it calls itself, whatever the explorer says. */
  ownSymbol?: string;
  /** Of a move between the Tavro chains, with 9 decimals. */
  importFee?: BN;
  exportFee?: BN;
  /** The offer under which the bridge takes a withdrawal. */
  quoteId?: string;
}

export interface SendingTokenResultRouteParams {
  /** With the symbol: "1.5 NVX". */
  amountAsAsset: string;
  recipient: Recipient;
}

export type SendRoutes = {
  AddTokenRecipient: undefined;
  SelectAmount: SelectAmountRouteParams;
  Confirmation: ConfirmationRouteParams;
  SendingTokenResult: SendingTokenResultRouteParams;
};
