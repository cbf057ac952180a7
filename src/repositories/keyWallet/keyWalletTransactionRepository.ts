import type { EvmWallet } from '@libs/evm/evmWallet';
import type {
  EvmFeeQuote,
  EvmTransactionRequest,
  EvmTypedData,
  PricedEvmTransaction,
} from '@libs/evm/types';
import type { PinCodeNavigation } from '@/types/pinCode';
import type { EvmSigning } from '@/types/repositories';
import type { StoreHandle } from '@/types/state';
import { norvixRepositorySet } from '../norvix/norvixRepositorySet';
import { signEvmPayment } from '../payments/evmPayment';
import {
  type PaymentIdentity,
  payOnce,
  receiptForSite,
  type Sign,
  type SignedPayment,
} from '../payments/payOnce';
import { handleErrorText } from './handleErrorText';
import { KeyWalletRepository } from './keyWalletRepository';
import { requireKeychainAccess } from './requireKeychainAccess';

/** How Tavro and EVM wallets guard what they sign, and what both do on an EVM chain. */
export abstract class KeyWalletTransactionRepository<Wallet>
  extends KeyWalletRepository<Wallet>
  implements EvmSigning
{
  /** The open wallet's key on its EVM chain: the same object as long as that wallet is open. */
  protected abstract requireEvmWallet(): EvmWallet;

  /** The PIN, then the operation. A failure has a message for the user. */
  protected guarded<Result>(method: string, operation: () => Promise<Result>): Promise<Result> {
    return handleErrorText(method, () =>
      requireKeychainAccess(this.getCurrentAuthKeys(), operation),
    );
  }

  /** Like `guarded`, for money. The PIN is asked inside `payOnce`: overlapping presses share it. */
  protected pay<Receipt>(
    method: string,
    identity: PaymentIdentity,
    sign: () => Promise<SignedPayment<Receipt>>,
    purpose?: PaymentIdentity,
  ): Promise<Receipt> {
    const openAndSign: Sign<Receipt> = async (openKey) => {
      openKey();
      return requireKeychainAccess(this.getCurrentAuthKeys(), sign);
    };
    return handleErrorText(method, () => payOnce(identity, openAndSign, purpose));
  }

  /**
   * Gives the transaction's hash. `check` runs before anything is signed, and may refuse. A payment of the
   * user's own has a recipient, which is not where a token's transfer is sent to; any other has a site.
   */
  protected async payOnEvm(
    method: string,
    request: EvmTransactionRequest,
    check?: () => Promise<unknown>,
    recipient?: string,
    site?: string,
  ): Promise<string> {
    const wallet = this.requireEvmWallet();
    const { value, data, nonce } = request;
    const route = [wallet.node.chainId, wallet.address, request.to?.toLowerCase()];
    // A nonce that the caller names is part of what is asked: another one is another payment. So is
    // the site: two can ask for the same, and neither may be told of the other's payment.
    const identity = [...route, value, data, nonce, site];
    // A site's calls to one contract follow each other closely, and none repeats the other.
    const purpose = recipient ? [...route, recipient.toLowerCase()] : identity;
    const sign = async () => {
      await check?.();
      return signEvmPayment(wallet, request, recipient && purpose.join());
    };
    return this.pay(method, identity, sign, purpose);
  }

  sendCustomEvmTx(
    transaction: PricedEvmTransaction,
    check?: () => Promise<void>,
    site?: string,
  ): Promise<string> {
    return this.payOnEvm('sendCustomEvmTx', transaction, check, undefined, site).catch(
      receiptForSite<string>,
    );
  }

  async quoteCustomEvmTx(request: EvmTransactionRequest): Promise<EvmFeeQuote> {
    return this.requireEvmWallet().quoteFee(request);
  }

  async signEth(transaction: PricedEvmTransaction): Promise<string> {
    const wallet = this.requireEvmWallet();
    return this.guarded('signEth', async () => (await wallet.signTransaction(transaction)).raw);
  }

  async personalSign(message: string | Uint8Array): Promise<string> {
    const wallet = this.requireEvmWallet();
    return this.guarded('personalSign', () => wallet.signMessage(message));
  }

  async signTypedData_V4(data: EvmTypedData): Promise<string> {
    const wallet = this.requireEvmWallet();
    return this.guarded('signTypedData_V4', () => wallet.signTypedData(data));
  }

  // The Norvix sets sign for sign-up and the identity service.

  setStoreToSignatureProvider(store: StoreHandle): void {
    norvixRepositorySet.setStore(store);
  }

  setNavigationToSignatureProvider(navigation: PinCodeNavigation): void {
    norvixRepositorySet.setNavigation(navigation);
  }
}
