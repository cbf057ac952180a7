import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { useTranslation } from '@/translations/translate';
import type { TavroUtxo } from '@/types/history';
import { useTavroSymbolAmount } from './useTavroSymbolAmount';

export interface OutputProps {
  utxo: TavroUtxo;
  /** What the transaction spent. */
  ins?: readonly TavroUtxo[];
  /** The wallet made the transaction. */
  isSent: boolean;
  /** It paid nobody but itself. */
  sentToSelf: boolean;
}

/** How one output of a transfer reads, in its row and in the sheet. */
export function useOutput({ utxo, ins, isSent, sentToSelf }: OutputProps) {
  const translate = useTranslation();
  const { assetId = '', amount: units = '0', denomination } = utxo.asset ?? {};
  const amount = new NumberConverter(units, Number(denomination) || 0).asBig;
  const isSpent = isSent && !sentToSelf;
  const senders = ins
    ?.filter(({ asset }) => asset?.assetId === assetId)
    .flatMap(({ addresses = [] }) => addresses);
  return {
    amount,
    isSpent,
    amountText: `${isSpent ? '-' : '+'}${useTavroSymbolAmount(amount, assetId)}`,
    direction: translate(isSpent ? 'to' : 'from'),
    addresses: isSent ? utxo.addresses : senders,
  };
}
