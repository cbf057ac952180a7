/*
 * Wallet service of the EVM networks, which brings keys and phrases of the other families into EVM
 * form. The base class decides how a phrase is derived and calls back into the two converters at
 * the end.
 */
import {
  convertNorvixToEVMPvtKey,
  convertTavroPhraseToEVMPvtKey,
  convertTavroToEVMPvtKey,
} from '@/services/keys/conversions';
import { isNorvixPvtKey, isTavroPvtKey } from '@/services/keys/keyFormats';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import { EBlockchains, type EvmChainName } from '@/types/chains';
import { KeyWalletService } from './keyWalletService';

export class EVMService extends KeyWalletService<'EVM', EvmChainName> {
  readonly isTavroWallet = false;
  readonly isEVMWallet = true;

  constructor(chainName: EvmChainName) {
    super(chainName, EBlockchains.EVM);
  }

  /** Converts a private key of any family, or a phrase, to an EVM private key. */
  parseKeyToWalletType(keyText: string): string {
    if (isNorvixPvtKey(keyText)) return convertNorvixToEVMPvtKey(keyText);
    if (isTavroPvtKey(keyText)) return convertTavroToEVMPvtKey(keyText);
    if (isMnemonicPhrase(keyText)) return this.keyOfPhrase(keyText);
    // Nothing is validated here: an EVM key, but also any unrecognised text, comes back unchanged.
    return keyText;
  }

  protected fromNorvixKey = convertNorvixToEVMPvtKey;
  protected fromTavroPhrase = convertTavroPhraseToEVMPvtKey;
}
