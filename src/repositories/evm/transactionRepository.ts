/*
 * Sends the native coin and ERC-20 tokens, estimates fees and tells whether a transaction is still
 * pending. `sendToken` checks the recipient and chooses the coin or token path; both convert the
 * decimal amount to base units and hand `payOnEvm` a request together with its check. `getFeeData`
 * prepares the same two kinds of transfer, but only estimates them. The overrides for custom
 * transactions settle the gas price before the inherited code continues.
 */
import { isEvmAddress } from '@libs/evm/address';
import {
  DATA_FEE_MARGIN,
  type EvmWallet,
  gasPriceForSite,
  InvalidAddressError,
  toBigInt,
} from '@libs/evm/evmWallet';
import type {
  EvmFeeData,
  EvmFeeQuote,
  EvmTransactionRequest,
  PricedEvmTransaction,
} from '@libs/evm/types';
import { bigToBN } from '@libs/tavro-client/kit/amounts';
import Big from 'big.js';
import { ETokenType } from '@/types/enums';
import type { EvmSendArgs, EvmTransactionRepository } from '@/types/repositories';
import { handleErrorText } from '../keyWallet/handleErrorText';
import { KeyWalletTransactionRepository } from '../keyWallet/keyWalletTransactionRepository';
import { explainRevert, simulatePayment } from '../payments/simulatePayment';
import { readSymbolAndCheckDecimals } from './erc20Token';
import { encodeTransfer, throwIfNotTransferred, transferCall } from './erc20Transfer';

/**
 * Used for the native coin whatever the network: "0.5" becomes 500000000000000000 base units.
 */
const ETHER_DECIMALS = 18;

export class TransactionRepository
  extends KeyWalletTransactionRepository<EvmWallet>
  implements EvmTransactionRepository
{
  protected requireEvmWallet(): EvmWallet {
    return this.requireWallet();
  }

  sendToken(args: EvmSendArgs): Promise<void> {
    return handleErrorText('sendToken', async () => {
      const { tokenType, to, contract } = args;
      // This comes first, so a malformed recipient is rejected before an amount is converted or a
      // wallet is needed. An ERC-20 transfer without a contract ends in the last branch and
      // throws.
      if (!isEvmAddress(to)) throw new InvalidAddressError();
      if (tokenType === ETokenType.Native) await this.sendNativeToken(args);
      else if (tokenType === ETokenType.ERC20 && contract)
        await this.sendERC20Token(args, contract);
      else throw new Error('Sending a token of this type is not supported');
    });
  }

  private sendNativeToken({ to, amount, gasPrice, gasLimit }: EvmSendArgs): Promise<string> {
    const wallet = this.requireWallet();
    const value = toBaseUnits(amount, ETHER_DECIMALS);
    const request = { to, value, gasPrice: gasPrice.value, gasLimit };
    return this.payOnEvm('sendNativeToken', request, () => simulatePayment(wallet, request), to);
  }

  private async sendERC20Token(args: EvmSendArgs, contract: string): Promise<string> {
    const { to, amount, precision, symbol, gasPrice, gasLimit } = args;
    const wallet = this.requireWallet();
    const data = encodeTransfer(to, toBaseUnits(amount, precision));
    const call = transferCall(wallet, contract, data);
    // The recipient of an ERC-20 transfer is encoded in the call data, which is why `to` is also
    // passed to `payOnEvm` separately.
    const request = { ...call, gasPrice: gasPrice.value, gasLimit };
    // The simulated result is examined as well, because a token can report a failed transfer
    // without reverting. The symbol comparison then stops a send when the contract is a different
    // token from the one the caller named. The check must run before broadcasting, or the message
    // "Nothing was sent" would be false.
    const check = async () => {
      await throwIfNotTransferred(wallet, contract, await simulatePayment(wallet, request));
      const ownSymbol = await readSymbolAndCheckDecimals(wallet, contract, precision);
      if (ownSymbol !== symbol) {
        throw new Error(`The token is ${ownSymbol}, not ${symbol}. Nothing was sent.`);
      }
    };
    return this.payOnEvm('sendERC20Token', request, check, to);
  }

  readTokenSymbol(contract: string, decimals: number): Promise<string> {
    // This is the same lookup as in the check of `sendERC20Token`, so the symbol returned here is
    // the one a later send is compared with.
    return handleErrorText('readTokenSymbol', () =>
      readSymbolAndCheckDecimals(this.requireWallet(), contract, decimals),
    );
  }

  override async quoteCustomEvmTx(request: EvmTransactionRequest): Promise<EvmFeeQuote> {
    const requestedPrice = toBigInt(request.gasPrice);
    if (requestedPrice === undefined) return super.quoteCustomEvmTx(request);
    // If the node reports no gas price, the requested one stands in for it, and `gasPriceForSite`
    // compares the request with itself.
    const { gasPrice: ownPrice = requestedPrice } = await this.requireWallet().node.getFeeData();
    const gasPrice = gasPriceForSite(requestedPrice, ownPrice);
    return super.quoteCustomEvmTx({ ...request, gasPrice });
  }

  override signEth(transaction: PricedEvmTransaction): Promise<string> {
    // The site may broadcast the transaction much later, so only a confirmed price is signed.
    if (transaction.gasPrice || transaction.maxFeePerGas) return super.signEth(transaction);
    // The method is not async, so it returns a rejected promise; a plain throw would bypass a
    // caller's `.catch`. A price of zero is falsy and ends here too.
    return Promise.reject(new Error('Gas price or gas limit not defined'));
  }

  getFeeData(amount: bigint, recipient: string, contract?: string): Promise<EvmFeeData> {
    return handleErrorText('getFeeData', async () => {
      // Tokens that are sent to their own contract are lost. Users confuse its address with that of a recipient.
      const isOwnContract = recipient.toLowerCase() === contract?.toLowerCase();
      if (!isEvmAddress(recipient) || isOwnContract) throw new InvalidAddressError();
      const wallet = this.requireWallet();
      const data = contract && encodeTransfer(recipient, amount);
      // The requests run in parallel, and if one fails there is no partial quote. Only the data
      // fee is multiplied by the margin; prices and gas limit are returned as read.
      const [prices, dataFee, gasLimit] = await Promise.all([
        wallet.node.getFeeData(),
        wallet.node.getDataFee(data),
        contract
          ? gasOfToken(wallet, amount, recipient, contract)
          : gasOfCoin(wallet, amount, recipient),
      ]);
      return { ...prices, dataFee: DATA_FEE_MARGIN * dataFee, gasLimit };
    });
  }

  /**
   * Compares the transaction counts with and without pending ones: 5 and 6 mean one is waiting. A
   * lagging 5 and 4 gives false, which a test for inequality would get wrong.
   */
  async checkPendingTx(): Promise<boolean> {
    const { node, address } = this.requireWallet();
    const [mined, withPending] = await Promise.all([
      node.getTransactionCount(address, 'latest'),
      node.getTransactionCount(address, 'pending'),
    ]);
    // The two responses can come from different nodes, of which the second one may lag.
    return mined < withPending;
  }
}

/** Contracts need more gas than other recipients. */
const gasOfCoin = ({ node, address }: EvmWallet, value: bigint, to: string) =>
  node.estimateGasLimit({ from: address, to, value }).catch(explainRevert);

async function gasOfToken(wallet: EvmWallet, amount: bigint, to: string, contract: string) {
  const call = transferCall(wallet, contract, encodeTransfer(to, amount));
  // An estimate alone is not enough: a token that returns false instead of reverting still gets
  // one. The simulation supplies the return value to test.
  const [gas, result] = await Promise.all([
    wallet.node.estimateGasLimit(call).catch(explainRevert),
    wallet.simulate(call).catch(explainRevert),
  ]);
  await throwIfNotTransferred(wallet, contract, result);
  return gas;
}

/** Converts an amount to the smallest unit. Throws if it has too many decimals, and never rounds it. */
function toBaseUnits(amount: string, decimals: number): bigint {
  // Signs, exponents, a leading point and empty text fail the pattern, leave `value` undefined and
  // so reach the throw. With 1 decimal, "1.25" rounds to 1.3, differs and is refused, while "1.50"
  // equals 1.5 and passes.
  const value = /^\d+(\.\d*)?$/.test(amount) ? new Big(amount) : undefined;
  if (!value?.eq(value.round(decimals))) {
    throw new Error(`"${amount}" is not an amount with ${decimals} decimals`);
  }
  return bigToBN(value, decimals).value;
}
