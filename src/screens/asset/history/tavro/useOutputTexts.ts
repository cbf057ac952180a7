import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { useTranslation } from '@/translations/translate';
import type { TavroUtxo } from '@/types/history';
import { useTavroSymbolAmount } from './useTavroSymbolAmount';

/**
 * A row shows at most this many outputs, and as many addresses for each. A transaction can have hundreds, which would
 * take too long to render.
 */
export const MAX_SHOWN = 10;

export interface OutputProps {
  utxo: TavroUtxo;
  /** The inputs of the transaction, which are outputs of earlier ones. */
  ins?: readonly TavroUtxo[];
  /** Whether the wallet has made the transaction. */
  isSent: boolean;
  /** Whether the transaction paid nobody but the wallet itself. */
  sentToSelf: boolean;
}

/** Formats one output of a transfer for the history and the details sheet. */
export function useOutputTexts({ utxo, ins, isSent, sentToSelf }: OutputProps) {
  const translate = useTranslation();
  const { assetId = '', amount: units = '0', denomination } = utxo.asset ?? {};
  const amount = new NumberConverter(units, Number(denomination) || 0).asBig;
  const isOutgoing = isSent && !sentToSelf;
  const senders = ins
    ?.filter(({ asset }) => asset?.assetId === assetId)
    .flatMap(({ addresses = [] }) => addresses);
  return {
    amount,
    isOutgoing,
    amountText: `${isOutgoing ? '-' : '+'}${useTavroSymbolAmount(amount, assetId)}`,
    direction: translate(isOutgoing ? 'to' : 'from'),
    addresses: (isSent ? utxo.addresses : senders)?.slice(0, MAX_SHOWN),
  };
}
