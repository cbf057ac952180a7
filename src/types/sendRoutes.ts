import type { BN } from '@libs/tavro-client/bn';
import type Big from 'big.js';
import type { AccountAsset, BridgeCoinWallet, EnabledCoin } from './assets';

// The parameters of the send flow, whose token is the store's active asset. They may contain big
// integers and decimals, because they are never serialized.

export interface Recipient {
  /** An account, an address, or the letter of a chain for a move between the user's Tavro chains. */
  acc: string;
  name?: string;
  /** The value is 1 if the account is verified. */
  verified?: number;
  avatar?: string;
}

interface Target {
  recipient: Recipient;
  /** The destination chain, by the key that the recipient page uses for it, such as "Norvix" or "Stellar". */
  chain: string;
}

export type SelectAmountRouteParams = Target;

export interface ConfirmationRouteParams extends Target, Omit<SendFeeData, 'totalFee'> {
  token: Pick<AccountAsset, 'symbol' | 'contract' | 'chain'>;
  /** The bridge's coin and wallet for that chain. Only a withdrawal has them. */
  bridge?: { coin: EnabledCoin; wallet: BridgeCoinWallet };
  /** The amount as an integer string with `precision` decimals. */
  amount: string;
  precision: number;
  /** The fee in whole tokens. A transfer on the Norvix chain has none. */
  fee?: Big;
  draft?: MemoDraft;
}

/**
 * Keeps a typed memo while the user goes back to the amount, for example to get a new quote from the bridge. Without
 * its memo, a payment to an exchange is lost.
 */
export interface MemoDraft {
  memo: string;
}

/** The cost of a send, and the prices with which it will be signed. */
export interface SendFeeData {
  /** The fee in whole units of the coin that pays it. */
  totalFee: Big;
  gasPrice?: BN;
  gasLimit?: number;
  /** The symbol that an ERC-20 token's contract returns. The explorer may name another. */
  contractSymbol?: string;
  /** The import and export fees of a move between Tavro chains have 9 decimals. */
  importFee?: BN;
  exportFee?: BN;
  /** The id of the bridge's fee quote for a withdrawal. */
  quoteId?: string;
}

export interface SendingTokenResultRouteParams {
  /** The amount with its symbol, such as "1.5 NVX". */
  amountAsAsset: string;
  recipient: Recipient;
}

export type SendRoutes = {
  AddTokenRecipient: undefined;
  SelectAmount: SelectAmountRouteParams;
  Confirmation: ConfirmationRouteParams;
  SendingTokenResult: SendingTokenResultRouteParams;
};
