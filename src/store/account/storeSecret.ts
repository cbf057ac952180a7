import { EErrorCodes } from '@/lib/errors';
import { readToCompare } from '@/repositories/keychain/keychain';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { addressOfStoredKey } from '@/services/accounts/walletAddress';
import { appService } from '@/services/appService';
import { isNorvixOnlyKey } from '@/services/keys/keyFormats';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import { norvixPublicKeyOf, walletAddressesOf } from '@/services/keys/publicAddresses';
import type { AuthRecord } from '@/types/accounts';
import { keysOf } from './accountsOfStoredKeys';
import type { OpenedSecret } from './accountsOfTypedKey';

interface StoredItem {
  /** The name under which the key store has the typed secret, or will have it. */
  name: string;
  isStored: boolean;
  /** The stored phrase, if the typed secret is its first private key. */
  itsPhrase?: Required<Pick<AuthRecord, 'keys' | 'addresses'>>;
}

/**
 * Saves a typed secret in the key store, unless it is there already. Returns its accounts with the name of
 * the stored item, the Norvix public key and the addresses, by which every network finds them.
 */
export async function storeSecret(
  { secret, publicKey: shownKey }: OpenedSecret,
  accounts: AuthRecord[],
  pin?: string,
): Promise<AuthRecord[]> {
  const { authUtils, wallet } = appService;
  const publicKey = wallet.isNorvixWallet ? shownKey : norvixPublicKeyOf(secret);
  const addresses = isNorvixOnlyKey(publicKey) ? [] : walletAddressesOf(secret);
  const { name, isStored, itsPhrase } = await findItem(secret, publicKey, addresses, pin);
  if (!isStored) await keychainAccessService.setItem(name, secret, { pin });
  if (!(await keychainAccessService.hasItem(name))) throw new Error(EErrorCodes.SomethingWentWrong);

  // On Norvix both sign for the account, but a backup of the phrase contains more.
  if (wallet.isNorvixWallet && itsPhrase)
    return accounts.map((auth) => ({ ...auth, ...itsPhrase }));
  const listed = wallet.isNorvixWallet
    ? undefined
    : authUtils.authSequence.find(({ keys }) => keys?.[0] === name);
  const keys = keysOf(name, publicKey);
  return accounts.map((auth) => ({ ...auth, ...listed, addresses, keys }));
}

/**
 * Finds the item that already contains the secret, or a free name for a new one, which is the Norvix public
 * key. A phrase and its first private key have the same public key, but each opens coins on the X-Chain and
 * the P-Chain that the other does not. So both are stored, and the second gets another name. Older versions
 * have also stored secrets under their address, on Tavro and EVM networks.
 */
async function findItem(
  secret: string,
  publicKey: string,
  addresses: string[],
  pin?: string,
): Promise<StoredItem> {
  const ownAddresses = addresses.map((address) => address.toLowerCase());
  // Two phrases never share an address or a public key, and neither do two private keys.
  const isSame = (stored: string) =>
    stored !== '' && isMnemonicPhrase(stored) === isMnemonicPhrase(secret);
  let itsPhrase: StoredItem['itsPhrase'];
  // Only listed items are searched, since an item that is missing in the list must be stored again.
  for (const name of await keychainAccessService.getAllKeys()) {
    const address = addressOfStoredKey(name).toLowerCase();
    if (name !== publicKey && !ownAddresses.includes(address)) continue;
    const stored = (await readToCompare(name, pin)) ?? '';
    if (isSame(stored)) return { name, isStored: true, itsPhrase };
    if (isMnemonicPhrase(stored) && norvixPublicKeyOf(stored) === publicKey) {
      itsPhrase = { keys: keysOf(name, publicKey), addresses: walletAddressesOf(stored) };
    }
  }
  const isFree = async (name: string) => {
    const stored = await readToCompare(name, pin);
    return stored === undefined || isSame(stored);
  };
  let name = publicKey;
  for (let number = 2; !(await isFree(name)); number++) name = `${addresses[0]}#${number}`;
  return { name, isStored: false, itsPhrase };
}
