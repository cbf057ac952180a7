/*
 * Lets the user enter how much to delegate to the chosen validator, with a slider or a keypad that
 * share one amount text. For calculations the text is converted to a BN in the smallest unit, and
 * limits are converted back to tokens for display. The balance button opens a sheet in which
 * single outputs can be selected, and their sum then replaces the balance as the limit. Submitting
 * stores the amount in the context and opens the choice of the end date.
 */
import { BN } from '@libs/tavro-client/bn';
import { numberToBN } from '@libs/tavro-client/kit/amounts';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EditIcon } from '@/components/Icons/EditIcon';
import { StakingSlider } from '@/components/staking/StakingSlider';
import { StakingStepsHeader } from '@/components/staking/StakingStepsHeader';
import { useStakeAmount } from '@/components/staking/useStakeAmount';
import { Keyboard } from '@/components/UI/Keyboard';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { ZERO_BN } from '@/lib/numbers/values';
import { getParsedDurationStr } from '@/lib/time';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { toast } from '@/services/feedback/toast';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { tavroMinDelegatorStakeSelector } from '@/store/selectors/staking';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { TAVRO_SYMBOL, TAVRO_TOKEN_PRECISION } from '@/types/chains';
import { EScreens } from '@/types/screens';
import { stepWithChoices } from './delegateContext';
import { Estimates } from './Estimates';
import { SelectTavroStakingBalanceSourceModal } from './SelectTavroStakingBalanceSourceModal';
import { StepPage } from './StepPage';
import { useTavroStakingDates } from './stakingDates';

/**
 * Converts from the smallest unit to the decimal text that the slider and the error message use.
 * It is the counterpart of the numberToBN call below, so both need the same precision.
 */
const inTokens = (amount: BN) => new NumberConverter(amount, TAVRO_TOKEN_PRECISION).asString;

export const SelectTavroStakingAmount = stepWithChoices(['validator'], (step) => {
  const { validator, setContext, navigation } = step;
  const translate = useTranslation();
  const balance = new BN(useSelector(activeAssetTokenSelector).amount || 0);
  // While the minimum is unknown it counts as 0, and submit then has nothing to reject.
  const minimum = new BN(useSelector(tavroMinDelegatorStakeSelector) ?? 0);
  const { startDateMin, defaultEndDate } = useTavroStakingDates(validator.endTime);
  const sheet = useRef<{ open(): void }>(null);
  const { amount, setAmount, keypad } = useStakeAmount('0', () => toast.hideAll());
  // Undefined until outputs are selected in the sheet, and the whole balance is the limit until
  // then. A selection with the sum 0 is a real limit, hence the ?? below.
  const [selectedBalance, setSelectedBalance] = useState<BN>();
  // The screen starts with the unlocked coins: a selection from an earlier visit must not be spent.
  useEffect(() => setContext({ utxos: undefined }), [setContext]);

  const amountBN = numberToBN(amount, TAVRO_TOKEN_PRECISION);
  // The limit is the smaller of the user's coins and what the validator can still accept, but not
  // below 0. With a balance of 50, a selection of 30 and 20 remaining at the validator, it is 20.
  const maximum = BN.max(
    ZERO_BN,
    BN.min(selectedBalance ?? balance, new BN(validator.remainingStake)),
  );

  // Lowers the amount when the new selection cannot cover it: 50 becomes 30 if outputs worth 30
  // are selected. A smaller amount stays as the user entered it.
  function limitToSelection(sum: BN) {
    setSelectedBalance(sum);
    if (sum.lt(amountBN)) setAmount(inTokens(sum));
  }
  // The upper limit is not checked here because the button is disabled above it. An amount below
  // the minimum leaves the button enabled, so that pressing it can explain what the minimum is.
  function submit() {
    if (amountBN.lt(minimum)) {
      const value = `${inTokens(minimum)} ${TAVRO_SYMBOL}`;
      toast.error(translate('errors.delegate.incorrectAmount', { value }));
      return;
    }
    // The context holds the amount as a decimal string in the smallest unit, which the next step
    // turns into a BN again.
    setContext({ amount: amountBN.toString() });
    navigation.navigate(EScreens.SelectTavroStakingEndDate);
  }

  // The end date is chosen in the next step, so the duration and the estimates here assume the
  // default one.
  const duration = getParsedDurationStr(startDateMin, defaultEndDate);
  return (
    <>
      <StepPage
        buttonTitle={translate('buttons.continue')}
        onSubmit={submit}
        disabled={amountBN.isZero() || amountBN.gt(maximum)}
        testID="SelectTavroStakingAmount"
      >
        <StakingStepsHeader testID="SelectTavroStakingAmount" />
        <View style={styles.entry}>
          <StakingSlider
            amount={amount}
            availableToStake={inTokens(maximum)}
            setAmount={setAmount}
            balanceRightIcon={<EditIcon />}
            handleBalancePress={() => sheet.current?.open()}
          />
          <Keyboard light precision={TAVRO_TOKEN_PRECISION} {...keypad} />
        </View>
        <Estimates
          duration={`${translate('staking.stakingDuration')}: ${duration}`}
          amount={amountBN}
          validatorFee={validator.fee}
          endDate={defaultEndDate}
        />
      </StepPage>
      <SelectTavroStakingBalanceSourceModal
        ref={sheet}
        chosen={step.utxos}
        onSelect={(sum, utxos) => {
          // The outputs themselves go to the context, while the sum stays in this screen as a
          // limit for the amount.
          setContext({ utxos });
          limitToSelection(sum);
        }}
      />
    </>
  );
});

const styles = StyleSheet.create({
  entry: {
    flexGrow: 1,
    justifyContent: 'space-evenly',
    // On a small screen the estimates move up into the empty space around the last keys, so that
    // the fee stays visible.
    marginBottom: layoutHelper.selectSmallScreenWidth(-MetricsSizes.regular, 0),
  },
});
