import { useEffect, useState } from 'react';
import { appService } from '@/services/appService';
import {
  isChainBuySupported,
  isTokenBuySupported,
  tavroPayService,
} from '@/services/networks/tavroPayService';
import { getWalletAddress } from '@/store/account/walletSessions';
import { useDispatch, useSelector } from '@/store/hooks';
import { isWalletLoadingSelector } from '@/store/selectors/whatIsKnown';
import { openPurchasePage } from './purchasePage';
import { TavroPayInfoModal } from './TavroPayInfoModal';

/** Whether the pay service has answered, or has failed to. */
function useHasAskedPayService(): boolean {
  const [state, setState] = useState(tavroPayService.isInitialised ? 'answered' : 'asking');
  const isLoading = useSelector((root) => state !== 'answered' && isWalletLoadingSelector(root));
  // biome-ignore lint/correctness/useExhaustiveDependencies: without an answer each load asks again
  useEffect(() => {
    tavroPayService
      .init()
      .then(() => setState(tavroPayService.isInitialised ? 'answered' : 'failed'));
  }, [isLoading]);
  return state !== 'asking';
}

/** Buying a token with money; without a symbol, any token of the network. */
export function usePurchase(symbol?: string) {
  const dispatch = useDispatch();
  const hasAsked = useHasAskedPayService();
  const [isInfoOpen, setInfoOpen] = useState(false);
  const { chainName } = appService;
  const isSupported =
    symbol === undefined ? isChainBuySupported(chainName) : isTokenBuySupported(symbol, chainName);

  // Asked for at the press: the user may have gone to another account.
  const openPage = () => openPurchasePage(dispatch(getWalletAddress()), symbol);
  return {
    /** Undefined until the pay service has answered. */
    isBuySupported: hasAsked ? isSupported : undefined,
    buy: () => {
      if (appService.settingsManager.isTavroPayInfoModalHidden) openPage();
      else setInfoOpen(true);
    },
    /** To be drawn beside the button. */
    infoSheet: (
      <TavroPayInfoModal
        isOpen={isInfoOpen}
        onClose={() => setInfoOpen(false)}
        onContinue={openPage}
      />
    ),
  };
}
