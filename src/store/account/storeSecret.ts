import { equalBytes } from '@noble/curves/utils.js';
import { EErrorCodes } from '@/lib/errors';
import { testStoredSecret } from '@/repositories/keychain/keychain';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { addressOfItem } from '@/services/accounts/walletAddress';
import { appService } from '@/services/appService';
import { privateKeyBytes } from '@/services/keys/conversions';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import { walletAddressesOf } from '@/services/keys/publicAddresses';
import type { AuthRecord } from '@/types/accounts';
import type { OpenedSecret } from './accountsOfTypedKey';

/**
 * Puts a typed secret into the key store. Gives its accounts with the name of that item as their
 * first key, which is what they are opened from.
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
 * The item that holds the secret already: a log-in on Norvix has named it after the public key, and
 * one on Tavro's other derivation path after another address. Else a name for a new item: a phrase
 * and its own C-Chain key have one address, but other ones on the X-Chain and the P-Chain. If one
 * took the other's place, the coins there would be out of sight.
 */
async function findItem(
  { secret, publicKey }: OpenedSecret,
  pin?: string,
): Promise<{ name: string; stored?: string }> {
  const addresses = walletAddressesOf(secret).map((address) => address.toLowerCase());
  // Only what is listed: an item whose listing has failed must be stored once more.
  const names = await keychainAccessService.getAllKeys();
  let isTaken = false;
  for (const name of names) {
    if (!addresses.includes(addressOfItem(name).toLowerCase())) continue;
    let stored: string | undefined;
    const isOwn = (item: string) => {
      stored = item;
      return opensSameWallet(item, secret);
    };
    if (await testStoredSecret(name, isOwn, pin)) return { name, stored };
    // A damaged item is replaced.
    isTaken ||= name === publicKey && stored !== undefined;
  }
  return { name: isTaken ? inOtherCase(publicKey) : publicKey };
}

/** Of two secrets with one C-Chain address. */
function opensSameWallet(stored: string, typed: string): boolean {
  const { wallet } = appService;
  if (isMnemonicPhrase(stored) === isMnemonicPhrase(typed)) return true;
  if (!wallet.isEVMWallet || isMnemonicPhrase(typed)) return false;
  // An EVM network takes one key of a phrase, and not the one that Tavro's backup path takes.
  const ofPhrase = wallet.getPrivateKeyFromMnemonic(stored);
  return equalBytes(privateKeyBytes(ofPhrase), privateKeyBytes(typed));
}

/** The same address without its checksum, so that it is still right wherever it is shown. */
const inOtherCase = (address: string): string =>
  /[A-F]/.test(address) ? address.toLowerCase() : `0x${address.slice(2).toUpperCase()}`;
