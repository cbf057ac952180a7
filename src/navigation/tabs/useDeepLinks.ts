import { useEffect, useRef } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { signingRequestSelector, useMainContextSelector } from '@/hooks/useMainContext';
import { getFailureText } from '@/lib/errors';
import { links } from '@/platform/links/links';
import { target } from '@/platform/target';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { navigate } from '@/services/navigation';
import { pairWithSite } from '@/services/walletConnect/pairWithSite';
import { useDispatch } from '@/store/hooks';
import { handleURI } from '@/store/sessions/operations';
import { translate } from '@/translations/translate';
import { portfolioLingRegex } from '@/types/patterns';
import { EScreens } from '@/types/screens';

const PAIRING_MARKER = 'wc?uri=';

/** The system names it for as long as the app runs, also after a switch of the network. */
let isLaunchLinkRead = false;

function openPortfolio(): void {
  // With the wallet's home beneath it, also when the link has started the app.
  const portfolio = { screen: EScreens.PortfolioWebView, initial: false, pop: true };
  const wallet = { screen: EScreens.Wallet, params: portfolio };
  navigate(EScreens.Main, { screen: EScreens.MainTab, params: wallet, pop: true });
}

/** Follows the link that has started the app, and those that reach it while it runs. */
export function useDeepLinks(): void {
  const dispatch = useDispatch();
  const { openModal } = useMainContextSelector(signingRequestSelector);
  const lastLink = useRef<string>(undefined);

  async function route(link: string): Promise<void> {
    if (appService.wallet.isNorvixWallet) return dispatch(handleURI(link, openModal));
    const [, pairing] = link.split(PAIRING_MARKER);
    if (pairing) await pairWithSite(pairing, { isEncoded: true });
  }

  const handleLink = useEvent(async (link: string) => {
    // Always the same link, and harmless to follow twice: it must work more than once.
    if (target === 'ios' && portfolioLingRegex.test(link.trim())) return openPortfolio();
    if (link === lastLink.current) return;
    // From the start: a launch link may come once more, as an event, while it is being read.
    lastLink.current = link;
    try {
      if (!link) throw new Error('url is undefined');
      await route(link);
    } catch (error) {
      if (lastLink.current === link) lastLink.current = undefined;
      toast.error(`${translate('errors.deepLink')}: ${getFailureText(error)}`);
    }
  });

  useEffect(() => {
    if (!isLaunchLinkRead) {
      isLaunchLinkRead = true;
      links.launchLink().then(
        (link) => (link ? handleLink(link) : undefined),
        (error) => toast.error(`${translate('errors.initialDeepLink')}: ${getFailureText(error)}`),
      );
    }
    return links.onLink(handleLink);
  }, [handleLink]);
}
