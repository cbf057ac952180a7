/*
 * Signs a serialized transaction with keys from the key store. Control goes from the network check
 * through the PIN screen on Android to one digest, which each required key then signs. The state
 * store and the navigation arrive through setters after construction. Without the first the
 * account has no keys, and without the second Android cannot sign.
 */
import type { SignedTransaction } from '@libs/chain-api/nodeClient';
import { signingDigest } from '@libs/chain-api/signingDigest';
import type { SignArguments, SignatureProvider } from '@libs/chain-api/transactionApi';
import { target } from '@/platform/target';
import { currentAuthKeysSelector } from '@/services/accounts/accountSelectors';
import { isNorvixPubKey } from '@/services/keys/keyFormats';
import { translate } from '@/translations/translate';
import type { PinCodeNavigation } from '@/types/pinCode';
import type { StoreHandle } from '@/types/state';
import { askForPin } from '../keychain/askForPin';
import { signDigest } from './storedKeys';

/** Signs with the stored keys of the current account. On Android the user must type the PIN first. */
export class NorvixSignatureProvider implements SignatureProvider {
  private store?: StoreHandle;
  private navigation?: Pick<PinCodeNavigation, 'navigate'>;

  /** Signs for this network only. */
  constructor(private readonly chainId: string) {}

  setStore(store: StoreHandle): void {
    this.store = store;
  }

  setNavigation(navigation: Pick<PinCodeNavigation, 'navigate'>): void {
    this.navigation = navigation;
  }

  /**
   * The state is read again at each access, so a change of account takes effect without a new
   * provider.
   */
  private get accountKeys(): string[] {
    return this.store ? currentAuthKeysSelector(this.store.getState()) : [];
  }

  async getAvailableKeys(): Promise<string[]> {
    return this.accountKeys.filter(isNorvixPubKey);
  }

  async sign(transaction: SignArguments): Promise<SignedTransaction> {
    // This check comes before the PIN, so a transaction for another network is refused without
    // opening a screen.
    if (transaction.chainId !== this.chainId) throw new Error(translate('errors.invalidNetwork'));
    const pin = target === 'android' ? await this.askForPin() : undefined;
    try {
      return await signWithStoredKeys(transaction, this.accountKeys[0], pin);
    } catch (error) {
      debug.error('Error signing transaction', error);
      throw error;
    }
  }

  private async askForPin(): Promise<string> {
    if (!this.navigation) throw new Error('The screen for the PIN cannot be opened yet');
    return askForPin(this.navigation, translate('errors.transactionCancelled'));
  }
}

/** `itemName` is the name of the account's secret in the key store. It can differ from the public key. */
async function signWithStoredKeys(
  { requiredKeys, ...transaction }: SignArguments,
  itemName?: string,
  pin?: string,
): Promise<SignedTransaction> {
  // All keys sign the same digest, and one PIN serves for all of them. The loop waits for each
  // signature, which keeps them in the order of `requiredKeys`. If one key fails, the error
  // discards the signatures made so far.
  const digest = signingDigest(transaction);
  const signatures: string[] = [];
  for (const key of requiredKeys) signatures.push(await signDigest(key, digest, pin, itemName));
  const { serializedTransaction, serializedContextFreeData } = transaction;
  return { signatures, serializedTransaction, serializedContextFreeData };
}
