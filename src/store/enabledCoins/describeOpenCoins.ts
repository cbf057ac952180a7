import type { BridgeCoin } from '@libs/bridge/bridgeCoin';
import type { EnabledCoin, OpenCoin } from '@/types/assets';

/**
 * Describes the listed coins with the wallet's own records, because money that is sent to a wrong chain is lost. The
 * list can only close coins and networks, and those without a record are omitted. A memo is possible if the record or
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
