import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import type { ChainName, EBlockchains } from '@/types/chains';
import { validateChainNameWithBlockchain } from '../chainFamilies';

/**
 * The differences between the families that need neither stored keys nor a request to the chain.
 */
export abstract class WalletServiceBase<Family extends EBlockchains, Name extends ChainName> {
  constructor(
    readonly chainName: Name,
    readonly family: Family,
  ) {
    validateChainNameWithBlockchain(chainName, family);
  }

  /** Derives the family's private key from a recovery phrase. */
  getPrivateKeyFromMnemonic(phrase: string): string {
    if (!isMnemonicPhrase(phrase)) throw new Error('Invalid mnemonic phrase');
    return this.keyOfPhrase(phrase);
  }

  protected abstract keyOfPhrase(phrase: string): string;
}
