import { CommonActions, type NavigationState } from '@react-navigation/native';
import { DarkPaymentResult } from '@/components/payment/PaymentResult';
import { useTranslation } from '@/translations/translate';
import type { StakingScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

const titles = {
  stake: 'titles.stakingComplete',
  unstake: 'titles.unstakingComplete',
  selectValidators: 'titles.votingComplete',
} as const;

/**
 * Returns to the asset's page. The stack keeps its key: with a new one, the staking screens would
 * stay in the browser's history.
 */
const toAssetPage = (stack: NavigationState) =>
  CommonActions.reset({
    ...stack,
    index: 1,
    routes: [EScreens.WalletMain, EScreens.Transfers].map(
      (name) => stack.routes.find((route) => route.name === name) ?? { name },
    ),
  });

export function StakingComplete({ navigation, route }: StakingScreenProps<'StakingComplete'>) {
  const translate = useTranslation();
  const leave = () => navigation.getParent()?.dispatch(toAssetPage);
  return (
    <DarkPaymentResult
      title={translate(titles[route.params.type])}
      onLeave={leave}
      testID="StakingComplete_Wrapper"
      titleTestID="StakingComplete_Title"
      buttonTitle={translate('buttons.done')}
      buttonTestID="StakingComplete_Button"
    />
  );
}
