import { evmAddressOfPrivateKey } from '@libs/evm/address';
import { appService } from '@/services/appService';
import { privateKeyBytes } from '@/services/keys/conversions';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import { isNorvixChain } from '@/services/networks/chainFamilies';
import type { AccountProfile, AuthRecord, CreateAccountParams } from '@/types/accounts';
import { NORVIX_MAINNET_CHAIN_NAME, NORVIX_TESTNET_CHAIN_NAME } from '@/types/chains';
import type { KeyPairStrings } from '@/types/repositories';
import { norvixRepositorySet as norvix } from '../norvix/norvixRepositorySet';
import { KeyWalletRepository } from './keyWalletRepository';

/** A Tavro or EVM wallet has no account on a chain, so profiles and sign-up are those of Norvix. */
export class KeyWalletAccountRepository<Wallet> extends KeyWalletRepository<Wallet> {
  async getAccountInfo(
    actor: string,
    chain: string = NORVIX_MAINNET_CHAIN_NAME,
  ): Promise<AccountProfile | undefined> {
    if (!isNorvixChain(chain)) return undefined;
    const profile = await norvix.executeAction((set) => set.account.getAccountInfo(actor), chain);
    if (profile || chain !== NORVIX_MAINNET_CHAIN_NAME) return profile;
    return this.getAccountInfo(actor, NORVIX_TESTNET_CHAIN_NAME);
  }

  getAuthInfo(actor: string) {
    return norvix.executeAction(({ account }) => account.getAuthInfo(actor));
  }

  accountExists(actor: string) {
    return norvix.executeAction(({ account }) => account.accountExists(actor));
  }

  createAccount(params: CreateAccountParams) {
    return norvix.executeAction(({ account }) => account.createAccount(params));
  }

  acceptTermsOfService(token: string) {
    return norvix.executeAction(({ account }) => account.acceptTermsOfService(token));
  }

  getAuthToken(auth: AuthRecord, email?: string, code?: string) {
    return norvix.executeAction(({ account }) => account.getAuthToken(auth, email, code));
  }

  /** Returns the address as the public key, on Tavro that of the C-Chain. */
  getPbAndPvtKeysFromKeyOrPhrase(keyOrPhrase: string): KeyPairStrings {
    const privateKey = isMnemonicPhrase(keyOrPhrase)
      ? appService.wallet.getPrivateKeyFromMnemonic(keyOrPhrase)
      : keyOrPhrase;
    return { publicKey: evmAddressOfPrivateKey(privateKeyBytes(privateKey)), privateKey };
  }

  /** Only users of Norvix wallets are asked to accept new terms. */
  async isTermsOfServiceAccepted(_actor: string): Promise<boolean> {
    return true;
  }
}
