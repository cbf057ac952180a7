import { PaymentResult } from '@/components/payment/PaymentResult';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { useDispatch } from '@/store/hooks';
import { updateDataAfterTavroStake } from '@/store/transactions/tavroDelegation';
import { useTranslation } from '@/translations/translate';
import type { DelegateScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

export function Result({ navigation }: DelegateScreenProps) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  function returnToWallet() {
    dispatch(updateDataAfterTavroStake());
    navigation.popTo(EScreens.WalletMain);
  }
  return (
    <PaymentResult
      isDark
      title={translate('titles.staking.delegatorAdded')}
      onLeave={returnToWallet}
      testID="Result-Wrapper"
    >
      <Button
        title={translate('buttons.returnToWallet')}
        theme={EButtonTheme.light}
        onPress={returnToWallet}
        withEnterSubmit
        testID="Result-ReturnButton"
      />
    </PaymentResult>
  );
}
