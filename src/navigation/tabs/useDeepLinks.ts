import { useEffect, useRef } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { signingRequestSelector, useMainContextSelector } from '@/hooks/useMainContext';
import { getFailureText } from '@/lib/errors';
import { target } from '@/platform/target';
import { otherNetworkText } from '@/screens/scanner/readCode';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { navigate } from '@/services/navigation';
import { pairWithSite } from '@/services/walletConnect/pairWithSite';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { useDispatch } from '@/store/hooks';
import { handleURI } from '@/store/sessions/operations';
import { translate } from '@/translations/translate';
import { portfolioLingRegex } from '@/types/patterns';
import { EScreens } from '@/types/screens';
import type { LinkRequest } from '@/types/signingRequests';
import { onIncomingLink } from '../incomingLinks';

const PAIRING_MARKER = 'wc?uri=';
/**
 * A connected site opens such a link with each of its requests, to bring the wallet to the front. The request itself
 * arrives over the relay.
 */
const WAKE_UP_MARKER = 'wc?requestId=';
const signingLinkRegex = /^norvix(-dev)?:/;

function openPortfolio(): void {
  // Going back from the portfolio opens the home screen, even when the link has started the app.
  const portfolio = { screen: EScreens.PortfolioWebView, initial: false, pop: true };
  const wallet = { screen: EScreens.Wallet, params: portfolio };
  navigate(EScreens.Main, { screen: EScreens.MainTab, params: wallet, pop: true });
}

/** Handles the link that has opened the app, and those that arrive later. */
export function useDeepLinks(): void {
  const dispatch = useDispatch();
  const { openModal } = useMainContextSelector(signingRequestSelector);
  /** The link whose request is open. The system can deliver a link twice. */
  const lastLink = useRef<string>(undefined);

  /** Returns whether the sheet shows the link's request. */
  async function openRequest(link: string, onHandled: () => void): Promise<boolean> {
    let isShown = false;
    const open = (request: LinkRequest) => {
      isShown = true;
      openModal({ ...request, onHandled });
    };
    await dispatch(handleURI(link, open));
    return isShown;
  }

  async function followLink(link: string, onHandled: () => void): Promise<boolean> {
    if (link.includes(WAKE_UP_MARKER)) {
      // On a Norvix network nothing else has started WalletConnect since the start of the app.
      void web3wallet.initialize();
      return false;
    }
    const [, pairingUri] = link.split(PAIRING_MARKER);
    const { isNorvixWallet } = appService.wallet;
    if (pairingUri && isNorvixWallet) toast.error(otherNetworkText.pairing());
    else if (pairingUri) await pairWithSite(pairingUri, { isEncoded: true });
    else if (isNorvixWallet) return openRequest(link, onHandled);
    else if (signingLinkRegex.test(link)) toast.error(otherNetworkText.signingLink());
    return false;
  }

  const handleLink = useEvent(async (link: string) => {
    // The portfolio link is always the same and harmless to follow twice, so the check for repeated
    // links does not apply.
    if (target === 'ios' && portfolioLingRegex.test(link.trim())) return openPortfolio();
    if (link === lastLink.current) return;
    // The link is remembered before it is followed, because a launch link may meanwhile arrive
    // again as an event.
    lastLink.current = link;
    const forgetLink = () => {
      if (lastLink.current === link) lastLink.current = undefined;
    };
    try {
      if (!link) throw new Error('url is undefined');
      if (!(await followLink(link, forgetLink))) forgetLink();
    } catch (error) {
      forgetLink();
      toast.error(`${translate('errors.deepLink')}: ${getFailureText(error)}`);
    }
  });

  useEffect(() => onIncomingLink(handleLink), [handleLink]);
}
