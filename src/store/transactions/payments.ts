import Big from 'big.js';
import { toAssetString } from '@/lib/numbers/assetString';
import type { BridgeCoinWallet, EnabledCoin, WithdrawalFee } from '@/types/assets';
import { EBlockchains } from '@/types/chains';
import type { StoreOperation } from '../state';
import { currentSigner, norvixTransactions } from './norvixSigner';

// Payments from a Norvix account. If such an operation resolves, the payment was sent.

/** An exact amount in whole tokens. A `number` cannot represent every amount. */
type ExactAmount = string | Big;

/** Rejects an amount that becomes zero when it is rounded down to the token's decimals. */
function checkAmount(amount: ExactAmount, precision: number): void {
  const rounded = new Big(amount).round(precision, Big.roundDown);
  if (rounded.lte(0)) throw new Error('The amount must be more than zero');
}

export const sendToken =
  (
    amount: ExactAmount,
    to: string,
    memo: string,
    { symbol, contract, precision }: { symbol: string; contract: string; precision: number },
  ): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const auth = currentSigner(getState);
    checkAmount(amount, precision);
    const asset = { quantity: toAssetString(amount, precision, symbol), contract };
    const order = { asset, from: auth.actor, to, memo, auth };
    await norvixTransactions(repositories).sendToken(order);
  };

export const sendNFTs =
  (assetIds: string[], to: string, memo: string): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const auth = currentSigner(getState);
    const order = { assetIds, from: auth.actor, to, memo, auth };
    await norvixTransactions(repositories).sendNFTs(order);
  };

/** Sends tokens to another chain. The bridge receives the signed payment and broadcasts it. */
export const withdraw =
  (
    coin: EnabledCoin,
    wallet: BridgeCoinWallet,
    address: string,
    amount: ExactAmount,
    fee: ExactAmount,
    quoteId: string,
    memo = '',
  ): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const auth = currentSigner(getState);
    checkAmount(amount, coin.xtokenPrecision);
    if (new Big(fee).lt(0)) throw new Error('The fee must not be below zero');
    const order = {
      coin,
      wallet,
      auth,
      amount: new Big(amount).toFixed(),
      fee: new Big(fee).toFixed(),
      address: wallet.hasWithdrawMemo && memo ? `${address}?memo=${memo}` : address,
    };
    await norvixTransactions(repositories).sendWithdrawal(order, quoteId);
  };

export const prefetchSigningData =
  (): StoreOperation<Promise<void>> =>
  async (_dispatch, _getState, { repositories }) => {
    if (repositories.family !== EBlockchains.NORVIX) return;
    await repositories.transaction.prefetchSigningData();
  };

/** Returns the bridge's fee for a withdrawal, or undefined if it is not known. */
export const getWithdrawalFee =
  (currency: string, network: string): StoreOperation<Promise<WithdrawalFee | undefined>> =>
  async (_dispatch, _getState, { repositories }) =>
    repositories.family === EBlockchains.NORVIX
      ? repositories.transaction.getWithdrawalFee(currency, network)
      : undefined;

/** Tells whether an earlier transaction of the wallet is still pending. */
export const checkPendingTx =
  (): StoreOperation<Promise<boolean>> =>
  async (_dispatch, _getState, { repositories }) =>
    repositories.transaction.checkPendingTx();
