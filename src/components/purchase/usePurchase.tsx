import { useEffect, useState } from 'react';
import { appService } from '@/services/appService';
import {
  isChainBuySupported,
  isTokenBuySupported,
  tavroPayService,
} from '@/services/networks/tavroPayService';
import { getWalletAddress } from '@/store/account/walletSessions';
import { useDispatch, useSelector } from '@/store/hooks';
import { isWalletLoadingSelector } from '@/store/selectors/dataAvailability';
import { openPurchasePage } from './purchasePage';
import { TavroPayInfoModal } from './TavroPayInfoModal';

/** Returns whether the request to the pay service has ended, with a response or an error. */
function useIsPayServiceSettled(): boolean {
  const [status, setStatus] = useState(tavroPayService.isInitialised ? 'success' : 'pending');
  const isWalletLoading = useSelector(
    (state) => status !== 'success' && isWalletLoadingSelector(state),
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: after an error, each reload of the wallet tries again
  useEffect(() => {
    tavroPayService
      .init()
      .then(() => setStatus(tavroPayService.isInitialised ? 'success' : 'error'));
  }, [isWalletLoading]);
  return status !== 'pending';
}

/** Lets the user buy a token, or any token of the network if there is no symbol. */
export function usePurchase(symbol?: string) {
  const dispatch = useDispatch();
  const isSettled = useIsPayServiceSettled();
  const [isInfoOpen, setInfoOpen] = useState(false);
  const { chainName } = appService;
  const isSupported =
    symbol === undefined ? isChainBuySupported(chainName) : isTokenBuySupported(symbol, chainName);

  // The address is read only when the page opens, since the user may have switched to another account.
  const openPage = () => openPurchasePage(dispatch(getWalletAddress()), symbol);
  return {
    /** This is undefined until the request to the pay service has ended. */
    isBuySupported: isSettled ? isSupported : undefined,
    buy: () => {
      if (appService.settingsManager.isTavroPayInfoModalHidden) openPage();
      else setInfoOpen(true);
    },
    /** The sheet that must be rendered beside the button. */
    infoSheet: (
      <TavroPayInfoModal
        isOpen={isInfoOpen}
        onClose={() => setInfoOpen(false)}
        onContinue={openPage}
      />
    ),
  };
}
