import { equalBytes } from '@noble/curves/utils.js';
import { EErrorCodes } from '@/lib/errors';
import { testStoredSecret } from '@/repositories/keychain/keychain';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { addressOfStoredKey } from '@/services/accounts/walletAddress';
import { appService } from '@/services/appService';
import { privateKeyBytes } from '@/services/keys/conversions';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import { walletAddressesOf } from '@/services/keys/publicAddresses';
import type { AuthRecord } from '@/types/accounts';
import type { OpenedSecret } from './accountsOfTypedKey';

/**
 * Saves a typed secret in the key store, unless it is there already. Returns its accounts, whose first
 * key is the name under which the secret is stored.
 */
export async function storeSecret(
  opened: OpenedSecret,
  accounts: AuthRecord[],
  pin?: string,
): Promise<AuthRecord[]> {
  const { secret, publicKey } = opened;
  const { authUtils, wallet } = appService;
  const { name, stored } = wallet.isNorvixWallet
    ? { name: publicKey }
    : await findItem(opened, pin);
  if (stored === undefined) await keychainAccessService.setItem(name, secret, { pin });
  if (!(await keychainAccessService.hasItem(name))) throw new Error(EErrorCodes.SomethingWentWrong);
  if (wallet.isNorvixWallet) {
    return accounts.map((auth) => ({ ...auth, keys: [name, ...(auth.keys ?? []).slice(1)] }));
  }
  const listed = authUtils.authSequence.find(({ keys }) => keys?.[0] === name);
  return accounts.map((auth) => ({
    ...auth,
    ...listed,
    addresses: walletAddressesOf(stored ?? secret),
    keys: [name, ...(auth.keys ?? []).slice(1)],
  }));
}

/**
 * Finds the item that already contains the secret. Its name can differ from `publicKey`, which is an
 * address on Tavro and EVM networks: a log-in on Norvix names the item after the Norvix public key, and a
 * log-in on Tavro's other derivation path after another address.
 *
 * If there is none, returns the name for a new item. A phrase and its own C-Chain key have the same
 * address, but different ones on the X-Chain and the P-Chain. So neither may replace the other: the
 * user would not see the coins there any more.
 */
async function findItem(
  { secret, publicKey }: OpenedSecret,
  pin?: string,
): Promise<{ name: string; stored?: string }> {
  const addresses = walletAddressesOf(secret).map((address) => address.toLowerCase());
  // Only listed items are searched, since an item that is missing in the list must be stored again.
  const names = await keychainAccessService.getAllKeys();
  let isTaken = false;
  for (const name of names) {
    if (!addresses.includes(addressOfStoredKey(name).toLowerCase())) continue;
    let stored: string | undefined;
    const isSameWallet = (item: string) => {
      stored = item;
      return opensSameWallet(item, secret);
    };
    if (await testStoredSecret(name, isSameWallet, pin)) return { name, stored };
    // `stored` is undefined if the item is damaged. Such an item may be replaced.
    isTaken ||= name === publicKey && stored !== undefined;
  }
  return { name: isTaken ? inOtherCase(publicKey) : publicKey };
}

/** Tells whether two secrets open the same wallet, given that their C-Chain address is the same. */
function opensSameWallet(stored: string, typed: string): boolean {
  const { wallet } = appService;
  if (isMnemonicPhrase(stored) === isMnemonicPhrase(typed)) return true;
  // A phrase and its key have different addresses on the X-Chain and the P-Chain. So a typed phrase must be
  // stored on EVM networks too: the user may switch to Tavro later.
  if (!wallet.isEVMWallet || isMnemonicPhrase(typed)) return false;
  // On EVM networks a phrase opens only one key. That is not the typed one if the phrase was stored on
  // Tavro's other derivation path.
  const phraseKey = wallet.getPrivateKeyFromMnemonic(stored);
  return equalBytes(privateKeyBytes(phraseKey), privateKeyBytes(typed));
}

/** Changes the case of an address, and so removes its checksum. The address stays valid. */
const inOtherCase = (address: string): string =>
  /[A-F]/.test(address) ? address.toLowerCase() : `0x${address.slice(2).toUpperCase()}`;
