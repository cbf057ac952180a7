import {
  convertEVMToTavroPvtKey,
  convertNorvixToTavroPvtKey,
  convertTavroPhraseToTavroPvtKey,
} from '@/services/keys/conversions';
import { isEVMPvtKey, isNorvixPvtKey } from '@/services/keys/keyFormats';
import { EBlockchains, type TavroChainName } from '@/types/chains';
import { KeyWalletService } from './keyWalletService';

export class TavroService extends KeyWalletService<'TAVRO', TavroChainName> {
  readonly isTavroWallet = true;
  readonly isEVMWallet = false;

  constructor(chainName: TavroChainName) {
    super(chainName, EBlockchains.TAVRO);
  }

  parseKeyToWalletType(keyText: string): string {
    if (isNorvixPvtKey(keyText)) return convertNorvixToTavroPvtKey(keyText);
    if (isEVMPvtKey(keyText)) return convertEVMToTavroPvtKey(keyText);
    return keyText;
  }

  protected fromNorvixKey = convertNorvixToTavroPvtKey;
  protected fromTavroPhrase = convertTavroPhraseToTavroPvtKey;
}
