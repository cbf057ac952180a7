import { PChainTransactionType } from '@libs/tavro-client/kit/transactionTypes';
import { StyleSheet, View } from 'react-native';
import { Table, type TableRow } from '@/components/UI/Table';
import { Text } from '@/components/UI/Text';
import { firstCharToUpper } from '@/lib/firstCharToUpper';
import { mapObj } from '@/lib/mapObj';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { useSelector } from '@/store/hooks';
import { currentCurrencySelector } from '@/store/selectors/settings';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { translate, useTranslation } from '@/translations/translate';
import type { TavroBalanceChange } from '@/types/history';
import { stakingTexts } from '../tavro/stakingTexts';
import { useGenuineAsset } from '../tavro/useGenuineAsset';
import { type OutputProps, useOutputTexts } from '../tavro/useOutputTexts';
import type { TavroStakingInfo, TransferInfo } from '../transferInfo';
import { decodeMemo } from './decodeMemo';

const row = (key: string, value?: string): TableRow => ({ key, values: value ? [{ value }] : [] });

function stakingRows(staking: TavroStakingInfo, currency: string): TableRow[] {
  const { isRewarded, isStarted, isDelegatorReward } = staking;
  const texts = stakingTexts(staking, currency);
  const isLost = !texts.potentialReward && Date.now() > (staking.endStakingDate ?? Infinity);
  const unpaid = isLost ? 'transactions.notRewarded' : 'transactions.pending';
  const status = translate(isRewarded ? 'transactions.rewarded' : unpaid);
  const rows = [row(translate('titles.status'), status)];
  if (isRewarded) {
    rows.push(
      row(translate('transactions.dateReward'), texts.end),
      row(translate('transactions.rewardDatePrice'), texts.price ?? '-'),
      row(translate('transactions.totalReward', { currency }), texts.total ?? '-'),
      row(
        translate(isDelegatorReward ? 'transactions.feeReceived' : 'transactions.rewardReceived'),
        texts.reward ?? '-',
      ),
    );
  } else if (isStarted) {
    rows.push(row(translate('transactions.stakeEndDate'), texts.end));
    if (texts.potentialReward) {
      rows.push(row(translate('transactions.rewardPending'), texts.potentialReward));
    }
  } else {
    rows.push(row(translate('transactions.stakeStartDate'), texts.start));
  }
  return [...rows, row(staking.actionTitle ?? '', texts.stake)];
}

export function TavroTransferInfoStaking({ info: { tavroStaking } }: { info: TransferInfo }) {
  const currency = useSelector(currentCurrencySelector);
  const rows = tavroStaking ? stakingRows(tavroStaking, currency) : [];
  return <Table rows={rows} wrapperStyles={styles.table} />;
}

/** Shows the amounts and the memo of a move between chains, or the outputs of a payment. */
export function TavroTransferInfoBase({ info }: { info: TransferInfo }) {
  const translate = useTranslation();
  const { balances, utxos, inputUTXOs, isSender = false, sentToSelf = false } = info;
  if (!balances && utxos) {
    return utxos.map((utxo, index) => (
      <TavroTransferSection
        key={utxo.utxoId || index}
        utxo={utxo}
        ins={inputUTXOs}
        isSent={isSender}
        sentToSelf={sentToSelf}
      />
    ));
  }
  const sign = info.type === PChainTransactionType.EXPORT_TX ? '-' : '+';
  const memo = decodeMemo(info.memo);
  return (
    <>
      {mapObj(balances ?? {}, (change) => (
        <MovedAmount key={change.id} change={change} sign={sign} />
      ))}
      {memo !== '' && (
        <View>
          <Text style={styles.memoTitle}>{translate('transactions.memo')}</Text>
          <Text style={styles.memo} selectable>
            {memo}
          </Text>
        </View>
      )}
    </>
  );
}

function MovedAmount({ change, sign }: { change: TavroBalanceChange; sign: string }) {
  const { symbol } = useGenuineAsset(change.id, change.symbol);
  const text = `${sign} ${new NumberConverter(change.amount, change.decimals).asString} ${symbol}`;
  return <Table rows={[row(translate('amount'), text)]} wrapperStyles={styles.table} />;
}

function TavroTransferSection(props: OutputProps) {
  const translate = useTranslation();
  const { amountText, direction, addresses } = useOutputTexts(props);
  const rows = [row(translate('amount'), amountText)];
  if (addresses) {
    const values = addresses.map((value, index) => ({ value, style: index > 0 && styles.further }));
    rows.push({ key: firstCharToUpper(direction), values });
  }
  return <Table rows={rows} wrapperStyles={styles.table} />;
}

const styles = StyleSheet.create({
  table: { flexGrow: 0, flexBasis: 'auto', borderColor: Colors.whisper },
  further: { marginTop: MetricsSizes.tiny },
  memoTitle: { fontFamily: FontFamily.inter.semiBold, fontSize: FontSize.regular },
  memo: {
    marginTop: MetricsSizes.small,
    padding: MetricsSizes.medium,
    borderWidth: 1,
    borderColor: Colors.whisper,
    borderRadius: 10,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
});
