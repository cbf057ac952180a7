import { type RefObject, useEffect, useMemo, useRef } from 'react';
import { useEvent } from '@/hooks/useEvent';
import type { WebViewHandle } from '@/platform/links/WebView';
import { appService } from '@/services/appService';
import { PORTFOLIO_ORIGIN } from '@/services/networks/endpoints';
import { useDispatch, useSelector } from '@/store/hooks';
import { processSnapshot } from '@/store/portfolio/actions';
import { selectAccountsFilters, selectChainsFilters } from '@/store/selectors/portfolio';
import { currentCurrencySelector, currentLanguageSelector } from '@/store/selectors/settings';
import {
  EDerivationPath,
  EPortfolioMessageType,
  type PortfolioFiltersPayload,
  type PortfolioInitPayload,
} from './messages';
import { useAccountsAggregation } from './useAccountsAggregation';
import { useWebViewBridge } from './useWebViewBridge';

const FILTERS_VERSION = '1.0';

/** Sends the page the wallets' addresses and the filters once it is ready, and again whenever they change. */
export function usePortfolioBridge(webViewRef: RefObject<WebViewHandle | null>, token: string) {
  const dispatch = useDispatch();
  const { aggregatedAccounts: addresses, isLoading, refresh } = useAccountsAggregation();
  const fiatCurrency = useSelector(currentCurrencySelector);
  const language = useSelector(currentLanguageSelector);
  const accounts = useSelector(selectAccountsFilters);
  const chains = useSelector(selectChainsFilters);

  const init = useMemo((): PortfolioInitPayload => {
    const { isNVXDerivationActive } = appService.settingsManager;
    const derivationPathType = EDerivationPath[isNVXDerivationActive ? 'NVX' : 'Tavro'];
    return { addresses, fiatCurrency, language, derivationPathType };
  }, [addresses, fiatCurrency, language]);

  /** Undefined until the page is ready. `sentInit` is the last JSON that was sent to it. */
  const page = useRef<{ sentInit?: string }>(undefined);

  const { send, handleMessage } = useWebViewBridge({
    webViewRef,
    origin: PORTFOLIO_ORIGIN,
    token,
    handlers: {
      READY() {
        // The page also sends READY after a reload, which makes it lose its data.
        page.current = {};
        initializePage();
      },
      ACCOUNTS_SNAPSHOT: (snapshot) => dispatch(processSnapshot(snapshot)),
    },
  });

  const sendFiltersToWeb = useEvent(() => {
    const payload: PortfolioFiltersPayload = { accounts, chains };
    // `send` sets the token of every message. It is given here only so that it precedes `payload` in the JSON.
    send({ type: EPortfolioMessageType.SET_FILTERS, version: FILTERS_VERSION, token, payload });
  });

  const initializePage = useEvent(() => {
    const json = JSON.stringify(init);
    if (isLoading || !page.current || page.current.sentInit === json) return;
    page.current.sentInit = json;
    send({ type: EPortfolioMessageType.INITIALIZE, payload: init });
    sendFiltersToWeb();
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: the filters are sent again when they change
  useEffect(sendFiltersToWeb, [accounts, chains]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the data are sent again when they change
  useEffect(initializePage, [init, isLoading]);

  return { handleMessage, refreshAccounts: refresh };
}
