/*
 * Lets the user choose when the delegation ends. The date starts at the default for the chosen
 * validator, and each change updates the duration and the estimates at once. It reaches the
 * context only on submit, before the reward address step opens.
 */
import { BN } from '@libs/tavro-client/bn';
import { useState } from 'react';
import { StakingStepsHeader } from '@/components/staking/StakingStepsHeader';
import { getParsedDurationStr } from '@/lib/time';
import { useTranslation } from '@/translations/translate';
import { EScreens } from '@/types/screens';
import { StakingDatePicker } from './datePicker/StakingDatePicker';
import { stepWithChoices } from './delegateContext';
import { Estimates } from './Estimates';
import { StepPage } from './StepPage';
import { useTavroStakingDates } from './stakingDates';

export const SelectTavroStakingEndDate = stepWithChoices(['validator', 'amount'], (step) => {
  const { validator, amount, setContext, navigation } = step;
  const translate = useTranslation();
  // The rest of the result goes to the date picker unchanged as its bounds. They depend on the
  // validator's end time.
  const { startDateMin, defaultEndDate, ...bounds } = useTavroStakingDates(validator.endTime);
  // The default only sets the first value. If it changes in a later render, the user's date stays.
  const [endDate, setEndDate] = useState(defaultEndDate);

  function submit() {
    setContext({ endDate });
    navigation.navigate(EScreens.AddTavroRewardRecipient);
  }

  const duration = getParsedDurationStr(startDateMin, endDate);
  return (
    <StepPage
      buttonTitle={translate('buttons.continue')}
      onSubmit={submit}
      testID="SelectTavroStakingEndDate"
    >
      <StakingStepsHeader testID="SelectTavroStakingEndDate" />
      <StakingDatePicker endDate={endDate} onDateChange={setEndDate} {...bounds} />
      <Estimates
        duration={translate('titles.staking.stakingDuration', { duration })}
        amount={new BN(amount)}
        validatorFee={validator.fee}
        endDate={endDate}
      />
    </StepPage>
  );
});
