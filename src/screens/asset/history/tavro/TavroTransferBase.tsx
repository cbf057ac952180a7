/*
 * Renders the row of an ordinary payment: a heading, then one line for each output. Who made the
 * transaction decides which list of outputs is taken, and the same shortened list goes to the row
 * and to the details sheet. The inputs travel along with each output, because the senders of a
 * received payment can be read only from them.
 */
import { View } from 'react-native';
import { MiddleEllipsisText } from '@/components/UI/MiddleEllipsisText';
import { Text } from '@/components/UI/Text';
import { firstCharToUpper } from '@/lib/firstCharToUpper';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { useTranslation } from '@/translations/translate';
import type { TavroTransfer, TavroUtxoData } from '@/types/history';
import type { TransferItemProps } from '../transferInfo';
import { useValueText } from '../useValueText';
import { rowStyles, TavroRow } from './TavroRow';
import { useGenuineAsset } from './useGenuineAsset';
import { MAX_SHOWN, type OutputProps, useOutputTexts } from './useOutputTexts';

/**
 * Data without `isSender` yields an empty object. The row then counts as received and has neither
 * outputs nor a heading.
 */
function utxoDataOf(item: TavroTransfer): Partial<TavroUtxoData> {
  const data = 'blockchainSpecificData' in item && item.blockchainSpecificData;
  return data && 'isSender' in data ? data : {};
}

/** The row of a payment, with each output that went to others or came to the wallet. */
export function TavroTransferBase(props: TransferItemProps<TavroTransfer>) {
  const translate = useTranslation();
  const data = utxoDataOf(props.item);
  const { isSender = false, sentToSelf = false, inputUTXOs } = data;
  // If the wallet paid only itself, the complete list of outputs replaces the list of those sent.
  const sent = sentToSelf ? data.outputUTXOs : data.sentUTXOs;
  // `sentToSelf` affects the choice only when the wallet is the sender. Of 25 outputs the first 10
  // remain, and a missing list becomes an empty one.
  const utxos = ((isSender ? sent : data.receivedUTXOs) ?? []).slice(0, MAX_SHOWN);
  const txName = translate(isSender ? 'transactions.sent' : 'transactions.received');

  const { memo } = props.item;
  return (
    <TavroRow {...props} info={{ txName, sentToSelf, isSender, memo, utxos, inputUTXOs }}>
      {utxos.length > 0 && (
        <Text style={rowStyles.main}>
          {sentToSelf ? translate('transactions.sentToSelf') : firstCharToUpper(txName)}
        </Text>
      )}
      {utxos.map((utxo, index) => (
        <TavroTransferBaseOutput
          key={utxo.utxoId || index}
          utxo={utxo}
          ins={inputUTXOs}
          isSent={isSender}
          sentToSelf={sentToSelf}
        />
      ))}
    </TavroRow>
  );
}

/**
 * This is a component of its own because it calls hooks, which must not run in a loop whose length
 * can change.
 */
function TavroTransferBaseOutput(props: OutputProps) {
  const { amount, amountText, isOutgoing, direction, addresses = [] } = useOutputTexts(props);
  // For a received output these are the addresses of the inputs in the same asset. If the inputs
  // are unknown, the left side stays empty.
  const lines = addresses.map((address) => `${direction} X-${address}`);
  const value = useValueText(amount);
  const { isTavro } = useGenuineAsset(props.utxo.asset?.assetId ?? '');
  // The price belongs to the active asset, so it must not be applied to an output in any asset but
  // TAVRO.
  const isPriced = useSelector((state) => activeAssetTokenSelector(state).price > 0) && isTavro;
  return (
    <View style={rowStyles.line}>
      <View style={rowStyles.left}>
        {lines.map((line, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: an address appears once for each of its inputs
          <MiddleEllipsisText key={index} style={rowStyles.note}>
            {line}
          </MiddleEllipsisText>
        ))}
      </View>
      <View style={rowStyles.right}>
        <Text style={[rowStyles.main, isOutgoing && rowStyles.negative]}>{amountText}</Text>
        {isPriced && amount.gt(0) && <Text style={rowStyles.note}>{value}</Text>}
      </View>
    </View>
  );
}
