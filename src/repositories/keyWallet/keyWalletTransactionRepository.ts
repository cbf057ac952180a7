import { type EvmWallet, toBigInt } from '@libs/evm/evmWallet';
import type {
  EvmFeeQuote,
  EvmTransactionRequest,
  EvmTypedData,
  PricedEvmTransaction,
} from '@libs/evm/types';
import { translate } from '@/translations/translate';
import type { PinCodeNavigation } from '@/types/pinCode';
import type { EvmSigning } from '@/types/repositories';
import type { StoreHandle } from '@/types/state';
import { readToken } from '../evm/erc20Token';
import { decodeTransfer } from '../evm/erc20Transfer';
import { norvixRepositorySet } from '../norvix/norvixRepositorySet';
import { signEvmPayment } from '../payments/evmPayment';
import { chooseNonceForSite } from '../payments/evmSender';
import {
  noteThatUserHasLeft,
  type PaymentIdentity,
  payOnce,
  receiptIfPaidEarlier,
  type Sign,
  type SignedPayment,
} from '../payments/payOnce';
import { throwIfUnaffordable } from '../payments/simulatePayment';
import { handleErrorText } from './handleErrorText';
import { KeyWalletRepository } from './keyWalletRepository';
import { requireKeychainAccess } from './requireKeychainAccess';

/**
 * The common part of Tavro and EVM wallets: it asks for the PIN before a signature, and pays on EVM chains.
 */
export abstract class KeyWalletTransactionRepository<Wallet>
  extends KeyWalletRepository<Wallet>
  implements EvmSigning
{
  /** Returns the open wallet on its EVM chain, which for Tavro is the C-Chain. */
  protected abstract requireEvmWallet(): EvmWallet;

  /** Runs the operation after the PIN, Face ID or passcode. Every error has a message for the user. */
  protected unlockAndRun<Result>(
    method: string,
    operation: () => Promise<Result>,
  ): Promise<Result> {
    return handleErrorText(method, () =>
      requireKeychainAccess(this.getCurrentAuthKeys(), operation),
    );
  }

  /**
   * Like `unlockAndRun`, but for payments. The PIN is requested inside `payOnce`, so that overlapping presses
   * share it.
   */
  protected pay<Receipt>(
    method: string,
    identity: PaymentIdentity,
    sign: (open: readonly SignedPayment<Receipt>[]) => Promise<SignedPayment<Receipt>>,
    purpose?: PaymentIdentity,
  ): Promise<Receipt> {
    const unlockAndSign: Sign<Receipt> = async (beforeSigning, open) => {
      // Throws if the user has left the payment.
      beforeSigning();
      return requireKeychainAccess(this.getCurrentAuthKeys(), () => sign(open));
    };
    return handleErrorText(method, () => payOnce(identity, unlockAndSign, purpose));
  }

  /**
   * Makes a payment and returns the transaction's hash. `check` runs before the signature, and prevents it
   * by throwing. A payment of the user's own has a `recipient`, which for a token is not the `to` of the
   * transaction. A payment that a site requests has a `site` instead.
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
    const payer = [wallet.node.chainId, wallet.address];
    // The same request from another site is another payment, and neither site may get the receipt of the other one.
    const identity = [...payer, request.to?.toLowerCase(), value, data, site];
    // While the outcome of a payment is unknown, others to the same payee are held back, even with another token, or with
    // the new price of a shop. A site's other requests are not, because it can call a contract several times in a row.
    const payee = recipient ?? (site === undefined ? undefined : payeeOf(request));
    const purpose = payee ? [...payer, site, payee.toLowerCase()] : identity;
    const sign = async (open: readonly SignedPayment<string>[]) => {
      await throwIfUnaffordable(wallet, request);
      await check?.();
      return signEvmPayment(wallet, request, {
        open,
        purpose: purpose.join(),
        isFromSite: !recipient,
        payee: recipient ?? site,
        requestedNonce: toBigInt(nonce),
      });
    };
    return this.pay(method, identity, sign, purpose);
  }

  sendCustomEvmTx(
    transaction: PricedEvmTransaction,
    check?: () => Promise<void>,
    site?: string,
  ): Promise<string> {
    // Each request counts as a new visit, because some sites ask for the same payment every day.
    noteThatUserHasLeft();
    return this.payOnEvm(
      'sendCustomEvmTx',
      transaction,
      check,
      /* recipient */ undefined,
      site,
    ).catch(receiptIfPaidEarlier<string>);
  }

  async quoteCustomEvmTx(request: EvmTransactionRequest): Promise<EvmFeeQuote> {
    const wallet = this.requireEvmWallet();
    const { to, data } = request;
    if (!to || !data) return wallet.quoteFee(request);
    throwIfOwnAddress(wallet, to, 'to');
    const token = readToken(wallet, to).catch(() => undefined);
    return { ...(await wallet.quoteFee(request)), token: await token };
  }

  async signEth(transaction: PricedEvmTransaction): Promise<string> {
    const wallet = this.requireEvmWallet();
    return this.unlockAndRun('signEth', async () => {
      const nonce = await chooseNonceForSite(wallet, toBigInt(transaction.nonce));
      return (await wallet.signTransaction({ ...transaction, nonce })).raw;
    });
  }

  async personalSign(message: string | Uint8Array): Promise<string> {
    const wallet = this.requireEvmWallet();
    return this.unlockAndRun('personalSign', () => wallet.signMessage(message));
  }

  async signTypedData_V4(data: EvmTypedData): Promise<string> {
    const wallet = this.requireEvmWallet();
    throwIfOwnAddress(wallet, data.domain.verifyingContract, 'verifyingContract');
    return this.unlockAndRun('signTypedData_V4', () => wallet.signTypedData(data));
  }

  // While a Tavro or EVM wallet is open, the Norvix repositories still sign for the sign-up and the identity
  // service. For that they need the store and the navigation too.

  setStoreToSignatureProvider(store: StoreHandle): void {
    norvixRepositorySet.setStore(store);
  }

  setNavigationToSignatureProvider(navigation: PinCodeNavigation): void {
    norvixRepositorySet.setNavigation(navigation);
  }
}

/**
 * Refuses a site's call of the account itself, and a signature for it. Another wallet with the same key may have turned
 * the account into a contract (EIP-7702), which then lets either take everything, and nothing of this would be
 * explained to the user.
 */
function throwIfOwnAddress({ address }: EvmWallet, contract: unknown, field: string): void {
  if (String(contract).toLowerCase() !== address.toLowerCase()) return;
  throw new Error(translate('signingRequest.unreadable', { field }));
}

/** Returns whom a site's request pays, or undefined for the call of a contract. */
const payeeOf = ({ to, data }: EvmTransactionRequest): string | undefined =>
  data ? decodeTransfer(data)?.recipient : to;
