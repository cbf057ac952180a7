import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { ETavroChains } from '@/types/chains';
import { KeyWalletRepository } from '../keyWallet/keyWalletRepository';

export class AddressRepository extends KeyWalletRepository<TavroWallet> {
  /** Returns the current address on a chain, or "-" without a wallet or a chain. */
  getAddressesByChainName(chain?: string): string | undefined {
    const { wallet } = this;
    if (!wallet || !chain) return '-';
    if (chain === ETavroChains.C) return wallet.getAddressC();
    if (chain === ETavroChains.P) return wallet.getAddressP();
    return chain === ETavroChains.X ? wallet.getAddressX() : undefined;
  }

  getAddressC(): string {
    return this.wallet?.getAddressC() ?? '';
  }

  getAllAddressesXSync(): string[] {
    return this.requireWallet().getAllAddressesXSync();
  }

  getAllAddressesPSync(): string[] {
    return this.requireWallet().getAllAddressesPSync();
  }

  /** Returns the current address of each chain. */
  getAllAddresses(): string[] {
    const wallet = this.requireWallet();
    return [wallet.getAddressC(), wallet.getAddressP(), wallet.getAddressX()];
  }
}
