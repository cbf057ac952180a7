import { equalBytes } from '@noble/curves/utils.js';
import { EErrorCodes } from '@/lib/errors';
import { testStoredSecret } from '@/repositories/keychain/keychain';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { appService } from '@/services/appService';
import { privateKeyBytes } from '@/services/keys/conversions';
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
  const name = await itemNameOf(opened, pin);
  await keychainAccessService.setItem(name, opened.secret, { pin });
  if (!(await keychainAccessService.hasItem(name))) throw new Error(EErrorCodes.SomethingWentWrong);
  return accounts.map((auth) => ({ ...auth, keys: [name, ...(auth.keys ?? []).slice(1)] }));
}

/**
 * A phrase and its own C-Chain key have one address, but other ones on the X-Chain and the P-Chain.
 * If one took the other's place, the coins there would be out of sight.
 */
async function itemNameOf({ secret, publicKey }: OpenedSecret, pin?: string): Promise<string> {
  if (appService.wallet.isNorvixWallet) return publicKey;
  const isOwn = (name: string) =>
    testStoredSecret(name, (stored) => opensSameWallet(stored, secret), pin);
  const second = inOtherCase(publicKey);
  const isFirst = (await isOwn(publicKey)) ?? !(await isOwn(second));
  return isFirst ? publicKey : second;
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
