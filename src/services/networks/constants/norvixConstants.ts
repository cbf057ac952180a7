/*
 * Holds the constants of a Norvix network, which come from two sources. The fields are set once,
 * at construction, and those that differ by network follow the name passed in. The NFT URLs at the
 * end are computed at each access from the global `constants` of the chain client. The two groups
 * agree only while that client is set to the same network as this object.
 */
import { constants } from '@libs/chain-constants/constants';
import {
  EBlockchains,
  NORVIX_MAINNET_CHAIN_NAME,
  NORVIX_MAINNET_DISPLAY_NAME,
  NORVIX_MAINNET_SCHEME,
  NORVIX_TESTNET_CHAIN_NAME,
  NORVIX_TESTNET_DISPLAY_NAME,
  NORVIX_TESTNET_SCHEME,
  type NorvixChainName,
  NVX_CONTRACT,
  NVX_SYMBOL,
} from '@/types/chains';
import { EProfileAccountsKeys } from '@/types/push';
import { EStoreKeys } from '@/types/storeKeys';
import { ORDERED_PRIORITY_TOKENS_NVX } from '@/types/tokenLists';
import * as endpoints from '../endpoints';
import { AMOUNT_PRECISION } from './amounts';
import { ConstantsCommon } from './constantsCommon';
import { generateStoreTokenID } from './storeTokenId';

export class NorvixConstants extends ConstantsCommon<'NORVIX', NorvixChainName> {
  constructor(chainName: NorvixChainName) {
    // Sets `chainName`, and throws for a name of another family before any field below is
    // initialised.
    super(chainName, EBlockchains.NORVIX);
  }

  /**
   * Must stay above the fields that call `byNetwork`: until this line has run `isMainnet` is
   * undefined, and each choice would fall on the test value.
   */
  readonly isMainnet = this.chainName === NORVIX_MAINNET_CHAIN_NAME;
  /**
   * Both names are set on either network, so unlike in `EVMConstants` they do not tell which one
   * this is.
   */
  readonly MAINNET_CHAIN_NAME = NORVIX_MAINNET_CHAIN_NAME;
  readonly TESTNET_CHAIN_NAME = NORVIX_TESTNET_CHAIN_NAME;
  readonly CURRENT_NET_DISPLAY_NAME = this.byNetwork(
    NORVIX_MAINNET_DISPLAY_NAME,
    NORVIX_TESTNET_DISPLAY_NAME,
  );
  /** The URL scheme of signing links. */
  readonly NORVIX_SCHEME = this.byNetwork(NORVIX_MAINNET_SCHEME, NORVIX_TESTNET_SCHEME);
  readonly EXPLORER_URL = this.byNetwork(
    endpoints.NORVIXSCAN_MAINNET_URL,
    endpoints.NORVIXSCAN_TEST_URL,
  );
  readonly EXPLORER_ACCOUNT_URL = this.byNetwork(
    endpoints.NORVIXSCAN_MAINNET_ACCOUNT_URL,
    endpoints.NORVIXSCAN_TESTNET_ACCOUNT_URL,
  );
  readonly TOKENS_URL = this.byNetwork(
    endpoints.NORVIX_MAINNET_TOKENS_URL,
    endpoints.NORVIX_TESTNET_TOKENS_URL,
  );
  readonly NORVIXSWAP_URL = this.byNetwork(
    endpoints.NORVIXSWAP_MAINNET_URL,
    endpoints.NORVIXSWAP_TESTNET_URL,
  );
  readonly NORVIXSWAP_ENABLED_COINS_URL = this.byNetwork(
    endpoints.NORVIXSWAP_MAINNET_ENABLED_COINS_URL,
    endpoints.NORVIXSWAP_TESTNET_ENABLED_COINS_URL,
  );
  readonly NORVIX_MARKET_URL = this.byNetwork(
    endpoints.NORVIX_MAINNET_MARKET_URL,
    endpoints.NORVIX_DEV_MARKET_URL,
  );
  readonly NORVIX_KYC_URL = this.byNetwork(
    endpoints.NORVIX_MAINNET_KYC_URL,
    endpoints.NORVIX_TESTNET_KYC_URL,
  );
  readonly NORVIX_RESOURCES_STORAGE_URL = this.byNetwork(
    endpoints.NORVIX_MAINNET_RESOURCES_STORAGE_URL,
    endpoints.NORVIX_TESTNET_RESOURCES_STORAGE_URL,
  );
  /**
   * No chain is passed, so the id is "NVX_eosio.token" on both networks.
   */
  readonly STORE_TOKEN_ID = generateStoreTokenID(NVX_SYMBOL, NVX_CONTRACT);
  /** The storage key of the user's accounts and their order. */
  readonly AUTH_SEQUENCE_STORE_KEY = this.byNetwork(
    EStoreKeys.AuthSequence,
    EStoreKeys.AuthSequenceTestnet,
  );
  readonly TERMS_URL = endpoints.NORVIX_TERMS_URL;
  readonly TOKEN_PRECISION = AMOUNT_PRECISION;
  /**
   * The push profile has a separate list of accounts for each of the two networks.
   */
  readonly CLEVERTAP_PROFILE_ACCOUNTS_KEY = this.byNetwork(
    EProfileAccountsKeys.nvxAccounts,
    EProfileAccountsKeys.nvxTestnetAccounts,
  );
  /** No EVM network has this id. */
  readonly EVM_CHAIN_ID = '0';
  readonly ORDERED_PRIORITY_TOKENS = ORDERED_PRIORITY_TOKENS_NVX;

  // These are getters because `constants` changes when the chain client selects another network.

  get NFT_TEMPLATE_PRICES_URL() {
    return `${constants.ATOMICASSETS_API}/atomicmarket/v1/sales/templates`;
  }
  get NFT_COLLECTION_ACTIVITY_URL() {
    return `${constants.ATOMICASSETS_API}/atomicmarket/v1/sales`;
  }
  get NFT_INVENTORY_URL() {
    return `${constants.ATOMICASSETS_API}/atomicmarket/v1/prices/inventory`;
  }
  /**
   * After the chain client switches to `norvix-test`, even an object made for `norvix` returns the
   * test URL here.
   */
  get NFT_ASSETS_URL() {
    return `${constants.ATOMICASSETS_API}/atomicmarket/v1/assets`;
  }
}
