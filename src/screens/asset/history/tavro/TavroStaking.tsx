/*
 * Renders the history row of a staking transaction, which is either rewarded, running or not yet
 * started. Small converters turn the raw staking data into a `TavroStakingInfo`, which feeds both
 * the texts of the row and the details sheet. The price on the reward date is loaded separately,
 * so the price and the total can appear in a later render than the rest.
 */
import { StyleSheet, View } from 'react-native';
import { ProgressBar } from '@/components/UI/ProgressBar';
import { Text } from '@/components/UI/Text';
import { useHasPassed } from '@/hooks/useHasPassed';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { ONE_SECOND } from '@/lib/time';
import { useSelector } from '@/store/hooks';
import { currentCurrencySelector } from '@/store/selectors/settings';
import { TAVRO_VALIDATOR_TX_TYPES } from '@/store/transfers/stakingTypes';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { TAVRO_TOKEN_PRECISION } from '@/types/chains';
import type { TavroStakingData, TavroTransfer } from '@/types/history';
import type { TavroStakingInfo, TransferItemProps } from '../transferInfo';
import { useRewardDatePrice } from './rewardDatePrice';
import { stakingTexts } from './stakingTexts';
import { rowStyles, TavroRow } from './TavroRow';

/**
 * An item can carry data of another kind, or none, so staking data is recognized by its
 * `isRewarded` property. The empty object leaves each field undefined, and the defaults of the
 * caller apply.
 */
function stakingDataOf(item: TavroTransfer): Partial<TavroStakingData> {
  const data = 'blockchainSpecificData' in item && item.blockchainSpecificData;
  return data && 'isRewarded' in data ? data : {};
}

/**
 * Converts the smallest units to whole TAVRO. A missing amount stays undefined, but "0" is a
 * truthy string and becomes a real zero.
 */
const toTavro = (units?: string) =>
  units ? new NumberConverter(units, TAVRO_TOKEN_PRECISION).asBig : undefined;
/**
 * Zero counts as unknown here, so it never shows as a date in 1970.
 */
const toMilliseconds = (seconds?: number) => (seconds ? seconds * ONE_SECOND : undefined);

/**
 * The validator's reward takes precedence if both flags are set. A reward that was received
 * without a stated amount becomes zero, which `stakingTexts` leaves out, and undefined means that
 * none was received.
 */
function rewardOf(data: Partial<TavroStakingData>) {
  if (data.receivedValidatorReward) return toTavro(data.validatorRewardAmount ?? '0');
  return data.receivedDelegatorReward ? toTavro(data.delegatorRewardAmount ?? '0') : undefined;
}

/** The row of a delegation or a validator's stake, whether it is pending, running or rewarded. */
export function TavroStaking(props: TransferItemProps<TavroTransfer>) {
  const translate = useTranslation();
  const currency = useSelector(currentCurrencySelector);
  const { type } = props.item;
  const data = stakingDataOf(props.item);
  const { isRewarded = false, isDelegatorReward = false } = data;
  const start = toMilliseconds(data.validatorStart);
  const end = toMilliseconds(data.validatorEnd);
  // `txStart` is the same time as `validatorStart`.
  const isStarted = useHasPassed(toMilliseconds(data.txStart) ?? Number.POSITIVE_INFINITY);
  // Without a date the hook requests nothing, so the price history is read only for rewarded
  // stakes.
  const price = useRewardDatePrice(isRewarded ? end : undefined, currency);

  const isValidator = TAVRO_VALIDATOR_TX_TYPES.includes(type);
  const txName = translate(isValidator ? 'transactions.addValidator' : 'transactions.addDelegator');
  const rewardAmt = rewardOf(data);
  // The total is the reward times the price: 1.5 TAVRO at a price of 20 gives 30. It stays
  // undefined until the price is known. A delegator's reward gets no title, just as the row below
  // omits its stake line.
  const tavroStaking: TavroStakingInfo = {
    isRewarded,
    isStarted,
    isDelegatorReward,
    rewardAmt,
    actionTitle: isDelegatorReward ? undefined : txName,
    stakeAmt: toTavro(data.stakeAmt),
    potentialReward: toTavro(data.potentialReward),
    startStakingDate: start,
    endStakingDate: end,
    tavroPriceAtRewardDate: price,
    totalRewardInCurrency: price ? rewardAmt?.times(price) : undefined,
  };
  const texts = stakingTexts(tavroStaking, currency);
  // For a delegation to the wallet's own validator, the wallet receives the validator's fee.
  const isFee = data.receivedValidatorReward && !isValidator;

  // The three conditional blocks exclude one another. Progress is the elapsed share of the staking
  // period in percent: on day 5 of a stake that runs from day 0 to day 20 it is 25. It is
  // calculated during a render, so it does not move between renders, and it is 0 if either date is
  // unknown.
  return (
    <TavroRow {...props} info={{ type, txName, tavroStaking }}>
      {!isDelegatorReward && <Detail isMain label={txName} value={texts.stake} />}
      {isRewarded && (
        <>
          <Detail label={translate('transactions.dateReward')} value={texts.end} />
          <Detail label={translate('transactions.rewardDatePrice')} value={texts.price} />
          <Detail label={translate('transactions.totalReward', { currency })} value={texts.total} />
          <Detail
            isMain
            label={translate(isFee ? 'transactions.feeReceived' : 'transactions.rewarded')}
            value={texts.reward}
          />
        </>
      )}
      {!isRewarded && isStarted && (
        <>
          <ProgressBar
            progress={start && end ? ((Date.now() - start) / (end - start)) * 100 : 0}
            style={styles.progress}
          />
          <Detail label={translate('transactions.stakeEndDate')} value={texts.end} />
          <Detail label={translate('transactions.rewardPending')} value={texts.potentialReward} />
        </>
      )}
      {!isRewarded && !isStarted && (
        <Detail label={translate('transactions.stakeStartDate')} value={texts.start} />
      )}
    </TavroRow>
  );
}

/**
 * Renders nothing without a value, so the row can list its details without checking each one
 * first.
 */
function Detail({ label, value, isMain }: { label: string; value?: string; isMain?: boolean }) {
  if (!value) return null;
  const look = isMain ? rowStyles.main : rowStyles.note;
  return (
    <View style={rowStyles.line}>
      <Text style={[look, rowStyles.left]}>{label}</Text>
      <Text style={[look, styles.value]}>{value}</Text>
    </View>
  );
}

/**
 * `value` comes after the look in the style array, so a figure stays dark even beside a grey
 * label.
 */
const styles = StyleSheet.create({
  progress: { marginVertical: MetricsSizes.tiny },
  value: { color: Colors.eerieBlack },
});
