import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import type { ChainName, EBlockchains } from '@/types/chains';
import { validateChainNameWithBlockchain } from '../chainFamilies';

/**
 * Base of the wallet services, one for each family of chains. They convert keys, and their `initApp`
 * starts what only their family needs, such as WalletConnect.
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
