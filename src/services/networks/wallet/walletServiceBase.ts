import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import type { ChainName, EBlockchains } from '@/types/chains';
import { validateChainNameWithBlockchain } from '../chainFamilies';

/** What differs between the families before any key or chain is touched. */
export abstract class WalletServiceBase<Family extends EBlockchains, Name extends ChainName> {
  constructor(
    readonly chainName: Name,
    readonly family: Family,
  ) {
    validateChainNameWithBlockchain(chainName, family);
  }

  /** The family's private key for a recovery phrase. */
  getPrivateKeyFromMnemonic(phrase: string): string {
    if (!isMnemonicPhrase(phrase)) throw new Error('Invalid mnemonic phrase');
    return this.keyOfPhrase(phrase);
  }

  protected abstract keyOfPhrase(phrase: string): string;
}
