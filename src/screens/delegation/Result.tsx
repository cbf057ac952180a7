/*
 * Shows that the delegation was added. Its button leads back to the wallet, whose data is updated
 * on the way.
 */
import { DarkPaymentResult } from '@/components/payment/PaymentResult';
import { useDispatch } from '@/store/hooks';
import { updateDataAfterTavroStake } from '@/store/transactions/tavroDelegation';
import { useTranslation } from '@/translations/translate';
import type { DelegateScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

export function Result({ navigation }: DelegateScreenProps) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  function returnToWallet() {
    // The update is started but not awaited, so leaving does not depend on the network. popTo also
    // removes the wizard's steps from the stack.
    dispatch(updateDataAfterTavroStake());
    navigation.popTo(EScreens.WalletMain);
  }
  return (
    <DarkPaymentResult
      title={translate('titles.staking.delegatorAdded')}
      onLeave={returnToWallet}
      buttonTitle={translate('buttons.returnToWallet')}
    />
  );
}
