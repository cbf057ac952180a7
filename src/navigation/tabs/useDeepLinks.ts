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

/**
 * The system returns the launch link as long as the app runs, so a switch of the network must not
 * follow it again.
 */
let isLaunchLinkRead = false;

function openPortfolio(): void {
  // Going back from the portfolio opens the home screen, even when the link has started the app.
  const portfolio = { screen: EScreens.PortfolioWebView, initial: false, pop: true };
  const wallet = { screen: EScreens.Wallet, params: portfolio };
  navigate(EScreens.Main, { screen: EScreens.MainTab, params: wallet, pop: true });
}

/** Handles the link that has started the app, and those that arrive while it runs. */
export function useDeepLinks(): void {
  const dispatch = useDispatch();
  const { openModal } = useMainContextSelector(signingRequestSelector);
  const lastLink = useRef<string>(undefined);

  async function followLink(link: string): Promise<void> {
    if (appService.wallet.isNorvixWallet) return dispatch(handleURI(link, openModal));
    const [, pairingUri] = link.split(PAIRING_MARKER);
    if (pairingUri) await pairWithSite(pairingUri, { isEncoded: true });
  }

  const handleLink = useEvent(async (link: string) => {
    // The portfolio link is always the same and harmless to follow twice, so the check for repeated
    // links does not apply.
    if (target === 'ios' && portfolioLingRegex.test(link.trim())) return openPortfolio();
    if (link === lastLink.current) return;
    // The link is remembered before it is followed, because a launch link may meanwhile arrive
    // again as an event.
    lastLink.current = link;
    try {
      if (!link) throw new Error('url is undefined');
      await followLink(link);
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
