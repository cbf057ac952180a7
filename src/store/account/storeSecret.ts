import { equalBytes } from '@noble/curves/utils.js';
import { EErrorCodes } from '@/lib/errors';
import { testStoredSecret } from '@/repositories/keychain/keychain';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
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
  const addresses = appService.wallet.isNorvixWallet ? undefined : walletAddressesOf(secret);
  const { name, isStored } = addresses
    ? await findItem(opened, addresses, pin)
    : { name: publicKey, isStored: false };
  if (!isStored) await keychainAccessService.setItem(name, secret, { pin });
  if (!(await keychainAccessService.hasItem(name))) throw new Error(EErrorCodes.SomethingWentWrong);
  return accounts.map((auth) => ({
    ...auth,
    ...(addresses && { addresses }),
    keys: [name, ...(auth.keys ?? []).slice(1)],
  }));
}

/**
 * A phrase and its own C-Chain key have one address, but other ones on the X-Chain and the P-Chain.
 * If one took the other's place, the coins there would be out of sight. A phrase may also lie under
 * the address that it had on the other derivation path.
 */
async function findItem(
  { secret, publicKey }: OpenedSecret,
  addresses: string[],
  pin?: string,
): Promise<{ name: string; isStored: boolean }> {
  const second = inOtherCase(publicKey);
  const others = addresses.filter((address) => address !== publicKey);
  const free: string[] = [];
  for (const name of [
    publicKey,
    second,
    ...others.flatMap((other) => [other, inOtherCase(other)]),
  ]) {
    const isOwn = await testStoredSecret(name, (stored) => opensSameWallet(stored, secret), pin);
    if (isOwn) return { name, isStored: true };
    if (isOwn === undefined) free.push(name);
  }
  return { name: free.includes(publicKey) ? publicKey : second, isStored: false };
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
