import type { BridgeCoin } from '@libs/bridge/bridgeCoin';
import type { EnabledCoin, OpenCoin } from '@/types/assets';

/**
 * Describes the listed coins with the wallet's own records, because a false description could send the user's
 * money to another chain than the one that is shown. The list can only close coins and networks: the deposit address
 * of an Ethereum token is also shown for one that the bridge does not take, and what is sent there is lost.
 * Those without a record are omitted, since nothing confirms their names. A memo is possible if the record or
 * the list says so: without it, a payment to an exchange is lost.
 */
export function describeOpenCoins(
  listed: readonly OpenCoin[],
  records: readonly BridgeCoin[],
): EnabledCoin[] {
  return records.flatMap((record) => {
    const open = listed.find(({ coin }) => coin === record.coin);
    if (!open) return [];
    const wallets = record.wallets.flatMap((wallet) => {
      const openWallet = open.wallets.find(({ network }) => network === wallet.network);
      const hasWithdrawMemo = wallet.hasWithdrawMemo || openWallet?.hasWithdrawMemo;
      return openWallet ? [{ ...wallet, hasWithdrawMemo }] : [];
    });
    return [{ ...record, allowBridge: record.allowBridge && open.allowBridge, wallets }];
  });
}
