import { chainSettings, norvixSettings } from '@libs/chain-constants/chainSettings';
import { WRAP_CONTRACT, wrapServerUrl } from '@libs/chain-constants/contracts';
import type { BridgeCoin, BridgeCoinWallet } from './bridgeCoin';
import { initializeCoins } from './coins';

export { WRAP_CONTRACT };

/** The action with which an account proves its identity to a service. It is signed, but never broadcast. */
export const WRAP_AUTH_ACTION = 'generateauth';

/** Fees are stored as integers. Divided by this factor they are rates. */
export const FEE_FACTOR = 10000;

/** A coin combined with one of its wallets. */
export type BridgeCoinWithWallet = BridgeCoin & BridgeCoinWallet;

export type WrapConstants = ReturnType<typeof initializeConstants>;

/**
 * Returns the configuration of bridge, swap, exchange and lending. It is that of the main network for
 * "norvix", and that of the test network for any other name.
 */
export function initializeConstants(chainName: string) {
  const coins = initializeCoins(chainName);
  const services = norvixSettings(chainName);
  const coinsDocument = chainName === 'norvix' ? 'mainnet-coins.json' : 'testnet-coins.json';

  return {
    SWAP_CONTRACT: 'norvix.swaps',
    VEST_CONTRACT: 'vest',
    DEX_CONTRACT: 'dex',
    FEE_FACTOR,
    GOOGLE_MAPS_KEY: chainSettings().bridge.mapsKey,
    SWAP_URL: services.otc,
    WRAP_SERVER_URL: wrapServerUrl(chainName),
    WRAP_CONTRACT,
    WRAP_ACTIONS: {
      SAVE_ADDRESS: 'saveaddress2',
      DELETE_ADDRESS: 'deladdress2',
      WRAP_START: 'wrapstart2',
      WRAP_FINISH: 'wrapfinish2',
      WRAP_PROCESS: 'wrapprocess2',
      WRAP_SET_CONF: 'wrapsetconf2',
    },
    WRAP_TABLES: { ADDRESSES: 'addresses2', WRAPS: 'wraps2' },
    ADDRESSES_INDEXES: { BY_ACCOUNT: 2, BY_ADDR_HASH: 3 },
    WRAPS_INDEXES: { BY_ACCOUNT: 2, BY_STATUS: 3, BY_WRAP_HASH: 4 },
    WRAP_PROCESS_TIMER: 5000,
    FARM_CONTRACT: 'yield.farms',
    WEBHOOK_PERMISSION: 'webhook',
    PUBLIC_PERMISSION: 'public',
    LIGHT_PERMISSION: 'light',
    WRAP_AUTH_ACTION,
    TAVRO_ENDPOINT: services.payApi,
    TAVRO_NORVIX_ENDPOINT: services.identity,
    TAVRO_DEX_HTTP_ENDPOINT: `${services.dexApi}/dex`,
    TAVRO_DEX_WS_ENDPOINT: `${services.dexApi.replace(/^http/, 'ws')}/dexws`,
    NORVIX_ENDPOINTS: services.bridgeNodes,
    CHAIN_ID: services.chainId,
    COINS_URL: `${chainSettings().sites.swap}/${coinsDocument}`,
    DEX_PROCESS_SIZE: 30,
    DEX_SLTPPROCESS_SIZE: 10,
    // This is a string, because a JavaScript number would be rounded.
    MAX_PRICE: '9223372036854775806',
    MAX_ITEMS_PER_PAGE_DESKTOP: 100,
    MIN_PRICE: 1,
    DEFAULT_DEX_SYMBOL: 'NVX_QVB',
    CHAIN: chainName,
    SWAP_COINS: coins.swapCoins,
    BRIDGE_COINS: coins.bridgeCoins,
    ALL_ENABLED_COINS: coins.allEnabledCoins,
    LEND_COINS: coins.lendCoins,
    BORROW_COINS: coins.borrowCoins,
    BRIM_COINS: coins.brimCoins,
    ALL_COINS: coins.allCoins,
    QVB_CONTRACT: 'qvb.treasury',
    QVB_TOKEN_CONTRACT: 'qvb.token',
    QVB_SYMBOL_CODE: 'QVB',
    QVB_DECIMALS: 6,
    findBridgeCoinWalletByXtokenAndChain: (xtokenSymbol: string, chain: string) =>
      findWallet(
        coins.bridgeCoins,
        (coin) => coin.xtokenSymbol === xtokenSymbol,
        (wallet) => wallet.chain === chain,
      ),
    findBridgeCoinWallet: (code: string, id: string) =>
      findWallet(
        coins.bridgeCoins,
        ({ coin }) => coin === code,
        ({ wallet }) => wallet === id,
      ),
    findBridgeCoinNetwork: (code: string, network: string) =>
      findWallet(
        coins.bridgeCoins,
        ({ coin }) => coin === code,
        (wallet) => wallet.network === network,
      ),
  };
}

function findWallet(
  coins: BridgeCoin[],
  isCoin: (coin: BridgeCoin) => boolean,
  isWallet: (wallet: BridgeCoinWallet) => boolean,
): BridgeCoinWithWallet | undefined {
  const coin = coins.find(isCoin);
  const wallet = coin?.wallets.find(isWallet);
  return coin && wallet && { ...coin, ...wallet };
}
