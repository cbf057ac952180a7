import { useEffect } from 'react';
import { PaymentResult } from '@/components/payment/PaymentResult';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { firstCharToUpper } from '@/lib/firstCharToUpper';
import { appService } from '@/services/appService';
import { onlyScreen } from '@/services/navigation';
import { formatRecipientAccountByChain } from '@/services/recipients/recipientText';
import { useDispatch } from '@/store/hooks';
import { loadMarketsAndAssets } from '@/store/tokens/operations';
import { useTranslation } from '@/translations/translate';
import type { SendScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

/** A word joiner, so that no line ends between "X-" and its address. */
const keepChainLetter = (account: string) => account.replace(/^[XC]-(?!Chain)/, '$&\u2060');

export function ResultScreen({ route, navigation }: SendScreenProps<'SendingTokenResult'>) {
  const { amountAsAsset, recipient } = route.params;
  const translate = useTranslation();
  const dispatch = useDispatch();
  // Now, so that the home is right at once, and again on leaving, for services that are behind.
  useEffect(() => {
    // Effects of a navigation run before its screen is drawn, and the result must not wait for this.
    const timer = setTimeout(() => dispatch(loadMarketsAndAssets(true)), 0);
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

  const sent = firstCharToUpper(translate('transactions.sent'));
  const account = formatRecipientAccountByChain(recipient, appService.wallet.chainName, false);
  return (
    <PaymentResult
      title={`${sent} ${amountAsAsset} ${translate('to')} ${keepChainLetter(account)}!`}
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
