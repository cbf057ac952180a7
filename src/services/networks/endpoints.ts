import { settings } from '@/settings/settings';

// The URLs of all pages and services that the chain libraries do not call, except those of the EVM
// networks (evmChains.ts). The settings contain the sites, and this file adds the paths. A URL ends in "/"
// if callers append an account to it.
const { accounts, explorerApi, helpDesk, images, norvix, portfolio, sites, tavro } = settings;

// Norvix: explorer, tokens, currency rates
export const NORVIXSCAN_MAINNET_URL = sites.norvixExplorer;
export const NORVIXSCAN_TEST_URL = sites.norvixExplorerTest;
export const NORVIXSCAN_MAINNET_ACCOUNT_URL = `${NORVIXSCAN_MAINNET_URL}/account/`;
export const NORVIXSCAN_TESTNET_ACCOUNT_URL = `${NORVIXSCAN_TEST_URL}/account/`;
export const SOVEK_API_URL = explorerApi;
export const NORVIX_MAINNET_TOKENS_URL = `${SOVEK_API_URL}/norvix/tokens?chain=norvix`;
export const NORVIX_TESTNET_TOKENS_URL = `${SOVEK_API_URL}/norvix/tokens?chain=norvix-test`;
/** Contains the price of TAVRO, for both Tavro networks. */
export const TAVRO_TOKENS_URL = `${SOVEK_API_URL}/norvix/tokens/TAVRO-norvix-xtokens`;
export const NORVIX_MAINNET_FOREX_URL = `${SOVEK_API_URL}/norvix/forex/USD`;
export const NORVIX_TESTNET_FOREX_URL = `${SOVEK_API_URL}/norvix-test/forex/USD`;
/** Resizes images. Append "/width=", the width in pixels, "/" and the URL of the image. */
export const CDN_URL = `${images.proxy}/cdn-cgi/image`;

// Norvix: exchange
export const NORVIXSWAP_MAINNET_URL = sites.swap;
export const NORVIXSWAP_TESTNET_URL = sites.swapTest;
// Both lists are on the main network's site.
export const NORVIXSWAP_MAINNET_ENABLED_COINS_URL = `${sites.swap}/mainnet-coins.json`;
export const NORVIXSWAP_TESTNET_ENABLED_COINS_URL = `${sites.swap}/testnet-coins.json`;
export const DEX_CHARTS_MAINNET_URL = `${norvix.norvix.dexApi}/dex/v1/chart/ohlcv`;
export const DEX_CHARTS_TESTNET_URL = `${norvix['norvix-test'].dexApi}/dex/v1/chart/ohlcv`;
export const DEX_MARKETS_MAINNET_URL = `${norvix.norvix.dexApi}/dex/v1/markets/all`;
export const DEX_MARKETS_TESTNET_URL = `${norvix['norvix-test'].dexApi}/dex/v1/markets/all`;

// Norvix: NFTs, identity, storage
export const NORVIX_MAINNET_MARKET_URL = sites.market;
export const NORVIX_DEV_MARKET_URL = sites.marketTest;
export const SOON_MARKET_URL = sites.soonMarket;
export const IPFS_URL = `${images.ipfs}/ipfs`;
export const NORVIX_MAINNET_KYC_URL = sites.kyc;
export const NORVIX_TESTNET_KYC_URL = sites.kyc;
export const NORVIX_MAINNET_RESOURCES_STORAGE_URL = `${sites.resources}/storage`;
export const NORVIX_TESTNET_RESOURCES_STORAGE_URL = `${sites.resourcesTest}/storage`;
/** The main network's identity service. All networks read the pay service's token map from it. */
export const NORVIX_PROD_API_URL = norvix.norvix.identity;
/** The account that submits transactions signed with RSA and Ethereum credentials. */
export const RSA_PUSHER_PERM_ACCOUNT = accounts.credentialPusher;

// Tavro explorers: one for the X and P chains, one for the C-Chain
export const TAVRO_MAINNET_EXPLORER_URL = tavro.main.explorer;
export const TAVRO_TESTNET_EXPLORER_URL = tavro.test.explorer;
export const TAVRO_MAINNET_EXPLORER_X_ACCOUNT_URL = `${TAVRO_MAINNET_EXPLORER_URL}/x-chain/address/`;
export const TAVRO_TESTNET_EXPLORER_X_ACCOUNT_URL = `${TAVRO_TESTNET_EXPLORER_URL}/x-chain/address/`;
export const TAVRO_MAINNET_EXPLORER_P_ACCOUNT_URL = `${TAVRO_MAINNET_EXPLORER_URL}/p-chain/address/`;
export const TAVRO_TESTNET_EXPLORER_P_ACCOUNT_URL = `${TAVRO_TESTNET_EXPLORER_URL}/p-chain/address/`;
export const TAVROSCAN_MAINNET_URL = tavro.main.scan;
export const TAVROSCAN_TESTNET_URL = tavro.test.scan;
export const TAVROSCAN_MAINNET_ACCOUNT_URL = `${TAVROSCAN_MAINNET_URL}/address/`;
export const TAVROSCAN_TESTNET_ACCOUNT_URL = `${TAVROSCAN_TESTNET_URL}/address/`;
export const TAVRO_VALIDATORS_URL = `${tavro.main.scanApi}/v1/validators`;

// Pages that the user opens or shares
export const NORVIX_TERMS_URL = `${sites.terms}/tolvane-terms`;
export const TAVRO_TERMS_URL = `${sites.tavroWallet}/legal`;
export const PRIVACY_POLICY_URL = `${sites.payInfo}/privacy-notice`;
export const TOLVANE_URL = sites.product;
export const TOLVANE_SHORT_URL = `${sites.productShort}/`;
export const TOLVANE_ICON_URL = `${sites.productIcon}/logo.png`;
export const TOLVANE_APP_STORE_URL = sites.appStore;
export const TOLVANE_GOOGLE_PLAY_URL = sites.googlePlay;
export const TOLVANE_UNIFIED_ACCOUNT_MODEL_INFO_URL = sites.accountModelPost;
const newHelpRequest = (formId: string) =>
  `${helpDesk.site}/hc/en-us/requests/new?ticket_form_id=${formId}`;
export const NORVIX_SUPPORT_URL = newHelpRequest(helpDesk.supportForm);
export const ACCOUNT_DELETION_URL = newHelpRequest(helpDesk.accountDeletionForm);

// Pay service and portfolio page
export const TAVRO_PAY_ONRAMP_PROD_URL = sites.pay;
export const TAVRO_PAY_ONRAMP_DEV_URL = sites.payDev;
export const PORTFOLIO_URL = `${portfolio.site}/`;
export const PORTFOLIO_ORIGIN = new URL(PORTFOLIO_URL).origin;
/** The portfolio view loads pages of these hosts only: the page's own and those of its gateway. */
export const TRUSTED_PORTFOLIO_HOSTS: ReadonlySet<string> = new Set([
  new URL(PORTFOLIO_URL).hostname,
  ...portfolio.gatewayHosts,
]);

/**
 * The host that forwards the requests of linked sites to the wallet. It has no URL scheme, because
 * sites receive it in this form.
 */
export const DEFAULT_SERVICE = settings.linkService.replace(/^wss?:\/\//, '');

/** Logos of tokens for which the explorer has none, by token name, "-" and symbol. */
export const TOKEN_LOGOS_URLS: Readonly<Record<string, string | undefined>> = {
  'Tavro-ZRD': images.logoTavroDao,
  'Ethereum-ETH': images.logoEthereum,
};
