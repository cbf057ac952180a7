import {
  convertEVMToTavroPvtKey,
  convertNorvixToTavroPvtKey,
  convertTavroPhraseToTavroPvtKey,
} from '@/services/keys/conversions';
import { isEVMPvtKey, isNorvixPvtKey } from '@/services/keys/keyFormats';
import { isNVXMnemonic } from '@/services/keys/mnemonic';
import { EBlockchains, type TavroChainName } from '@/types/chains';
import { KeyWalletService } from './keyWalletService';

export class TavroService extends KeyWalletService<'TAVRO', TavroChainName> {
  readonly isTavroWallet = true;
  readonly isEVMWallet = false;

  constructor(
    chainName: TavroChainName,
    /** Tells whether the Tavro keys of a Norvix phrase are derived along the Norvix path. */
    private readonly isOnNorvixDerivationPath = () => true,
  ) {
    super(chainName, EBlockchains.TAVRO);
  }

  /** Converts a private key of any family to a Tavro private key. */
  parseKeyToWalletType(keyText: string): string {
    if (isNorvixPvtKey(keyText)) return convertNorvixToTavroPvtKey(keyText);
    if (isEVMPvtKey(keyText)) return convertEVMToTavroPvtKey(keyText);
    return keyText;
  }

  /** Returns the key of the wallet's C-Chain address. */
  protected override keyOfPhrase(phrase: string): string {
    if (isNVXMnemonic(phrase) && !this.isOnNorvixDerivationPath())
      return this.fromTavroPhrase(phrase);
    return super.keyOfPhrase(phrase);
  }

  protected fromNorvixKey = convertNorvixToTavroPvtKey;
  protected fromTavroPhrase = convertTavroPhraseToTavroPvtKey;
}
