import { EErrorCodes } from '@/lib/errors';
import { kindOfStoredSecret } from '@/repositories/keychain/keychain';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { appService } from '@/services/appService';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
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
  const name = (await isTakenByAnotherWallet(opened, pin)) ? inOtherCase(publicKey) : publicKey;
  await keychainAccessService.setItem(name, secret, { pin });
  if (!(await keychainAccessService.hasItem(name))) throw new Error(EErrorCodes.SomethingWentWrong);
  return accounts.map((auth) => ({ ...auth, keys: [name, ...(auth.keys ?? []).slice(1)] }));
}

/**
 * A phrase and its own C-Chain key have one address, but other ones on the X-Chain and the P-Chain.
 * If one took the other's place, the coins there would be out of sight.
 */
async function isTakenByAnotherWallet({ secret, publicKey }: OpenedSecret, pin?: string) {
  const { isNorvixWallet, isEVMWallet } = appService.wallet;
  const isPhrase = isMnemonicPhrase(secret);
  // On an EVM network the key opens nothing that its stored phrase does not.
  if (isNorvixWallet || (isEVMWallet && !isPhrase)) return false;
  return (await kindOfStoredSecret(publicKey, pin)) === (isPhrase ? 'key' : 'phrase');
}

/** The same address without its checksum, so that it is still right wherever it is shown. */
const inOtherCase = (address: string): string =>
  /[A-F]/.test(address) ? address.toLowerCase() : `0x${address.slice(2).toUpperCase()}`;
