/*
 * Renders the history row of an export or import, told apart by the transaction type alone. The
 * name, memo and balances go to `TavroRow`, which passes them on to the details sheet, while the
 * row itself lists an amount for each balance change. `MovedAmount` takes the sign from the
 * direction of the move, so it prints the amount as it comes.
 */
import { PChainTransactionType } from '@libs/tavro-client/kit/transactionTypes';
import { View } from 'react-native';
import { Text } from '@/components/UI/Text';
import { mapObj } from '@/lib/mapObj';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import { useTranslation } from '@/translations/translate';
import type { TavroBalanceChange, TavroTransfer } from '@/types/history';
import type { TransferItemProps } from '../transferInfo';
import { useValueText } from '../useValueText';
import { rowStyles, TavroRow } from './TavroRow';
import { useGenuineAsset } from './useGenuineAsset';

/** The row of an export or an import, which are the two halves of a move between chains. */
export function TavroImportExport(props: TransferItemProps<TavroTransfer>) {
  const translate = useTranslation();
  const { item } = props;
  const isExport = item.type === PChainTransactionType.EXPORT_TX;
  const txName = translate(isExport ? 'titles.ExportTx' : 'titles.ImportTx');
  // Not every kind of item has balances. Without them the row shows the name and no amounts.
  const balances = 'balances' in item ? item.balances : undefined;
  return (
    <TavroRow {...props} info={{ txName, type: item.type, memo: item.memo, balances }}>
      <View style={rowStyles.line}>
        <Text style={[rowStyles.main, rowStyles.left]} numberOfLines={1}>
          {txName}
        </Text>
        <View style={rowStyles.right}>
          {mapObj(balances ?? {}, (change) => (
            <MovedAmount key={change.id} change={change} isExport={isExport} />
          ))}
        </View>
      </View>
    </TavroRow>
  );
}

function MovedAmount({ change, isExport }: { change: TavroBalanceChange; isExport: boolean }) {
  const amount = new NumberConverter(change.amount, change.decimals);
  const { isTavro, symbol } = useGenuineAsset(change.id, change.symbol);
  // The value is calculated with the active asset's price, which suits no asset but TAVRO. The
  // hook has to run on every render all the same, so the text is dropped below for other assets.
  const value = useValueText(amount.asBig, AMOUNT_PRECISION);
  return (
    <>
      <Text style={[rowStyles.main, isExport && rowStyles.negative]}>
        {`${isExport ? '-' : '+'}${amount.asString} ${symbol}`}
      </Text>
      {isTavro && value && <Text style={rowStyles.note}>{value}</Text>}
    </>
  );
}
