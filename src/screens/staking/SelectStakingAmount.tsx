import Big from 'big.js';
import { useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { StakingSlider } from '@/components/staking/StakingSlider';
import { StakingStepsHeader } from '@/components/staking/StakingStepsHeader';
import { useStakeAmount } from '@/components/staking/useStakeAmount';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { Keyboard } from '@/components/UI/Keyboard';
import { Text } from '@/components/UI/Text';
import { isRequestError, isRequestSuccess } from '@/lib/loadStatus';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { getBalance } from '@/store/selectors/assetValue';
import { stakeAmountSelector, stakeWithUnstakingSelector } from '@/store/selectors/staking';
import { displayStake } from '@/store/transactions/staking';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { EStakingTypes } from '@/types/enums';
import { StakeButton } from './StakeButton';
import { operationFor } from './stakingOperation';
import { useStakeStatus } from './useStakeStatus';

/**
 * The step that asks for the new total of the stake. If it is lower than the current stake, the
 * button unstakes the difference. Otherwise it opens the vote for producers.
 */
export function SelectStakingAmount() {
  const translate = useTranslation();
  const scrollView = useRef<ScrollView>(null);
  const scrollToKeypad = () => scrollView.current?.scrollToEnd({ animated: false });
  const status = useStakeStatus();
  const asset = useSelector(activeAssetTokenSelector);
  const staked = useSelector(stakeAmountSelector);
  const stakedOrUnstaking = useSelector(stakeWithUnstakingSelector);
  const unstaking = stakedOrUnstaking.minus(staked);
  const available = getBalance(asset).plus(stakedOrUnstaking);

  // Until the user enters a total, it is the current stake, which may still be loading.
  const { amount: total, setAmount, keypad } = useStakeAmount(staked.toFixed());
  const operation = operationFor(total, staked);
  const isUnstaking = operation.type === EStakingTypes.Unstake;
  const isTooMuch = new Big(total).gt(available);

  return (
    <View style={styles.screen} testID="SelectStakingAmount_Wrapper">
      <ScrollView
        ref={scrollView}
        contentContainerStyle={styles.content}
        bounces={false}
        // On a small screen longer texts move the title out of view, and not the keys under the finger.
        onContentSizeChange={scrollToKeypad}
        // An error below takes some of the height.
        onLayout={scrollToKeypad}
      >
        <StakingStepsHeader testID="SelectStakingAmount" isShort={isUnstaking} />
        <View style={styles.entry}>
          <StakingSlider
            amount={total}
            availableToStake={available.toFixed()}
            setAmount={setAmount}
          />
          {/* The number is the new total, not the amount to add: with a stake of 500, somebody who enters
              100 takes out 400, and somebody who enters 600 adds only 100. */}
          <Text role="status" style={styles.difference}>
            {operation.quantity &&
              !isTooMuch &&
              translate(`descriptions.staking.${isUnstaking ? 'unstakeAmount' : 'stakeAmount'}`, {
                amount: displayStake(operation.quantity),
              })}
            {isUnstaking && `\n${translate('descriptions.staking.unstakeDelay')}`}
            {/* The chain adds the coins to the pending refund, which then starts anew. */}
            {isUnstaking &&
              unstaking.gt(0) &&
              `\n${translate('descriptions.staking.unstakeAgain', { amount: displayStake(unstaking) })}`}
          </Text>
        </View>
        <Keyboard light precision={asset.decimals} {...keypad} />
      </ScrollView>
      {isRequestError(status) && (
        <ErrorMessage message={translate('errors.rpcError')} style={styles.error} />
      )}
      <StakeButton
        {...operation}
        staked={staked.toFixed()}
        title={translate(isUnstaking ? 'buttons.unstake' : 'buttons.continue')}
        disabled={!isRequestSuccess(status) || isTooMuch}
        onPressBehavior={isUnstaking ? 'transfer' : 'goToVote'}
        testID="SelectStakingAmount_ContinueButton"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.black },
  content: {
    flexGrow: 1,
    gap: MetricsSizes.small,
    paddingHorizontal: MetricsSizes.large,
  },
  // The free space is below the texts, so that longer ones move neither the slider nor the keypad.
  entry: { flexGrow: 1, marginTop: layoutHelper.selectSmallScreenWidth(0, MetricsSizes.regular) },
  // The line keeps its place while it is empty.
  difference: {
    minHeight: LineHeight.medium,
    textAlign: 'center',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.white,
  },
  error: { marginHorizontal: MetricsSizes.large },
});
