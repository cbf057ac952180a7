import { useEffect } from 'react';
import { PaymentResult } from '@/components/payment/PaymentResult';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { useStatusBar } from '@/hooks/useStatusBar';
import { onlyScreen } from '@/services/navigation';
import { useDispatch } from '@/store/hooks';
import { loadMarketsAndAssets } from '@/store/tokens/operations';
import { useTranslation } from '@/translations/translate';
import type { SendScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { summaryOf } from './summaryOf';

export function ResultScreen({ route, navigation }: SendScreenProps<'SendingTokenResult'>) {
  useStatusBar('dark-content');
  const { amountAsAsset, recipient } = route.params;
  const translate = useTranslation();
  const dispatch = useDispatch();
  // The balances are loaded here, so that the home screen is up to date when it opens. They are
  // loaded again on leaving, because a service may not know the payment yet.
  useEffect(() => {
    // Effects run before the new screen is painted, and the result must not wait for this request.
    const isUpdate = true;
    const timer = setTimeout(() => dispatch(loadMarketsAndAssets(isUpdate)), 0);
    return () => clearTimeout(timer);
  }, [dispatch]);

  function sendAnother() {
    dispatch(loadMarketsAndAssets());
    navigation.dispatch(onlyScreen(EScreens.AddTokenRecipient));
  }
  function returnToWallet() {
    dispatch(loadMarketsAndAssets());
    navigation.popTo(EScreens.WalletMain);
  }

  return (
    <PaymentResult
      title={translate('send.sentTo', summaryOf(amountAsAsset, recipient))}
      onLeave={returnToWallet}
      testID="Result-Wrapper"
    >
      <Button
        title={translate('buttons.sendAnotherTransfer')}
        onPress={sendAnother}
        testID="Result-SendButton"
      />
      <Button
        title={translate('buttons.returnToWallet')}
        onPress={returnToWallet}
        theme={EButtonTheme.darkOutline}
        withEnterSubmit
        testID="Result-ReturnButton"
      />
    </PaymentResult>
  );
}
