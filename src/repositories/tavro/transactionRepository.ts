import type { EvmWallet } from '@libs/evm/evmWallet';
import type { EvmFeeQuote, EvmTransactionRequest } from '@libs/evm/types';
import { BN } from '@libs/tavro-client/bn';
import type { Chain } from '@libs/tavro-client/kit/addresses';
import { costOfGas, GasHelper } from '@libs/tavro-client/kit/fees';
import type { TavroNetwork } from '@libs/tavro-client/kit/network';
import type { SignedTx } from '@libs/tavro-client/kit/signedTx';
import { TxHelper } from '@libs/tavro-client/kit/txHelper';
import { TxSigner } from '@libs/tavro-client/kit/txSigner';
import type { PChainTxStatus } from '@libs/tavro-client/kit/types';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { ETavroChains } from '@/types/chains';
import type { RepositoriesTavro, UnfinishedMove } from '@/types/repositories';
import { KeyWalletTransactionRepository } from '../keyWallet/keyWalletTransactionRepository';
import {
  type PaymentIdentity,
  payOnce,
  payWithoutScreen,
  type SignedPayment,
} from '../payments/payOnce';
import { simulatePayment } from '../payments/simulatePayment';
import { signExportFromC, signSpending } from '../payments/tavroPayment';
import { readHistory } from './history';
import { CHAINS, Moves, type PendingExports, type Route } from './moves';

type Operations = RepositoriesTavro['transaction'];
type Args<Name extends keyof Operations> = Parameters<Operations[Name]>[0];

const { X, P, C } = ETavroChains;

export const prepareTavroCAddress = (address: string): string => address.replace(/^C-/, '');

function toChain(letter: string): Chain {
  const chain = CHAINS.find((known) => known === letter);
  if (!chain) throw new Error(`Invalid chain provided - ${letter}`);
  return chain;
}

export class TransactionRepository extends KeyWalletTransactionRepository<TavroWallet> {
  private readonly gas: GasHelper;
  private readonly movesOf = new WeakMap<TavroWallet, Moves>();
  /** The pending exports by wallet. */
  private readonly pendingExportsOf = new Map<string, PendingExports>();

  constructor(private readonly network: TavroNetwork) {
    super();
    this.gas = new GasHelper(network);
  }

  protected requireEvmWallet(): EvmWallet {
    return this.requireWallet().evm;
  }

  /**
   * Returns a copy of this repository that keeps using the wallet that is open now, even if another one is
   * opened later.
   */
  forCurrentWallet(): this {
    return Object.assign(Object.create(this), { wallet: this.requireWallet() });
  }

  getTxFeeX = (): BN => new BN(this.network.txFee(X));
  getTxFeeP = (): BN => new BN(this.network.txFee(P));
  getAdjustedGasPrice = (): Promise<BN> => this.gas.getAdjustedGasPrice();

  async estimateTransferGas({ to, amountBN }: Args<'estimateTransferGas'>) {
    const from = this.requireWallet().getAddressC();
    return this.gas.estimateTransferGas(from, prepareTavroCAddress(to), amountBN);
  }

  getExportFee({ sourceChain }: Args<'getExportFee'>): Promise<BN> {
    return this.feeOfMove(sourceChain, this.gas.estimateExportGas());
  }

  getImportFee(destinationChain: string): Promise<BN> {
    return this.feeOfMove(destinationChain, this.gas.estimateImportGas(1));
  }

  async sendTokenCChain({ to, amountBN, gasPrice, gasLimit }: Args<'sendTokenCChain'>) {
    const wallet = this.requireEvmWallet();
    const recipient = prepareTavroCAddress(to);
    const { value } = amountBN;
    const request = { to: recipient, value, gasPrice: gasPrice.value, gasLimit };
    await this.payOnEvm(
      'sendTokenCChain',
      request,
      () => simulatePayment(wallet, request),
      recipient,
    );
  }

  async sendTokenXChain({ to, amountBN, memo = '' }: Args<'sendTokenXChain'>) {
    // The same address can be in capitals, as in many QR codes.
    await this.payWith('sendTokenXChain', to.toLowerCase(), [amountBN, memo], (signer) =>
      signer.sendAvaxX(to, amountBN, memo),
    );
  }

  exportFromXChain({ destinationChain, amountBN, importFeeBN }: Args<'exportFromXChain'>) {
    const sign = async (signer: TxSigner) => {
      if (destinationChain === C && importFeeBN) await signer.checkImportFee(importFeeBN);
      return signer.exportXChain(amountBN, toChain(destinationChain));
    };
    return this.exportWith(X, destinationChain, amountBN, sign);
  }

  exportFromPChain({ destinationChain, amountBN, importFeeBN }: Args<'exportFromPChain'>) {
    const sign = async (signer: TxSigner) => {
      if (destinationChain === C && importFeeBN) await signer.checkImportFee(importFeeBN);
      return signer.exportPChain(amountBN, toChain(destinationChain));
    };
    return this.exportWith(P, destinationChain, amountBN, sign);
  }

  exportFromCChain({ destinationChain, amountBN, exportFeeBN }: Args<'exportFromCChain'>) {
    return this.exportWith(C, destinationChain, amountBN, (signer) =>
      signer.exportCChain(amountBN, toChain(destinationChain), exportFeeBN),
    );
  }

  async importToXChain(sourceChain: string) {
    return this.moves.import(toChain(sourceChain), X);
  }

  async importToPChain(sourceChain: string) {
    return this.moves.import(toChain(sourceChain), P);
  }

  async importToCChain({ sourceChain, importFeeBN }: Args<'importToCChain'>) {
    return this.moves.import(toChain(sourceChain), C, importFeeBN);
  }

  async findUnfinishedMoves(): Promise<UnfinishedMove[]> {
    return this.isWalletInitialized ? this.moves.findUnfinished() : [];
  }

  /** Finishes all moves with one PIN. */
  async finishMoves(unfinished: readonly UnfinishedMove[]): Promise<void> {
    const { moves } = this;
    payWithoutScreen();
    await this.unlockAndRun('finishMoves', async () => {
      for (const { sourceChain, destinationChain, amountBN, feeBN, exportIDs } of unfinished) {
        const route: Route = [toChain(sourceChain), toChain(destinationChain)];
        await moves.importWaiting(route, { amount: amountBN, fee: feeBN }, exportIDs);
      }
    });
  }

  delegate({ nodeID, amountBN, start, end, rewardAddress, utxos }: Args<'delegate'>) {
    // These values tell whether two presses mean the same delegation. The start time is not among them,
    // because it differs at every press. The reward address is among them: after the user has corrected
    // it, the next press must not broadcast the transaction with the old address.
    const details = [
      nodeID,
      amountBN,
      end,
      rewardAddress,
      utxos?.map(({ id, output }) => [id, output.stakeableLocktime]),
    ];
    // The destination is the P-Chain and not the validator: a user who thinks that a delegation has failed
    // may choose another validator, and wants only one of the two.
    return this.payWith('delegate', P, details, (signer) =>
      signer.delegate(nodeID, amountBN, start, end, rewardAddress, utxos),
    );
  }

  async getPChainTxStatus(txID: string): Promise<PChainTxStatus> {
    const { status, reason } = await this.network.P.getTxStatus(txID);
    return reason === undefined ? status : { status, reason };
  }

  override async quoteCustomEvmTx(request: EvmTransactionRequest): Promise<EvmFeeQuote> {
    return super.quoteCustomEvmTx(await TxHelper.buildCustomEvmTx(this.network, request));
  }

  /**
   * Returns false, because the X-Chain and the P-Chain accept parallel transactions. On the C-Chain,
   * signing a payment fails while another transaction is pending.
   */
  async checkPendingTx(): Promise<boolean> {
    return false;
  }

  private async feeOfMove(letter: string, gasOnC: number): Promise<BN> {
    const chain = toChain(letter);
    if (chain !== C) return new BN(this.network.txFee(chain));
    return new BN(costOfGas(gasOnC, await this.gas.getBaseFeeRecommended()));
  }

  /**
   * Pays with the wallet that is open at the press, even if another one is opened while the user types the
   * PIN. `destination` is an address, or a chain if the coins stay in the wallet. `details` are the
   * other values that tell whether two presses mean the same payment. Of several attempts with the same method
   * and destination, the chain executes only one.
   */
  private async payWith(
    method: string,
    destination: string,
    details: PaymentIdentity,
    sign: (signer: TxSigner) => Promise<SignedTx>,
    signPayment = signSpending,
  ): Promise<string> {
    const wallet = this.requireWallet();
    const purpose = [this.network.networkID, wallet.id, method, destination];
    const signWhenUnlocked = (open: readonly SignedPayment<string>[]) =>
      signPayment(wallet, { open, purpose: purpose.join() }, sign);
    return this.pay(method, [...purpose, ...details], signWhenUnlocked, purpose);
  }

  private async exportWith(
    source: Chain,
    destination: string,
    amount: BN,
    sign: (signer: TxSigner) => Promise<SignedTx>,
  ): Promise<string> {
    const { moves } = this;
    const route: Route = [source, toChain(destination)];
    const method = `exportFrom${source}Chain`;
    const signExport = async (signer: TxSigner) => {
      const tx = await sign(signer);
      moves.addExport(route, tx, amount);
      return tx;
    };
    const signPayment = source === C ? signExportFromC : signSpending;
    return moves.export(route, () =>
      this.payWith(method, destination, [amount], signExport, signPayment),
    );
  }

  private get moves(): Moves {
    const wallet = this.requireWallet();
    const moves = this.movesOf.get(wallet) ?? this.createMoves(wallet);
    this.movesOf.set(wallet, moves);
    return moves;
  }

  private createMoves(wallet: TavroWallet): Moves {
    const pendingExports: PendingExports = this.pendingExportsOf.get(wallet.id) ?? new Map();
    this.pendingExportsOf.set(wallet.id, pendingExports);
    const payImport = (
      route: Route,
      exportIDs: readonly string[],
      sign: (signer: TxSigner) => Promise<SignedTx>,
    ) => {
      const identity = [this.network.networkID, wallet.id, 'import', ...route, ...exportIDs];
      return payOnce<string>(identity, (_, open) => signSpending(wallet, { open }, sign));
    };
    return new Moves(new TxSigner(wallet), pendingExports, payImport, (chain) =>
      readHistory(wallet, chain),
    );
  }
}
