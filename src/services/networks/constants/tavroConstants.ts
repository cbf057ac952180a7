/*
 * Collects the fixed values that the rest of the app needs for one Tavro network, such as page
 * URLs, names, ids and store keys. The chain name given to the constructor selects between main
 * and test network. Fields that differ between the two are picked once through `byNetwork` when
 * the object is created, so changing the network takes a new object. Only the URL for addresses is
 * looked up per call, since it also depends on the chain.
 */
import {
  EBlockchains,
  ETavroChains,
  TAVRO_MAINNET_CHAIN_NAME,
  TAVRO_MAINNET_DISPLAY_NAME,
  TAVRO_MAINNET_EVM_CHAIN_ID,
  TAVRO_SYMBOL,
  TAVRO_TESTNET_CHAIN_NAME,
  TAVRO_TESTNET_DISPLAY_NAME,
  TAVRO_TESTNET_EVM_CHAIN_ID,
  TAVRO_TOKEN_PRECISION,
  type TavroChainName,
} from '@/types/chains';
import { EProfileAccountsKeys } from '@/types/push';
import { EStoreKeys } from '@/types/storeKeys';
import { ORDERED_PRIORITY_TOKENS_TAVRO } from '@/types/tokenLists';
import * as endpoints from '../endpoints';
import { ConstantsCommon } from './constantsCommon';
import { generateStoreTokenID } from './storeTokenId';

export class TavroConstants extends ConstantsCommon<'TAVRO', TavroChainName> {
  constructor(chainName: TavroChainName) {
    super(chainName, EBlockchains.TAVRO);
  }

  /**
   * Field initializers run from top to bottom once `super` has returned, so a field that reads
   * another one has to stay below it.
   */
  readonly isMainnet = this.chainName === TAVRO_MAINNET_CHAIN_NAME;
  readonly MAINNET_CHAIN_NAME = TAVRO_MAINNET_CHAIN_NAME;
  readonly TESTNET_CHAIN_NAME = TAVRO_TESTNET_CHAIN_NAME;
  /**
   * In each `byNetwork` call of this class the main network's value comes first. Swapped arguments
   * of the same type would still compile.
   */
  readonly CURRENT_NET_DISPLAY_NAME = this.byNetwork(
    TAVRO_MAINNET_DISPLAY_NAME,
    TAVRO_TESTNET_DISPLAY_NAME,
  );
  /** The explorer of the X-Chain and the P-Chain. */
  readonly EXPLORER_URL = this.byNetwork(
    endpoints.TAVRO_MAINNET_EXPLORER_URL,
    endpoints.TAVRO_TESTNET_EXPLORER_URL,
  );
  /** Only the explorer's home page: `tavroExplorerAccountUrlByChain` returns the URLs for addresses. */
  readonly EXPLORER_ACCOUNT_URL = this.EXPLORER_URL;
  /** The explorer of the C-Chain. */
  readonly TAVROSCAN_URL = this.byNetwork(
    endpoints.TAVROSCAN_MAINNET_URL,
    endpoints.TAVROSCAN_TESTNET_URL,
  );
  readonly TAVROSCAN_ACCOUNT_URL = this.byNetwork(
    endpoints.TAVROSCAN_MAINNET_ACCOUNT_URL,
    endpoints.TAVROSCAN_TESTNET_ACCOUNT_URL,
  );
  /**
   * The same list serves both networks, so test coins are shown with the price of the real ones.
   */
  readonly TOKENS_URL = endpoints.TAVRO_TOKENS_URL;
  readonly STORE_TOKEN_ID = generateStoreTokenID(TAVRO_SYMBOL, undefined, ETavroChains.P);
  /** The Tavro and EVM networks share one list of accounts. */
  readonly AUTH_SEQUENCE_STORE_KEY = EStoreKeys.AuthSequenceEVM;
  readonly TERMS_URL = endpoints.TAVRO_TERMS_URL;
  readonly TOKEN_PRECISION = TAVRO_TOKEN_PRECISION;
  readonly CLEVERTAP_PROFILE_ACCOUNTS_KEY = EProfileAccountsKeys.tavroAccounts;
  readonly EVM_CHAIN_ID = this.byNetwork(TAVRO_MAINNET_EVM_CHAIN_ID, TAVRO_TESTNET_EVM_CHAIN_ID);
  readonly ORDERED_PRIORITY_TOKENS = ORDERED_PRIORITY_TOKENS_TAVRO;

  /** Returns the URL for addresses in the chain's explorer. The caller appends the address. */
  tavroExplorerAccountUrlByChain(chain: string): string {
    switch (chain) {
      case ETavroChains.P:
        return this.byNetwork(
          endpoints.TAVRO_MAINNET_EXPLORER_P_ACCOUNT_URL,
          endpoints.TAVRO_TESTNET_EXPLORER_P_ACCOUNT_URL,
        );
      case ETavroChains.X:
        return this.byNetwork(
          endpoints.TAVRO_MAINNET_EXPLORER_X_ACCOUNT_URL,
          endpoints.TAVRO_TESTNET_EXPLORER_X_ACCOUNT_URL,
        );
      // Any other string ends up here too, not only the C-Chain, so an unknown chain gets a
      // C-Chain URL instead of an error.
      default:
        return this.TAVROSCAN_ACCOUNT_URL;
    }
  }
}
