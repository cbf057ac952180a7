/*
 * Shows the choices made for a delegation together with the estimates that follow from them, and
 * sends the delegation when the button is pressed. `stepWithChoices` passes the choices in as
 * props; the amount and end date give the estimated reward, and the reward gives the fee.
 * `confirm` comes from `useDelegation`, which also reports the progress of the payment. Once the
 * delegation is committed, `isDelegated` is set in the context shared by the wizard.
 */
import { StyleSheet, View } from 'react-native';
import { EnteredAmount } from '@/components/amount/EnteredAmount';
import { SpendingAmountInfo } from '@/components/amount/SpendingAmountInfo';
import { UnconfirmedNotice } from '@/components/payment/UnconfirmedNotice';
import { Table } from '@/components/UI/Table';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { DETAIL_DATE, getParsedDurationStr, ONE_SECOND, time } from '@/lib/time';
import { lockTimeOf } from '@/store/transactions/tavroDelegation';
import { FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { TAVRO_TOKEN_PRECISION } from '@/types/chains';
import { stepWithChoices } from './delegateContext';
import { StepPage } from './StepPage';
import { getAssumedStart } from './stakingDates';
import { useDelegation } from './useDelegation';
import { useEstimatedReward, useStakingFee } from './useEstimates';

/**
 * The step is not rendered until these fields are defined, so their props are not optional below.
 * `utxos` is left out on purpose of the types: it may be undefined here. `as const` keeps the
 * literal names from which the required props are inferred.
 */
const choices = ['validator', 'amount', 'endDate', 'rewardRecipient'] as const;
const oneLine = { numberOfLines: 1, ellipsizeMode: 'middle' } as const;

/** Shows the delegation with its exact amount, and the button that confirms it. */
export const TavroStakingConfirm = stepWithChoices(choices, (step) => {
  const { validator, endDate, rewardRecipient, utxos, setContext } = step;
  const translate = useTranslation();
  // The amount arrives as an integer string in base units with 9 decimals, so "2500000000" stands
  // for 2.5 TAVRO.
  const amount = new NumberConverter(step.amount, TAVRO_TOKEN_PRECISION);
  const { estimatedRewardBN, estimatedRewardAsAsset } = useEstimatedReward(amount.asBN, endDate);
  // The fee is derived from the estimated reward, so it is an estimate too and changes with the
  // end date.
  const { feeBig } = useStakingFee(estimatedRewardBN, validator.fee);
  const { nodeID } = validator;
  // No start is passed, because the hook sets it at the moment of the press.
  const { confirm, isPaying, isUnconfirmed } = useDelegation(
    {
      nodeID,
      amountBN: amount.asBN,
      end: new Date(endDate),
      rewardAddress: rewardRecipient,
      utxos,
    },
    () => setContext({ isDelegated: true }),
  );

  // A selected output keeps its own lock, and the one that is locked for longest is always spent. A node could have
  // reported a free output as locked, and the transaction would then lock it.
  const unlockTimes = utxos?.map((utxo) => lockTimeOf(utxo) * ONE_SECOND) ?? [];
  // With no selected outputs the list is empty and the result is `endDate`. If the stake ends on 1
  // March and the selected outputs unlock on 1 February and 1 June, the row shows 1 June.
  const lockedUntil = Math.max(endDate, ...unlockTimes);

  const row = (key: string, value: string, textProps = {}) => ({
    key,
    values: [{ value, style: styles.value, ...textProps }],
  });
  // The duration counts from the assumed start, 15 minutes from now, while the real start is set
  // to 5 minutes after the press.
  const rows = [
    row(translate('staking.stakingDuration'), getParsedDurationStr(getAssumedStart(), endDate)),
    row(translate('staking.lockedUntil'), time(lockedUntil).format(DETAIL_DATE)),
    row(translate('staking.estimatedReward'), estimatedRewardAsAsset),
    row(translate('titles.staking.rewardAddress'), rewardRecipient, oneLine),
    row(translate('staking.nodeID'), nodeID, oneLine),
  ];
  return (
    <StepPage
      footer={isUnconfirmed && <UnconfirmedNotice />}
      buttonTitle={translate('buttons.confirm')}
      onSubmit={confirm}
      disabled={isPaying}
      isLoading={isPaying}
      testID="TavroStakingConfirm"
    >
      <EnteredAmount
        light
        amount={amount.asString}
        precision={TAVRO_TOKEN_PRECISION}
        trimMantissa
        isAmountCorrect
      />
      {/* The validator keeps the fee from the reward. */}
      <SpendingAmountInfo light amount={amount.asBig} fee={feeBig} isFeeAdded={false} />
      <View style={styles.table}>
        <Table light rows={rows} />
      </View>
    </StepPage>
  );
});

const styles = StyleSheet.create({
  table: { flexDirection: 'row', marginTop: MetricsSizes.regular },
  value: { fontSize: FontSize.small },
});
