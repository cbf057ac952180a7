import type { EvmWallet } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { BN } from '@libs/tavro-client/bn';
import type { Chain } from '@libs/tavro-client/kit/addresses';
import { NothingToImportError } from '@libs/tavro-client/kit/errors';
import { costOfGas, GasHelper } from '@libs/tavro-client/kit/fees';
import type { TavroNetwork } from '@libs/tavro-client/kit/network';
import type { SignedTx } from '@libs/tavro-client/kit/signedTx';
import { TxSigner } from '@libs/tavro-client/kit/txSigner';
import type { PChainTxStatus } from '@libs/tavro-client/kit/types';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { getErrorMessage } from '@/lib/errors';
import { ETavroChains } from '@/types/chains';
import type { RepositoriesTavro } from '@/types/repositories';
import { handleErrorText } from '../keyWallet/handleErrorText';
import { KeyWalletTransactionRepository } from '../keyWallet/keyWalletTransactionRepository';
import { type PaymentIdentity, payOnce } from '../payments/payOnce';
import { tavroPayment } from '../payments/tavroPayment';

type Operations = RepositoriesTavro['transaction'];
type Args<Name extends keyof Operations> = Parameters<Operations[Name]>[0];

const { X, P, C } = ETavroChains;
const CHAINS = [X, P, C];

export const prepareTavroCAddress = (address: string): string => address.replace(/^C-/, '');

function toChain(letter: string): Chain {
  const chain = CHAINS.find((known) => known === letter);
  if (!chain) throw new Error(`Invalid chain provided - ${letter}`);
  return chain;
}

export class TransactionRepository extends KeyWalletTransactionRepository<TavroWallet> {
  private readonly gas: GasHelper;
  private readonly accepted = new Set<string>();

  constructor(private readonly network: TavroNetwork) {
    super();
    this.gas = new GasHelper(network);
  }

  protected requireEvmWallet(): EvmWallet {
    return this.requireWallet().evm;
  }

  getTxFeeX = (): BN => new BN(this.network.txFee(X));
  getTxFeeP = (): BN => new BN(this.network.txFee(P));
  getAdjustedGasPrice = (): Promise<BN> => this.gas.getAdjustedGasPrice();

  async estimateTransferGas({ to, amountBN, gasPrice }: Args<'estimateTransferGas'>) {
    const from = this.requireWallet().getAddressC();
    return this.gas.estimateTransferGas(from, prepareTavroCAddress(to), amountBN, gasPrice);
  }

  getExportFee({ sourceChain }: Args<'getExportFee'>): Promise<BN> {
    return this.feeOfMove(sourceChain, this.gas.estimateExportGas());
  }

  getImportFee(destinationChain: string): Promise<BN> {
    return this.feeOfMove(destinationChain, this.gas.estimateImportGas(1));
  }

  async sendTokenCChain({ to, amountBN, gasPrice, gasLimit }: Args<'sendTokenCChain'>) {
    const request = { value: amountBN.value, gasPrice: gasPrice.value, gasLimit };
    await this.payOnEvm('sendTokenCChain', { ...request, to: prepareTavroCAddress(to) });
  }

  async sendTokenXChain({ to, amountBN, memo = '' }: Args<'sendTokenXChain'>) {
    await this.payWith('sendTokenXChain', [to, amountBN, memo], (signer) =>
      signer.sendAvaxX(to, amountBN, memo),
    );
  }

  exportFromXChain({ destinationChain, amountBN }: Args<'exportFromXChain'>) {
    return this.payWith('exportFromXChain', [destinationChain, amountBN], (signer) =>
      signer.exportXChain(amountBN, toChain(destinationChain)),
    );
  }

  exportFromPChain({ destinationChain, amountBN }: Args<'exportFromPChain'>) {
    return this.payWith('exportFromPChain', [destinationChain, amountBN], (signer) =>
      signer.exportPChain(amountBN, toChain(destinationChain)),
    );
  }

  exportFromCChain({ destinationChain, amountBN, exportFeeBN }: Args<'exportFromCChain'>) {
    return this.payWith('exportFromCChain', [destinationChain, amountBN], (signer) =>
      signer.exportCChain(amountBN, toChain(destinationChain), exportFeeBN),
    );
  }

  importToXChain(sourceChain: string) {
    return this.collect(X, sourceChain, (signer, source) => signer.importX(source));
  }

  importToPChain(sourceChain: string) {
    return this.collect(P, sourceChain, (signer, source) => signer.importP(source));
  }

  importToCChain({ sourceChain, importFeeBN }: Args<'importToCChain'>) {
    return this.collect(C, sourceChain, (signer, source) => signer.importC(source, importFeeBN));
  }

  delegate({ nodeID, amountBN, start, end, rewardAddress, utxos }: Args<'delegate'>) {
    // Without the start, which is another at every press.
    return this.payWith('delegate', [nodeID, amountBN, end], (signer) =>
      signer.delegate(nodeID, amountBN, start, end, rewardAddress, utxos),
    );
  }

  async getPChainTxStatus(txID: string): Promise<PChainTxStatus> {
    const { status, reason } = await this.network.P.getTxStatus(txID);
    return reason === undefined ? status : { status, reason };
  }

  override async sendCustomEvmTx(request: EvmTransactionRequest): Promise<string> {
    return super.sendCustomEvmTx(await this.withGasPrice('sendCustomEvmTx', request));
  }

  override async signEth(request: EvmTransactionRequest): Promise<string> {
    return super.signEth(await this.withGasPrice('signEth', request));
  }

  async checkPendingTx(): Promise<boolean> {
    return false;
  }

  /** Many sites name none. The adjusted price keeps within the network's limits. */
  private withGasPrice(method: string, request: EvmTransactionRequest) {
    return handleErrorText(method, async () => ({
      ...request,
      gasPrice: request.gasPrice ?? (await this.getAdjustedGasPrice()).value,
    }));
  }

  private async feeOfMove(letter: string, gasOnC: number): Promise<BN> {
    const chain = toChain(letter);
    if (chain !== C) return new BN(this.network.txFee(chain));
    return new BN(costOfGas(gasOnC, await this.gas.getBaseFeeRecommended()));
  }

  /** With the wallet that is open at the press, whatever is opened while the PIN is asked. */
  private async payWith(
    method: string,
    [recipient, ...details]: PaymentIdentity,
    sign: (signer: TxSigner) => Promise<SignedTx>,
  ): Promise<string> {
    const wallet = this.requireWallet();
    const purpose = [this.network.networkID, wallet.getAddressC(), method, recipient];
    const signPayment = async () => {
      const tx = await sign(new TxSigner(wallet));
      // From a node that lags, a second payment gets the bytes of the first, and would pass for made.
      if (this.accepted.has(tx.txID))
        throw new Error('The node is not up to date. Please try again.');
      return tavroPayment(tx);
    };
    const txID = await this.pay(method, [...purpose, ...details], signPayment, purpose);
    this.accepted.add(txID);
    return txID;
  }

  /**
   * The second half of a move, which needs no PIN of its own: it can only pay the wallet itself. It
   * also collects what an interrupted move from the third chain has left.
   */
  private async collect(
    destination: Chain,
    sourceChain: string,
    sign: (signer: TxSigner, source: Chain) => Promise<SignedTx>,
  ): Promise<string> {
    const signer = new TxSigner(this.requireWallet());
    const importFrom = async (source: Chain) => {
      const tx = await sign(signer, source);
      // By its id: the next import on this route is another payment, with other outputs.
      return payOnce([tx.txID], async () => tavroPayment(tx));
    };
    const txID = await importFrom(toChain(sourceChain));
    for (const third of CHAINS.filter((chain) => chain !== destination && chain !== sourceChain)) {
      await importFrom(third).catch((error) => {
        if (error instanceof NothingToImportError) return;
        debug.error('What an earlier move has left could not be imported', getErrorMessage(error));
      });
    }
    return txID;
  }
}
