import { signingRequestSelector, useMainContextSelector } from '@/hooks/useMainContext';
import { getFailureText } from '@/lib/errors';
import { openUrl } from '@/lib/links';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { pairWithSite } from '@/services/walletConnect/pairWithSite';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { useDispatch, useSelector } from '@/store/hooks';
import { highestBalanceAssetSelector } from '@/store/selectors/assets';
import { handleURI } from '@/store/sessions/operations';
import { translate } from '@/translations/translate';
import type { TabScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { readCode } from './readCode';

/** Handles the codes that the Scanner tab reads. */
export function useQRCodeScanner(navigation: TabScreenProps<'Scanner'>['navigation']) {
  const dispatch = useDispatch();
  const highestBalanceAsset = useSelector(highestBalanceAssetSelector);
  /** On the other networks accounts have no `actor`, and a payment to oneself is possible. */
  const ownAccount = useSelector((state) => currentAuthSelector(state)?.actor);
  const { openModal } = useMainContextSelector(signingRequestSelector);
  // The tabs have no history to go back in.
  const closeScanner = () => navigation.jumpTo(EScreens.Wallet);

  async function processQRCodeString(code: string): Promise<void> {
    const hasBalance = highestBalanceAsset?.amount !== '0';
    const preferred = hasBalance ? highestBalanceAsset : undefined;
    const meaning = readCode(code, appService.wallet.chainName, preferred);
    switch (meaning.kind) {
      case 'webLink':
        return openUrl(code);
      case 'pairing':
        return pairWithSite(code);
      case 'refused':
        return void toast.error(meaning.reason);
      case 'signingLink':
        return dispatch(
          handleURI(code, (request) => openModal({ ...request, closeScanner })),
        ).catch((error) => void toast.error(getFailureText(error)));
      case 'recipient':
        // The chain refuses such a payment only after the user has entered the PIN.
        if (code.toLowerCase() === ownAccount) {
          return void toast.error(translate('errors.cantSendToYourself'));
        }
        dispatch(setActiveAssetActionCreator(meaning.asset));
        navigation.navigate(EScreens.Wallet, {
          screen: EScreens.SendAsset,
          initial: false,
          params: {
            initialRoute: EScreens.SelectAmount,
            chain: meaning.chain,
            recipient: { acc: code },
          },
        });
    }
  }

  return { processQRCodeString, closeScanner };
}
