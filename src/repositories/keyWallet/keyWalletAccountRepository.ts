import { isNorvixChain } from '@/services/networks/chainFamilies';
import type { AccountProfile, AuthRecord, CreateAccountParams } from '@/types/accounts';
import { NORVIX_MAINNET_CHAIN_NAME, NORVIX_TESTNET_CHAIN_NAME } from '@/types/chains';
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

  /** Only users of Norvix wallets are asked to accept new terms. */
  async isTermsOfServiceAccepted(_actor: string): Promise<boolean> {
    return true;
  }
}
