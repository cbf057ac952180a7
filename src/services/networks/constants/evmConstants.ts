/*
 * Derives the constants of one EVM network by looking its name up in tables of chains, tokens and
 * explorers. The base constructor checks and stores `chainName` first. Then the field initialisers
 * run from top to bottom, so a field can use only those above it. The inherited URL getters depend
 * on `isMainnet`, which is set here.
 */
import {
  EBlockchains,
  EVM_CHAIN_IDs,
  EVM_CLEVERTAP_PROFILE_ACCOUNTS_KEY,
  EVM_MAINNET_CHAINS,
  EVM_TESTNET_CHAINS,
  EVM_TOKENS_PRECISIONS,
  EVM_TOKENS_SYMBOLS,
  type EvmChainName,
} from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { ORDERED_PRIORITY_TOKENS_TAVROL2 } from '@/types/tokenLists';
import { isTavroL2Chain } from '../chainFamilies';
import { TAVRO_TERMS_URL } from '../endpoints';
import { EVM_CHAINS_CONFIGS } from '../evmChains';
import { ConstantsCommon } from './constantsCommon';
import { generateStoreTokenID } from './storeTokenId';

export class EVMConstants extends ConstantsCommon<'EVM', EvmChainName> {
  constructor(chainName: EvmChainName) {
    super(chainName, EBlockchains.EVM);
  }

  /** The display name of a main network; a test network has `TESTNET_CHAIN_NAME` instead. */
  readonly MAINNET_CHAIN_NAME = EVM_MAINNET_CHAINS[this.chainName];
  readonly TESTNET_CHAIN_NAME = EVM_TESTNET_CHAINS[this.chainName];
  /**
   * A network without an entry in the table of main networks counts as a test network, as
   * `optimism-sepolia` does.
   */
  readonly isMainnet = this.MAINNET_CHAIN_NAME !== undefined;
  readonly CURRENT_NET_DISPLAY_NAME = EVM_CHAINS_CONFIGS[this.chainName].label;
  readonly EXPLORER_URL = EVM_CHAINS_CONFIGS[this.chainName].explorerUrl;
  readonly EXPLORER_ACCOUNT_URL = `${this.EXPLORER_URL}/address/`;
  /**
   * The native token has no contract, which gives ids such as "SETH_undefined_sepolia".
   */
  readonly STORE_TOKEN_ID = generateStoreTokenID(
    EVM_TOKENS_SYMBOLS[this.chainName],
    undefined,
    this.chainName,
  );
  readonly AUTH_SEQUENCE_STORE_KEY = EStoreKeys.AuthSequenceEVM;
  readonly TERMS_URL = TAVRO_TERMS_URL;
  readonly TOKEN_PRECISION = EVM_TOKENS_PRECISIONS[this.chainName];
  readonly CLEVERTAP_PROFILE_ACCOUNTS_KEY = EVM_CLEVERTAP_PROFILE_ACCOUNTS_KEY[this.chainName];
  readonly EVM_CHAIN_ID = EVM_CHAIN_IDs[this.chainName];
  readonly ORDERED_PRIORITY_TOKENS: readonly string[] = isTavroL2Chain(this.chainName)
    ? ORDERED_PRIORITY_TOKENS_TAVROL2
    : [EVM_TOKENS_SYMBOLS[this.chainName]];
}
